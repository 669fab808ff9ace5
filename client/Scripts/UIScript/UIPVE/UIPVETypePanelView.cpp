#include "client/Scripts/UIScript/UIPVE/UIPVETypePanelView.h"

#include <algorithm>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"

COMPONENT(TypePanelCell, engine::Component, FIELD(SceneImg), FIELD(infoName), FIELD(passCustoms), FIELD(avater),
          FIELD(MaskImg), FIELD(FlagObj), FIELD(LockImg), FIELD(closeBtn), FIELD(isShowUnlockMode))
COMPONENT(UIPVETypePanelView, UIBase, FIELD(CloseBtn), FIELD(cellParent), FIELD(Cell))

void TypePanelCell::Awake() {
  UIUtils::ButtonAddListener(closeBtn, [] { UIManager::Instance().CloseUIForms("UIPVETypePanelView"); });
}

void TypePanelCell::SetData(const QuenmarkConfig::PVETypeDefine& define) {
  TypeID = define.TypeID;
  SceneImg->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(define.Picture));
  infoName->SetText(define.Name);
  ShowState();
}

void TypePanelCell::ShowUnlockAnimation() {
  isShowUnlockMode = false;
  ShowState();
}

void TypePanelCell::ShowState() {
  if (TypeID == 0 || isShowUnlockMode) return;
  const UIPVEModel& model = *UIPVEController::Instance().model;
  const int32_t chapter = model.GetCurConfig() ? model.GetCurConfig()->TypeID : 0;
  const bool isPassed = model.pveData.isDone || chapter > TypeID;
  const bool isCurrent = chapter == TypeID;
  MaskImg->SetActive(!isCurrent);
  FlagObj->SetActive(isCurrent);
  avater->SetActive(isCurrent);
  passCustoms->SetActive(isPassed);
  LockImg->SetActive(!isPassed && !isCurrent);
}

void UIPVETypePanelView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
}

void UIPVETypePanelView::SetViewToControl() { UIPVEController::Instance().panelView = this; }

void UIPVETypePanelView::Refresh() {
  cellParent->ClearChildren();
  for (const auto& chapter : ConfigHelper::tableConfig->PVEType) {
    engine::Node* const card = Cell->Clone(cellParent);
    card->Get<TypePanelCell>()->SetData(chapter);
    card->SetActive(true);
  }
}

void UIPVETypePanelView::OnDragScrollView(int32_t index) {
  constexpr float cardStep = 185;
  _tweener.Kill();
  if (index < 2) return cellParent->SetAnchoredPosition({});
  const float end = std::max(0.0f, cellParent->Size().y - cellParent->Parent()->Size().y);
  _tweener = engine::Tween::MoveY(cellParent, std::min(static_cast<float>(index) * cardStep, end), 0.3f);
}
