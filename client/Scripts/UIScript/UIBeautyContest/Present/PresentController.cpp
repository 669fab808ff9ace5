/*
 * Sends gifts to the player's contestant and lists them for the gift panel. GetGift takes the item
 * and asks the server; BeautySendGiftCallBack then adds the popularity, shows the effect, refills
 * the panel and closes it. Counts come from the player's popularity items, values from the gift
 * table.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Present/PresentController.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/UIPresentView.h"
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestView.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/StoreTables.h"

namespace {

QuenmarkConfig::RewardItem HeldGift(int32_t id) {
  // A gift the player has none of may be missing from the counts; it reads as 0 instead of
  // failing, so it still gets a cell.
  const auto& counts = SystemControl::Get<PlayerSystem>()->GetPopularityItems();
  return {id, counts.contains(id) ? counts.at(id) : 0};
}

}  // namespace

std::vector<QuenmarkConfig::RewardItem> UIPresentModel::GetUIPresentItems() {
  std::vector<QuenmarkConfig::RewardItem> gifts;
  for (const auto& row : ConfigHelper::tableConfig->Present) gifts.push_back(HeldGift(row.id));
  std::ranges::sort(gifts, {}, &QuenmarkConfig::RewardItem::ItemID);
  return gifts;
}

int32_t UIPresentModel::GetPopularityAdditionByID(int32_t itemId) {
  const auto* row = ConfigHelper::tableConfig->GetPresentByid(itemId);
  return row ? row->value : 0;
}

void PresentController::GetGift(int32_t presentID) {
  if (Ledger().ConsumeItem(presentID, 1)) return NetWorkRequest::BeautySendGift(presentID);
  MyLog::Log("礼物不够！");
  Message::PushKey("GiftLacked");
}

void PresentController::BeautySendGiftCallBack(int32_t presentID) {
  BeautyContestController& contest = BeautyContestController::Instance();
  // The answer may come when the match view or the gift panel is gone. Then nothing is applied, as
  // the steps below use both.
  if (!contest.beautyView || !presentView) return;
  SDKTool::OnPropConsumeEvent(presentID, "村花大赛送礼道具消耗");
  contest.AddPresentPop(UIPresentModel::GetPopularityAdditionByID(presentID), false, nullptr);
  contest.beautyView->ShowGiftEffect(HeldGift(presentID));
  presentView->ShowPresents();
  presentView->Close();
}
