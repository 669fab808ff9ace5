#include "client/Scripts/UIScript/Rune/UIRuneView.h"

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/Rune/RuneCell.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "engine/app/Settings.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Layout.h"

COMPONENT(UIComposePanel, engine::Component, FIELD(ComposeBtn))
COMPONENT(UIRuneView, UIBase, FIELD(HandObj), FIELD(cell), FIELD(parent), FIELD(CellBtn), FIELD(progress),
          FIELD(progressText), FIELD(effectText), FIELD(isGetObj), FIELD(CloseBtn), FIELD(ComposePanel), FIELD(guard))

using QuenmarkConfig::RuneType;

static constexpr const char* runeHandSeen = "RuneHand";

void UIComposePanel::Play(std::function<void()> callBack) {
  node->SetActive(true);
  PlayShortSound("sound_Eight_2");
  Invoke(3.5f, std::move(callBack));
}

void UIRuneView::Awake() {
  UIBase::Awake();
  ComposePanel->node->SetActive(false);
  UIUtils::ButtonAddListener(CloseBtn, [] { UIManager::Instance().CloseUIForms("UITask_Rune"); });
  UIUtils::ButtonAddListener(CellBtn, [] { UIRuneController::Instance().model.RuneComplete(RuneType::All); });
}

void UIRuneView::SetViewToControl() { UIRuneController::Instance().view = this; }

void UIRuneView::OnEnable() {
  UpdateData();
  guard->PlaySpineAnimation("eat", false);
  const auto pause = static_cast<float>(RandomUtil::RandomInt(11, 15));
  registerIntervalTimer = Timer::RegisterInterval(this, Timer::Endless, nullptr, pause, [this] { GuardEats(); });
}

void UIRuneView::OnDisable() { Timer::Cancel(registerIntervalTimer); }

void UIRuneView::GuardEats() {
  guard->PlaySpineAnimation("eat", false);
  Timer::Register(this, 6, [this] { guard->PlaySpineAnimation("idle", true); });
}

void UIRuneView::CreateCells() {
  for (const RuneInfo& rune : UIRuneController::Instance().model.GetRuneDataDic()) {
    if (rune.Order == RuneType::All) continue;
    engine::Node* copy = cell->node->Clone(parent);
    copy->name = "Rune" + std::to_string(static_cast<int32_t>(rune.Order));
    copy->SetActive(true);
    runeCells.emplace_back(copy->Get<RuneCell>())->SetData(rune);
  }
  parent->Get<engine::Layout>()->Place();
}

void UIRuneView::UpdateData() {
  const RuneInfo* all = UIRuneController::Instance().model.GetRuneData(RuneType::All);
  HandObj->SetActive(all && !engine::Settings::Has(runeHandSeen));
  CellBtn->AllowClickIf(all && all->IsComplete());
  if (!all) return;  // the list is still to come, and redraws the page then

  ShowRuneProgress(*all, *progress, *progressText);
  effectText->SetText(all->RuneDefine->RewardExplain);
  isGetObj->SetActive(all->IsClaimed());
  CellBtn->node->SetActive(!all->IsClaimed());
  if (runeCells.empty()) CreateCells();
  for (RuneCell* runeCell : runeCells) runeCell->UpdateData();
}

void UIRuneView::HideHandForGood() {
  engine::Settings::SetInt(runeHandSeen, 1);
  HandObj->SetActive(false);
}
