#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace NetWorkRequest {

// Each new connection begins with it.
void ReqLoginGame();
void ReqHeartBeat();

void ReqOfflineIncome();
void ReqReceiveOfflineIncome(bool diamond);  // true: tripled, for diamonds
void ReceiveAdRewards();                     // an advert was watched: the reward just claimed counts twice

void GetPlayerCoin();
void GetPlayerGDP();
void GetTotalIncome();
void GetGDPRank();
void GetNickName();
void SetNickName(const std::string& name);

void GetPlayerItem(uint32_t itemID);
void GetPlayerItems(const std::vector<int32_t>& itemIDs);
void GetPlayerItems(int32_t startIndex, int32_t endIndex);  // both included
void GetPlayerDiamond();
void GetRaffleNum();
void GetHireTicket();
void GetPlayerEcomItems();
void GetPlayerBeautyItems();

}  // namespace NetWorkRequest
