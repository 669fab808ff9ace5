/*
 * Lets the player pick free explorers for a stage and sends them off as its team. The choice is
 * kept in DispatchController, where the form and its rows both read it, so a row holds no state of
 * its own. A tap changes the choice and has the form redraw its totals and the visible rows. The
 * model's answer to the request closes the form and refreshes the exploration page.
 */
#include "client/Scripts/UIScript/UIExplore/UIDispatch.h"

#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerCell.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

COMPONENT(UIDispatch, UIBase, FIELD(MemberCountTxt), FIELD(ChoseMemeberTxt), FIELD(AutoChoseBtn), FIELD(DispatchBtn),
          FIELD(CloseBtn), FIELD(mLoopListView), FIELD(NobodyHint), FIELD(ExploreTime), FIELD(GoldEarnings),
          FIELD(DiamondEarnings))
COMPONENT(DispatchMember, engine::Component, FIELD(MemberNameTxt), FIELD(EarningTxt), FIELD(ExplorerCell),
          FIELD(choseBtn), FIELD(selectImg))

namespace {

// Halves go to the even neighbour.
std::string WholePercent(float ratio) { return FloatTools::ToText(FloatTools::ConverToDouble(ratio * 100, 0)) + "%"; }

engine::ListItem* MakeDispatchRow(engine::ListView& list, int index) {
  const ExplorerList& free = Explorers().FreeExplorerList;
  // The list view was given its count in Refresh, and the free list can be shorter by the time a
  // row is drawn. With three explorers left, index 3 yields no row.
  if (index >= std::ssize(free)) return nullptr;
  engine::ListItem* item = list.NewItem("DispatchMember");
  item->node->Get<DispatchMember>()->SetMemberData(free[index]);
  return item;
}

// Needs nothing from the form, so it can run even if the player has closed it before the answer.
// The page may be missing too, hence the test.
void OnTeamStarted() {
  UIManager::Instance().CloseUIForms("UIDispatch");
  if (UIExplore* page = ExploreController::Instance().UIExplore) page->RefreshView();
}

}  // namespace

void UIDispatch::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(AutoChoseBtn, [this] { ClickAutoChoseBtn(); });
  UIUtils::ButtonAddListener(DispatchBtn, [this] { ClickDispatchBtn(); });
  ExploreTime->SetText(TimeUtil::ConvertToHMS(ConfigHelper::General(QuenmarkConfig::GeneralType::Explore).Int_Arg2));
}

void UIDispatch::SetViewToControl() { DispatchController::Instance().UIDispatch = this; }

void UIDispatch::Refresh() {
  // The type has to match what the opener passes: ExploreStage gives its teamID, a uint32_t. With
  // other data the former number stays.
  if (const auto* teamID = Data<uint32_t>()) TeamID = *teamID;
  // ClickDispatchBtn leaves the button paused, so it is released for the next team here.
  DispatchBtn->AllowClick();
  // Cleared before the rows are made, because SetMemberData marks a row by the current choice.
  DispatchController::Instance().ClearDispathSign();
  // Besides the count, this call sorts the list that MakeDispatchRow reads by index, so it has to
  // come before Init.
  const int freeMemberCount = static_cast<int>(Explorers().GetFreeExplorers().size());
  MemberCountTxt->SetText(Localization::Get("FreeMember", freeMemberCount));
  NobodyHint->SetActive(freeMemberCount == 0);
  mLoopListView->Init(freeMemberCount, MakeDispatchRow);
  RefreshChoseMember();
}

void UIDispatch::RefreshChoseMember() {
  const DispatchController& choice = DispatchController::Instance();
  ChoseMemeberTxt->SetText(
      Localization::Get("DispatchChoseMember", choice.ChoseMemberCount(), choice.DispatchMaxValue()));
  // A ratio of 1.5 is shown as 150%, and 0.125 as 12%, since 12.5 goes to the even side.
  GoldEarnings->SetText(WholePercent(choice.DispatchModel.GoldEarnings()));
  DiamondEarnings->SetText(WholePercent(choice.DispatchModel.DiamondEarnings()));
  // One tap can affect other rows as well: when the choice locks or unlocks, the unchosen ones
  // lose or regain their click.
  mLoopListView->RefreshShown();
}

void UIDispatch::ClickAutoChoseBtn() {
  // The free list is sorted with the highest Order first, so the top is where the best explorers
  // are.
  mLoopListView->MoveTo(0);
  DispatchController::Instance().SetAutoChoseMemberData();
  RefreshChoseMember();
}

void UIDispatch::ClickDispatchBtn() {
  const ExplorerList& chosen = DispatchController::Instance().DispatchModel.DispatchBeastIDLst;
  // Leaves before the button is paused, so the player can choose someone and press it again.
  if (chosen.empty()) return Message::PushKey("DispatchNobodyChosen");
  // Keeps a second tap from sending the team twice while the answer is on its way.
  DispatchBtn->PauseClick();
  Explorers().StartExplore(TeamID, chosen, OnTeamStarted);
}

void DispatchMember::Awake() {
  UIUtils::ButtonAddListener(choseBtn, [this] { ClickChoseBtn(); });
}

void DispatchMember::SetMemberData(const std::shared_ptr<Explorer>& explorer) {
  MemberNameTxt->SetText(explorer->ExplorerDefine->Name);
  EarningTxt->SetText(explorer->ExplorerDefine->EarningType + FloatTools::PercentText(explorer->Addition()) + "%");
  ExplorerCell->SetData(explorer);
  const DispatchController& choice = DispatchController::Instance();
  const bool isSelect = choice.DispatchModel.IsDispath(explorer);
  selectImg->node->SetActive(isSelect);
  // While IsLock holds, the chosen rows stay clickable, or the player couldn't take anyone back to
  // make room.
  choseBtn->AllowClickIf(isSelect || !choice.IsLock());
}

void DispatchMember::ClickChoseBtn() {
  DispatchController& choice = DispatchController::Instance();
  // The cell holds the explorer from the row's latest SetMemberData, so the tap refers to the one
  // on display even after the list has reused the row.
  choice.ToggleMember(ExplorerCell->Explorer);
  choice.UIDispatch->RefreshChoseMember();
}
