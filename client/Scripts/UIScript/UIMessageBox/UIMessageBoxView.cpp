#include "client/Scripts/UIScript/UIMessageBox/UIMessageBoxView.h"

#include <utility>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "engine/scene/Type.h"

COMPONENT(UIMessageBoxView, UIBase, FIELD(titleText), FIELD(myButtonSure), FIELD(myButtonSureText), FIELD(listView3))

void UIMessageBoxView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(myButtonSure, [this] { SureBtn(); });
}

void UIMessageBoxView::SetViewToControl() { UIMessageBoxControl::Instance().BoxView = this; }

void UIMessageBoxView::Refresh() {
  const auto* opened = Data<std::shared_ptr<UIMessageBoxInfo>>();
  if (!opened || !*opened) return;
  const bool isNew = std::exchange(info, *opened) != *opened;
  titleText->SetText(info->Title);
  myButtonSureText->SetText(info->BtnSureText);
  SetItems();
  if (!isNew) return;
  isAnswered = false;
  Ledger().AddItem(info->UIItems);
  unpaid.emplace();
}

void UIMessageBoxView::SetItems() {
  listView3->node->SetActive(false);  // gives back the cells of the time before
  listView3->node->SetActive(true);
  listView3->InitListView(static_cast<int>(info->UIItems.size()), [this](engine::Node* cell, int index) {
    lastItem = cell->Get<UIItem>();
    lastItem->ItemSetReward(info->UIItems[index]);
  });
}

void UIMessageBoxView::SureBtn() {
  const bool isFirst = !std::exchange(isAnswered, true);
  const auto answered = info;  // the action may open the box anew
  if (isFirst && answered->BtnSureAction) engine::Guard("UIMessageBoxView", answered->BtnSureAction);
  const engine::Vector2 from = lastItem ? lastItem->node->WorldPosition() : node->WorldPosition();
  CloseUIBase();
  if (!isFirst) return;
  if (FXManager* effects = FXManager::Instance()) effects->ShowRewardEffect(answered->UIItems, from);
}
