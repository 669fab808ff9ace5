/*
 * Fills the pop-ups about a single explorer: the hire with its upgrade offer, the upgrade's
 * result, the details and the question before firing. Each takes the explorer from the data it was
 * opened with, and since that is the roster's own object, a change by the model shows in the next
 * form without a copy. Upgrading and firing go through the model, and their callbacks open the
 * follow-up pop-up and refresh the roster window.
 */
#include "client/Scripts/UIScript/UIExplore/ExplorerForms.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerCell.h"
#include "client/Scripts/UIScript/UIExplore/UIExploreMember.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/ServiceTables.h"

COMPONENT(ExplorerForm, UIBase, FIELD(ExplorerCell), FIELD(AdditionTxt), FIELD(AdditionNumber))
COMPONENT(UIHireSuccess, ExplorerForm, FIELD(CloseBtn), FIELD(UpGradeBtn), FIELD(GiveUpBtn), FIELD(diamondTxt),
          FIELD(UpgradeEffectLst))
COMPONENT(UIUpGradeSuccess, ExplorerForm, FIELD(SureBtn))
COMPONENT(UIExploreMemberdetail, ExplorerForm, FIELD(FireBtn), FIELD(CloseBtn))
COMPONENT(UIExploreFireView, UIBase, FIELD(EscBtn), FIELD(SureBtn), FIELD(TitleText), FIELD(FireRewardNum),
          FIELD(FireRewardIcon))

static void RefreshRosterWindow() {
  // The window registers itself with the controller, and the pointer may be null when there is
  // none to refresh.
  if (UIExploreMember* window = ExploreController::Instance().UIExploreMember) window->Refresh();
}

void ExplorerForm::Refresh() {
  const auto* explorer = Data<std::shared_ptr<Explorer>>();
  // Opened without an explorer, the form keeps what it showed before.
  if (!explorer) return;
  _explorer = *explorer;
  ExplorerCell->SetData(_explorer);
  AdditionTxt->SetText(_explorer->ExplorerDefine->EarningType);
  AdditionNumber->SetText("+" + FloatTools::PercentText(_explorer->Addition()) + "%");
}

void UIHireSuccess::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseSelf(); });
  UIUtils::ButtonAddListener(GiveUpBtn, [this] { CloseSelf(); });
  UIUtils::ButtonAddListener(UpGradeBtn, [this] { ClickUpGradeBtn(); });
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::ExplorerUpGrade);
  diamondTxt->SetText(std::to_string(consumeDiamond));
  onEnteredAction = [] { TutorialController::Instance().SetStateMachine(); };
}

void UIHireSuccess::SetViewToControl() { ExploreController::Instance().UIHireSuccess = this; }

void UIHireSuccess::Refresh() {
  ExplorerForm::Refresh();
  // The base class returns early without data, so _explorer can still be null here.
  if (!_explorer) return;
  const auto& quality = *_explorer->QualityDefine;
  const auto& effects = _explorer->FindsGold() ? quality.GoldUpgradeEffect : quality.DiamUpgradeEffect;
  // The form has a fixed number of lines. With four lines and two effects, the first two are
  // filled and the other two hidden; effects beyond the last line aren't shown.
  for (size_t line = 0; line < UpgradeEffectLst.size(); ++line) {
    UpgradeEffectLst[line]->SetActive(line < effects.size());
    if (line < effects.size()) UpgradeEffectLst[line]->Child(0)->Get<engine::Label>()->SetText(effects[line]);
  }
}

void UIHireSuccess::CloseSelf() {
  CloseUIBase();
  RefreshRosterWindow();
}

void UIHireSuccess::ClickUpGradeBtn() {
  // The diamonds are taken in two steps: this call with false decides whether the request goes
  // out, and the call with true follows in OnUpgraded, after the server's answer.
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  UpGradeBtn->PauseClick();
  CloseSelf();
  // The form is already closed while the request is under way, so the callback reaches it through
  // a Ref and tests that first.
  Explorers().UpgradeExplorer(*_explorer, [form = engine::Ref(this)] {
    if (form) form->OnUpgraded();
  });
}

void UIHireSuccess::OnUpgraded() {
  Ledger().ConsumeDiamond(consumeDiamond, true);
  // CloseSelf refreshed the window before the upgrade was applied, so it needs this second pass to
  // show the new quality. The model changed _explorer in place, which is why the same pointer
  // serves the next form.
  RefreshRosterWindow();
  UIManager::Instance().ShowUIForms("UIUpGradeSuccess", _explorer);
  UpGradeBtn->AllowClick();
}

void UIUpGradeSuccess::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(SureBtn, [this] { CloseUIBase(); });
}

void UIExploreMemberdetail::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(FireBtn, [this] {
    CloseUIBase();
    // The data is handed on untouched, as the std::shared_ptr that UIExploreFireView::Refresh asks
    // for.
    UIManager::Instance().ShowUIForms("UIExploreFireView", data);
  });
}

void UIExploreFireView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(EscBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(SureBtn, [this] { OnSureBtnClick(); });
}

void UIExploreFireView::Refresh() {
  const auto* given = Data<std::shared_ptr<Explorer>>();
  if (!given) return;
  explorer = *given;
  TitleText->SetText(Localization::Get("ExplorerFire"));
  // The first item of the severance stands for it here; the pop-up after the firing gets the whole
  // list.
  const QuenmarkConfig::RewardItem& pay = explorer->QualityDefine->Severance.at(0);
  FireRewardIcon->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(pay.ItemID));
  FireRewardNum->SetText(FormatText("x{0}", pay.ItemNumber));
}

void UIExploreFireView::OnSureBtnClick() {
  // An explorer in a team can't be fired; the model's RemoveExplorer applies the same test to the
  // answer.
  if (!explorer || explorer->IsWorking) return;
  // Captures the table row and neither form nor explorer: by the time this runs the model has
  // dropped the explorer, and the form is closed by its name.
  Explorers().FireExplorer(explorer->ID, [quality = explorer->QualityDefine] {
    ShowRewardPopUp<ExploreFireShowRewards>(quality->Severance);
    UIManager::Instance().CloseUIForms("UIExploreFireView");
    RefreshRosterWindow();
  });
}
