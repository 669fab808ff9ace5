#include "client/Scripts/UIScript/UILuckDraw/LuckDrawModel.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UILuckDraw.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"
#include "client/Scripts/UIScript/UILuckDraw/UILuckDraw.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "tables/CommonTables.h"
#include "tables/StoreTables.h"

void LuckDrawModel::Init() {
  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::LuckyDraw);
  CheckTicketsCount();
  EventCenter::AddListener<EventMsgType::RaffleChanged, &LuckDrawModel::CheckTicketsCount>(this);
  EventCenter::AddListener<EventMsgType::ServerDataStale, NetWorkRequest::GetLuckDrawCount>();
  NetWorkRequest::GetLuckDrawCount();
}

void LuckDrawModel::CheckTicketsCount() {
  RedDotController::Instance().ChangeValue(_fullPath, NetWorkRespond::CachePlayerData()->RaffleNum > 0 ? 1 : 0);
}

void LuckDrawModel::InitLuckDrawData() {
  const auto& cells = LuckDrawController::Instance().uiLuckDraw->luckItemLst;
  std::vector<QuenmarkConfig::RewardItem> prizes;
  for (const auto& row : ConfigHelper::tableConfig->LuckDraw) prizes.push_back(row.Reward);
  randomRewardItemLst = RandomUtil::GetListItems(prizes, static_cast<int32_t>(cells.size()));
  for (size_t i = 0; i < randomRewardItemLst.size(); ++i) cells[i]->SetLuckDrawItemRewards(randomRewardItemLst[i]);
}

void LuckDrawModel::GetLuckDrawPos(uint32_t rewardID) {
  const auto* row = ConfigHelper::tableConfig->GetLuckDrawByID(rewardID);
  if (!row) return;
  for (int32_t i = 0; i < std::ssize(randomRewardItemLst); ++i) {
    const auto& prize = randomRewardItemLst[i];
    if (prize.ItemID == row->Reward.ItemID && prize.ItemNumber == row->Reward.ItemNumber) luckDrawPos = i;
  }
}
