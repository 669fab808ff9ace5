#include "client/Scripts/UIScript/UIPVE/UIPVEView.h"

#include <algorithm>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEFindPath.h"
#include "engine/app/Settings.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Type.h"
#include "engine/widgets/ScrollView.h"
#include "tables/BattleTables.h"

COMPONENT(UIPVEView, UIBase, FIELD(maps), FIELD(Scroll), FIELD(CloseBtn), FIELD(TypeBtn), FIELD(Player), FIELD(Hand),
          FIELD(TitleName))

static constexpr const char* handKey = "PVEShowHand";

void UIPVEView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(TypeBtn, [] { UIManager::Instance().ShowUIForms("UIPVETypePanelView"); });
}

void UIPVEView::SetViewToControl() { UIPVEController::Instance().view = this; }

void UIPVEView::Refresh() {
  ShowTutorialHand();
  for (const auto& map : maps) map->node->SetActive(false);
  const UIPVEModel& model = *UIPVEController::Instance().model;
  const QuenmarkConfig::PVEDefine* stage = model.GetShownConfig();
  if (stage && stage->mapPath >= 1 && stage->mapPath <= std::ssize(maps)) curFindPath = maps[stage->mapPath - 1];
  Scroll->node->SetActive(stage && curFindPath);
  if (!Scroll->node->ActiveSelf()) return;
  curFindPath->node->SetActive(true);
  curFindPath->Init();
  if (const auto* chapter = model.GetCurPVETypeConfig()) TitleName->SetText(chapter->Name);
}

void UIPVEView::OnClosed() {
  UIBase::OnClosed();
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}

void UIPVEView::ShowTutorialHand() { Hand->SetActive(engine::Settings::GetInt(handKey) <= 0); }

void UIPVEView::DismissTutorialHand() {
  if (!Hand->ActiveSelf()) return;
  engine::Settings::SetInt(handKey, 1);
  ShowTutorialHand();
}

void UIPVEView::ShowWalking(bool isMove) { Player->Get<engine::Animator>()->SetFlag("IsMove", isMove); }

// The position comes to lie as high above the screen's lower edge as the map's first line does.
void UIPVEView::DragScrollView(engine::Vector2 position) {
  constexpr float firstLineHeight = 300;
  Scroll->Stop();
  _tweener.Kill();
  _tweener = engine::Tween::Move(Scroll->content, {0, firstLineHeight - std::min(position.y, Scroll->Range().y)}, 0.3f);
}
