/*
 * Fills the ladder page with the stage rows, the player's integral and the challenges left.
 * SetViewToControl hands the page to PVPController; Awake subscribes the two counters to their
 * events, so they change between refreshes too. Refresh takes the values from Season() and the
 * stage table, then calls the controller's OnIntervalComplete. The end time comes in separately,
 * through RefreshEndTimeView.
 */
#include "client/Scripts/UIScript/UIPVP/UIPVP.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/PVPStageItem.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UIPVP, UIBase, FIELD(rankBtn), FIELD(txtCurIntegral), FIELD(endTimeTxt), FIELD(txtChallengeNum),
          FIELD(mLoopGridView))

namespace {

// Stage IDs count from 1 and rows from 0, so a player whose integral gives stage 3 stands on row
// 2.
int CurrentStageIndex() { return PVPModel::GetStageIDByIntegral(FloatTools::ToInt32(Season().PVPInfo.integral())) - 1; }

engine::ListItem* MakeStageRow(engine::ListView& list, int index) {
  engine::ListItem* row = list.NewItem("PVPStageItem");
  row->node->name = FormatText("Stage{0}", index + 1);
  row->node->Get<PVPStageItem>()->Init(ConfigHelper::tableConfig->CharmCityStageData.at(index),
                                       Season().PVPInfo.integral());
  return row;
}

void ReportLadderToGuide() { TutorialController::Instance().ReportStep(GuideStep::OpenLadder); }

}  // namespace

void UIPVP::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(rankBtn, NetWorkRequest::PVPTop);
  EventCenter::AddListener<EventMsgType::IntegralChange, &UIPVP::RefreshCurIntegral>(this);
  EventCenter::AddListener<EventMsgType::ChallengeNumChange, &UIPVP::RefreshChallengeNum>(this);
}

void UIPVP::SetViewToControl() { PVPController::Instance().UIPVP = this; }

void UIPVP::Refresh() {
  RefreshCurIntegral(Season().PVPInfo.integral());
  RefreshChallengeNum(Season().ChallengesLeft());
  mLoopGridView->Init(static_cast<int>(ConfigHelper::tableConfig->CharmCityStageData.size()), MakeStageRow);
  // The list goes to the row before the player's own: from row 2 it moves to row 1.
  mLoopGridView->MoveTo(CurrentStageIndex() - 1);
  // The guide hears of the open ladder by timer, 0.3 after the page is filled, and not within
  // Refresh itself.
  Timer::Register(this, 0.3f, ReportLadderToGuide);
  PVPController::Instance().OnIntervalComplete();
}

MyButton* UIPVP::ChallengeButton() const {
  const engine::ListItem* row = mLoopGridView->Shown(CurrentStageIndex());
  return row ? row->node->Get<PVPStageItem>()->btnChallage.get() : nullptr;
}

void UIPVP::RefreshCurIntegral(uint32_t integral) { txtCurIntegral->SetText(ToText(integral)); }

void UIPVP::RefreshChallengeNum(uint32_t number) {
  txtChallengeNum->SetText(Localization::Get("ChallengeNumber", number));
}

void UIPVP::RefreshEndTimeView(int32_t time) { endTimeTxt->SetText(TimeUtil::ConvertToHMSAcrossDay(time)); }
