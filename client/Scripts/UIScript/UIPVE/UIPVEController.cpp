#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEFindPath.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEPanelInfo.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEView.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "tables/BattleTables.h"
#include "tables/TaskTables.h"

void UIPVEController::Init() {
  model = std::make_unique<UIPVEModel>();
  Reload();
}

void UIPVEController::Reload() {
  model->GetPveInfo([] { EventCenter::Broadcast<EventMsgType::ChapterChanged>(); });
  model->GetPveRewards([this] { RedrawOpenMap(); });
}

bool UIPVEController::IsMapOpen() const { return view && view->ActiveAndEnabled(); }

void UIPVEController::RedrawOpenMap() const {
  if (IsMapOpen()) view->Refresh();
}

void UIPVEController::OnSpvsrDispatch(int32_t ID) {
  model->SetSpvsrID(ID);
  if (infoView) infoView->UpdateAvater();
}

void UIPVEController::ShowPKView() {
  const QuenmarkConfig::PVEDefine* stage = model->GetCurConfig();
  if (!stage) return;
  isStageUnderWay = true;
  stageReward.emplace();
  UITalkController::Instance().Play({stage->topic_front, stage->names_front, stage->names_front_ID}, [this, stage] {
    UIPKContorller::Instance().OnStart(model->PveGDPAddition(), static_cast<uint32_t>(stage->Power), PKType::PVE,
                                       [this](bool won) { ShowResult(won); });
  });
}

void UIPVEController::ShowPKView(uint32_t power, std::function<void(bool)> callBack) {
  UIPKContorller::Instance().OnStart(model->PveGDPAddition(), power, PKType::Arena, std::move(callBack));
}

void UIPVEController::ShowResult(bool result) {
  PlayShortSound(result ? "telecast_finish_success" : "telecast_finish_defeat");
  result ? GetSuccessRewards() : GetFailureRewards();
  stageReward.reset();
}

void UIPVEController::GetSuccessRewards() {
  PlayShortSound("contest_over");
  ClaimButtons claim;
  claim.normalAction = [this] { NormalGetReward(); };
  UIShowRewardsController& rewards = UIShowRewardsController::Instance();
  const auto popUp = rewards.AddForm<UIPVEPlotsSuccessShowRewards>(Localization::Get("PKSuccessLinesStr"),
                                                                   model->GetCurConfig()->RewardItem,
                                                                   ShowRewardsItemType::BottomReward, std::move(claim));
  popUp->NormalRatio = UIRuneController::Instance().RewardFactor(QuenmarkConfig::RuneType::PVE);
  rewards.ShowForm(false);
}

// The sound of a defeat is heard twice at once, and so above the noise of the fight.
void UIPVEController::GetFailureRewards() {
  isStageUnderWay = false;
  PlayShortSound("telecast_finish_defeat");
  ShowRewardPopUp<UIPlotsFailuerShowRewards>(RewardItemList(), Localization::Get("PKFauilureStr"),
                                             Localization::Get("PKFailureLinesStr"));
}

void UIPVEController::NormalGetReward() {
  const RewardItemList& items = model->GetCurConfig()->RewardItem;
  SDKTool::OnPropOutPutEvent("PVE获得道具", items);
  SDKTool::OnCurrencyOutPutEvent("PVE获得货币", "", items);
  PVEEnd();
}

void UIPVEController::PVEEnd() {
  isStageUnderWay = false;
  const QuenmarkConfig::PVEDefine& won = *model->GetCurConfig();
  model->UpdateCurPointID();
  UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::PVE, won.Order);
  UITalkController::Instance().Play({won.topic_front_end, won.names_front_end, won.names_front_end_ID},
                                    [this, itemID = won.ID - won.TypeID] { SuccessPlot(itemID); });
}

void UIPVEController::SuccessPlot(int32_t itemID) {
  constexpr int32_t chapterEnd = 14;  // a monster with this number or more is its chapter's last
  if (view && view->curFindPath && view->curFindPath->CurBoxItem) view->curFindPath->CurBoxItem->SetNormalType();
  if (itemID >= chapterEnd) model->GetPveInfo([this] { ChangeChapter(); });
}

// The map itself notices the new chapter, and begins at its entry.
void UIPVEController::ChangeChapter() {
  if (IsMapOpen()) UIManager::Instance().ShowUIForms("UIPVETypePanelView");
  RedrawOpenMap();
  EventCenter::Broadcast<EventMsgType::ChapterChanged>();
}
