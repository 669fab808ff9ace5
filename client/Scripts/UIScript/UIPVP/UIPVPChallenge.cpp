/*
 * Runs the page where a rival is chosen, challenges are bought and the battle log is read. Targets
 * and Logs live in PVPChallengeController's model, and the page only reads them: SetTargetData
 * builds the rivals' cells and SetPVPRecordData the log's rows. Buying takes two steps, a request
 * from ClickAddChallengeNumBtn and the charge in OnChallengeBought. Skin changes reach both the
 * player's card on this page and the figure on the rewards pop-up.
 */
#include "client/Scripts/UIScript/UIPVP/UIPVPChallenge.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "client/Scripts/UIScript/UIPVP/ChallengeItems.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/scene/Type.h"
#include "protocol/pvp.pb.h"
#include "tables/BattleTables.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TokenNum.h"

COMPONENT(UIPVPChallenge, UIBase, FIELD(closeBtn), FIELD(recordBtn), FIELD(addChallengeNumBtn), FIELD(challengeNumTxt),
          FIELD(powerTxt), FIELD(diamondTxt), FIELD(content), FIELD(recordGo), FIELD(closeRecordBtn),
          FIELD(mLoopListView), FIELD(PKGo))

namespace {

const PvPChallengeModel& Challenges() { return PVPChallengeController::Instance().PvPChallengeModel; }

// No supervisor adds to it on the ladder.
int32_t LadderPower() {
  double power = 0;
  for (const auto& pet : SystemControl::Get<PlayerSystem>()->GetPetList(0)) power += pet.Power;
  return FloatTools::ToInt32(power);
}

engine::ListItem* MakeRecordRow(engine::ListView& list, int index) {
  // Logs is read anew for each row, so it may have become shorter than the count given to Init; no
  // row is made past its end.
  if (index >= std::ssize(Challenges().Logs)) return nullptr;
  engine::ListItem* row = list.NewItem("PVPRecordItem");
  row->node->Get<PVPRecordItem>()->Init(Challenges().Logs[index]);
  return row;
}

}  // namespace

void UIPVPChallenge::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] {
    CloseUIBase();
    UIManager::Instance().ShowUIForms("UIPVP");
  });
  UIUtils::ButtonAddListener(recordBtn, NetWorkRequest::GetPKLog);
  UIUtils::ButtonAddListener(closeRecordBtn, [this] { recordGo->SetActive(false); });
  UIUtils::ButtonAddListener(addChallengeNumBtn, [this] { ClickAddChallengeNumBtn(); });
  EventCenter::AddListener<EventMsgType::ChallengeNumChange, &UIPVPChallenge::RefreshChallengeNum>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UIPVPChallenge::OnSpvsrSkinChanged>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UIPVPChallenge::OnEndSpvsrSkinChanged>(this);
  // The price is read once, and the label, the check before the request and the later charge all
  // use this same value.
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::CharmCity);
  diamondTxt->SetText(ToText(consumeDiamond));
  targetObj = quor::Loaded<engine::Template>(ConfigHelper::General(QuenmarkConfig::GeneralType::CharmCity).String_Arg0);
}

void UIPVPChallenge::SetViewToControl() { PVPChallengeController::Instance().UIPVPChallenge = this; }

void UIPVPChallenge::Refresh() {
  powerTxt->SetText(ConvertTokenTools::ConverToString(LadderPower()));
  PKGo->SetPKPlayerData(PVPChallengeController::OwnCard());
  addChallengeNumBtn->AllowClickIf(Season().PVPInfo.limit() < QuenmarkConfig::mostLadderChallenges);
  // This also builds the rivals' cells, since RefreshChallengeNum ends in SetTargetData.
  RefreshChallengeNum(Season().ChallengesLeft());
  if (recordGo->ActiveSelf()) NetWorkRequest::GetPKLog();  // a new season begins without entries
}

// The old cells go before anything else, so without a template or targets the list is left empty
// and not stale. Names count from 1: the first cell is Rival1.
void UIPVPChallenge::SetTargetData() {
  content->ClearChildren();
  if (!targetObj) return;
  int number = 0;
  for (const protoDef::pvpTarget& target : Challenges().Targets) {
    engine::Node* const cell = targetObj->Instantiate(content);
    cell->name = FormatText("Rival{0}", ++number);
    cell->Get<PVPChallengePlayer>()->InitData(target);
  }
}

// An empty log while the panel is shut brings up the description text and leaves the list alone.
// If the panel is open, as when Refresh asks for the log again, it is shut and the list gets 0
// rows.
void UIPVPChallenge::SetPVPRecordData() {
  const bool isEmpty = Challenges().Logs.empty();
  if (isEmpty && !recordGo->ActiveSelf()) {
    return UIManager::Instance().ShowUIForms("UIDescription", QuenmarkConfig::DescriptionType::Record);
  }
  recordGo->SetActive(!isEmpty);
  mLoopListView->Init(static_cast<int>(Challenges().Logs.size()), MakeRecordRow);
}

void UIPVPChallenge::RefreshChallengeNum(uint32_t number) {
  challengeNumTxt->SetText(Localization::Get("ChallengeNum", number));
  SetTargetData();  // with a new day the rivals can be challenged again
}

// The ledger is asked with false here and with true in OnChallengeBought, so the request goes out
// only when the first call succeeds, and the second waits for the purchase.
void UIPVPChallenge::ClickAddChallengeNumBtn() const {
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  NetWorkRequest::PVPAD();
  MyLog::Log("花费钻石增加挑战次数");
}

void UIPVPChallenge::OnChallengeBought() {
  addChallengeNumBtn->PauseClick();
  Ledger().ConsumeDiamond(consumeDiamond, true);
}

// The card is redrawn only if the event's ID is the avatar that OwnCard gives at this moment; a
// mismatch is logged and the card stays as it was.
void UIPVPChallenge::OnSpvsrSkinChanged(int32_t spvsrID) {
  const PlayerCard player = PVPChallengeController::OwnCard();
  if (spvsrID == player.avatar) return PKGo->SetPKPlayerData(player);
  MyLog::LogColor(
      FormatText("UICharmCityRank:换装主管ID与刷新不符！换装主管id:{0}, 刷新页面主管ID:{1}", spvsrID, player.avatar),
      DebugColorType::Yellow);
}

// Listens to the same event as OnSpvsrSkinChanged but serves the rewards pop-up. With no pop-up or
// an unknown supervisor there is nothing to dress; a pop-up without a figure is logged.
void UIPVPChallenge::OnEndSpvsrSkinChanged(int32_t spvsrID) {
  const Supervisor* supervisor = SupervisorController::Instance().GetSupervisor(spvsrID);
  const UIShowRewardsView* popUp = UIShowRewardsController::Instance().UIShowRewardsView;
  if (!supervisor || !popUp) return;
  auto* figure = popUp->middleElement.roleSpineRoot->GetInChildren<engine::Figure>();
  if (!figure) return MyLog::Log("UIShowRewardsView:该节点没有骨骼信息！,主管id:{0}", spvsrID);
  SpineAnimationTool::ChangeSkin(*figure, supervisor->CurSkinId);
}
