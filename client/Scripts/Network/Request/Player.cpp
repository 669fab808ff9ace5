#include "client/Scripts/Network/Request/Player.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/NetWorkRequest.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "engine/app/App.h"
#include "protocol/ProtoBufConfigUtil.h"
#include "protocol/player.pb.h"
#include "protocol/public.pb.h"

void NetWorkRequest::ReqLoginGame() {
  protoDef::onConnect hello;
  hello.set_protoversion(ProtoBufConfigUtil::protoVersion);
  hello.set_clientversion(engine::App::Options().version);
  Send(hello);

  protoDef::login login;
  login.set_uuid(GetDeviceInfo::UUID());
  protoDef::deviceInfo& device = *login.mutable_deviceinfo();
  device.set_model(GetDeviceInfo::Model());
  device.set_ostype("Desktop");
  device.set_osversion(GetDeviceInfo::OperatingSystem());
  device.set_ram(GetDeviceInfo::Megabytes());
  Send(login);
}

void NetWorkRequest::ReqHeartBeat() {
  Send(protoDef::heartBeat());
  MyLog::Log("发送心跳包");
}

void NetWorkRequest::ReqOfflineIncome() { SendRepeatable(protoDef::getOfflineIncome()); }

void NetWorkRequest::ReqReceiveOfflineIncome(bool diamond) {
  protoDef::receiveOfflineIncome request;
  request.set_diamond(diamond);
  SendWithLoading(request);
}

// The server pays it once for each claim, and remembers the claim across logins.
void NetWorkRequest::ReceiveAdRewards() { SendRepeatable(protoDef::receiveAdRewards()); }

void NetWorkRequest::GetPlayerCoin() { SendRepeatable(protoDef::coin()); }
void NetWorkRequest::GetPlayerGDP() { SendRepeatable(protoDef::getGDP()); }
void NetWorkRequest::GetTotalIncome() { SendRepeatable(protoDef::getTotalIncome()); }
void NetWorkRequest::GetGDPRank() { SendRepeatable(protoDef::getGdpRank()); }
void NetWorkRequest::GetNickName() { SendRepeatable(protoDef::getNickName()); }

void NetWorkRequest::SetNickName(const std::string& name) {
  protoDef::setNickName request;
  request.set_nickname(name);
  SendWithLoading(request);
}

void NetWorkRequest::GetPlayerItem(uint32_t itemID) {
  protoDef::item request;
  request.set_id(itemID);
  SendRepeatable(request);
}

void NetWorkRequest::GetPlayerItems(const std::vector<int32_t>& itemIDs) {
  protoDef::items request;
  for (const int32_t id : itemIDs) request.add_id(static_cast<uint32_t>(id));
  SendRepeatable(request);
}

void NetWorkRequest::GetPlayerItems(int32_t startIndex, int32_t endIndex) {
  std::vector<int32_t> ids;
  for (int32_t id = startIndex; id <= endIndex; ++id) ids.push_back(id);
  GetPlayerItems(ids);
}

void NetWorkRequest::GetPlayerDiamond() { GetPlayerItem(ConstDefine::Diamond); }
void NetWorkRequest::GetRaffleNum() { GetPlayerItem(ConstDefine::RaffleTicket); }
void NetWorkRequest::GetHireTicket() { GetPlayerItem(ConstDefine::HireTicket); }
void NetWorkRequest::GetPlayerEcomItems() { GetPlayerItems(6001, 6004); }
void NetWorkRequest::GetPlayerBeautyItems() { GetPlayerItems(3001, 3006); }
