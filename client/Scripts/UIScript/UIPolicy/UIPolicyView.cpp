#include "client/Scripts/UIScript/UIPolicy/UIPolicyView.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIPolicy/PolicyController.h"
#include "client/Scripts/UIScript/UIPolicy/UIConfirm.h"
#include "client/Scripts/UIScript/UIPolicy/UIPolicyItem.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UIPolicyView, UIBase, FIELD(backBtn), FIELD(DiamondNum), FIELD(buyBtn), FIELD(secretBtn), FIELD(incomeTxt),
          FIELD(policyItems), FIELD(cost), FIELD(banner), FIELD(bannerText), FIELD(popTxt), FIELD(PolicyContentTrans),
          FIELD(uiConfirm))

static std::string FillPlaceholder(std::string text, std::string_view placeholder, const std::string& value) {
  for (size_t at = 0; (at = text.find(placeholder, at)) != std::string::npos; at += value.size()) {
    text.replace(at, placeholder.size(), value);
  }
  return text;
}

void UIPolicyView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(backBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(buyBtn, [this] { Buy(); });
  UIUtils::ButtonAddListener(secretBtn, [this] { OnSecretBtnClicked(); });
  uiConfirm->CancelAction = [this] { CancelBtnClicked(); };
  uiConfirm->ConfirmAction = [this] { ConfirmBtnClicked(); };
  EventCenter::AddListener<EventMsgType::DiamondChange, &UIPolicyView::RefreshDiamond>(this);
  EventCenter::AddListener<EventMsgType::IncomeChange, &UIPolicyView::LoadCurrentIncome>(this);
  PolicyController::Instance().ShowPolicies();
}

void UIPolicyView::SetViewToControl() { PolicyController::Instance().policyView = this; }

void UIPolicyView::Refresh() {
  BackGroundController::Instance().IsMain = false;
  RefreshDiamond();
  LoadCurrentIncome();
  UIUtils::SetActive(false, {popTxt->node, banner->node, uiConfirm->node});
  RefreshPolicyIcon();
}

// Not in the close button's handler, because a talk closes the window too.
void UIPolicyView::OnClosing() { BackGroundController::Instance().IsMain = true; }

void UIPolicyView::RefreshDiamond() {
  DiamondNum->SetText(std::to_string(SystemControl::Get<PlayerSystem>()->GetDiamond()));
}

void UIPolicyView::LoadCurrentIncome() {
  const float ratio = SystemControl::Get<PlayerSystem>()->GetCurrentBaseIncome();
  const std::string percent = FloatTools::StandardizedPercentValue(ratio);
  incomeTxt->SetText(FillPlaceholder(Localization::Get("CurrentIncome"), "x", percent));
}

void UIPolicyView::RefreshDisplay(int32_t id) {
  _policy = PolicyController::Instance().GetPolicyByID(id);
  if (_policy) cost->SetText(std::to_string(_policy->Cost));
}

void UIPolicyView::RefreshPolicyIcon() {
  int index = 0;
  for (const auto* policy : PolicyController::Instance().policyModel->BoughtPolicies()) {
    engine::Node* slot = PolicyContentTrans->Child(index++);
    if (!slot) return;
    slot->SetActive(true);
    const int32_t itemID = policy->RewardList.at(0).ItemID;
    slot->Get<engine::Image>()->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(itemID));
  }
}

void UIPolicyView::Buy() {
  MyLog::Log("政策购买！");
  if (PolicyController::Instance().OnBuyBtnClicked()) ShowUIConfirm();
}

// The name goes in last, so that an "x" in it stays.
void UIPolicyView::ShowUIConfirm() {
  const std::string question = FillPlaceholder(Localization::Get("PolicyCost"), "x", std::to_string(_policy->Cost));
  uiConfirm->content->SetText(FillPlaceholder(question, "title", _policy->name));
  uiConfirm->node->SetActive(true);
}

void UIPolicyView::ConfirmBtnClicked() {
  PolicyController::Instance().BuyPolicy([self = engine::Ref<UIPolicyView>(this)](const std::string& text) {
    if (self) self->OnBoughtDone(text);
  });
}

void UIPolicyView::CancelBtnClicked() { uiConfirm->Hide(); }

void UIPolicyView::OnBoughtDone(const std::string& text) {
  bannerText->SetText(text);
  ShowForOneClip(*banner);
}

void UIPolicyView::FlyIncome(const std::string& text) {
  popTxt->SetText(text);
  ShowForOneClip(*popTxt->node->Get<engine::ClipPlayer>());
}

void UIPolicyView::ShowForOneClip(engine::ClipPlayer& notice) {
  notice.node->SetActive(true);
  notice.Play();
  Invoke(notice.DefaultLength(), [&notice] { notice.node->SetActive(false); });
}

void UIPolicyView::OnSecretBtnClicked() {
  RedDotController::Instance().ChangeValue(SecretShopController::Instance().GetRedDotFullPath(), 0);
  CloseUIBase();
  UIManager::Instance().ShowUIForms("UISecretShopView");
}
