#include "client/Scripts/Network/Balances.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/Network/Request/Player.h"
#include "tables/ItemTables.h"
#include "tables/TableConfig.h"

namespace {

bool hasLoginItems = false;
int pendingRewards = 0;
bool areBalancesStale = false;
bool wasRefused = false;

// Only kinds that the ledger can set to a total: a Ratio item would set the income to 0, and a skin is an error.
std::vector<int32_t> CountedItems() {
  using enum QuenmarkConfig::ItemType;
  constexpr QuenmarkConfig::ItemType kinds[] = {Popularity,     LiveProp, RaffleProp, IslandProp,
                                                ClothingPieces, Hire,     Arena,      Supervisor};
  std::vector<int32_t> ids{ConstDefine::Diamond};
  for (const QuenmarkConfig::ItemDefine& item : ConfigHelper::tableConfig->Item) {
    if (std::ranges::count(kinds, item.ItemTypeID)) ids.push_back(item.Id);
  }
  return ids;
}

// Else a total holds what the ledger hasn't counted yet, or lacks what it has counted already.
bool IsLedgerInStep() {
  const NetWorkMgr* network = NetWorkMgr::Instance();
  return !Balances::IsRewardPending() && !(network && network->IsChangeUnderWay());
}

}  // namespace

void Balances::Start() { hasLoginItems = true; }

void Balances::ReadAgain() { areBalancesStale = true; }

void Balances::Refused() { wasRefused = true; }

void Balances::HeartBeatArrived() {
  Arrived();
  if (!std::exchange(wasRefused, false)) return;
  ReadAgain();
  NetWorkRequest::GetBuildingData();
}

void Balances::Arrived() {
  if (!IsLedgerInStep()) ReadAgain();
}

bool Balances::IsRewardPending() { return !hasLoginItems || pendingRewards > 0; }

void Balances::Update() {
  if (!areBalancesStale || !IsLedgerInStep()) return;
  areBalancesStale = false;
  NetWorkRequest::GetPlayerCoin();
  NetWorkRequest::GetPlayerGDP();
  NetWorkRequest::GetPlayerItems(CountedItems());
}

PendingReward::PendingReward() { ++pendingRewards; }
PendingReward::~PendingReward() { --pendingRewards; }
