#include "client/Scripts/UIScript/UIStore/StoreBuyView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreView.h"
#include "engine/scene/Type.h"
#include "tables/StoreSection.h"

COMPONENT(StoreBuyView, UIBase, FIELD(SureBtn), FIELD(EscBtn), FIELD(Icon), FIELD(Name), FIELD(Number), FIELD(Price),
          FIELD(PriceIcon), FIELD(DiamNumber))

static void CompletePurchase(const QuenmarkConfig::StoreDefine& row) {
  UIManager::Instance().CloseUIForms("StoreBuyView");
  ShowRewardPopUp<StoreShowRewards>(row.RewardItem);
  if (row.Price > 0) NetWorkRequest::GetPlayerDiamond();  // nothing else deducts the price on the client
}

void StoreBuyView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(SureBtn, [this] { SureBtnClick(); });
  UIUtils::ButtonAddListener(EscBtn, [this] { CloseUIBase(); });
}

void StoreBuyView::SetViewToControl() { UIStoreController::Instance().buyView = this; }

void StoreBuyView::Refresh() {
  using enum QuenmarkConfig::StoreSection;
  const auto* row = Data<const QuenmarkConfig::StoreDefine*>();
  if (!row) return;
  storeDefine = *row;
  Icon->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(storeDefine->Icon));
  Name->SetText(storeDefine->Name);
  Number->SetText(FormatText("x{0}", storeDefine->Number));
  // Props leave the count shown or hidden, as the row before them did.
  if (SectionOf(*storeDefine) != Props) Number->node->SetActive(SectionOf(*storeDefine) == Diamonds);
  Price->SetText(StorePriceText(*storeDefine));
  PriceIcon->SetSprite(UIStoreController::Instance().view->IconOf(storeDefine->CostType));
  DiamNumber->node->Parent()->SetActive(SectionOf(*storeDefine) == Diamonds);
  DiamNumber->SetText(SystemControl::Get<PlayerSystem>()->GetGdp().TokenCountText());
  RefreshSureBtn();
}

void StoreBuyView::RefreshSureBtn() {
  const UIStoreModel& store = UIStoreController::Instance().model;
  SureBtn->AllowClickIf(storeDefine && !store.IsBuying() && !store.IsSoldOut(*storeDefine));
}

void StoreBuyView::SureBtnClick() {
  if (!storeDefine) return;
  const QuenmarkConfig::StoreDefine& row = *storeDefine;
  const auto diamonds = static_cast<float>(SystemControl::Get<PlayerSystem>()->GetDiamond());
  if (row.CostType == QuenmarkConfig::CostType::Diamond && row.Price > diamonds) {
    return Message::PushKey("DiamondLacked");
  }
  if (row.Price > 0) return Buy(row);
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::StoreAD, [self = engine::Ref<StoreBuyView>(this), &row] {
    if (self) self->Buy(row);
  });
}

// The callback keeps its own row, because the dialog may show another one by the time of the answer.
void StoreBuyView::Buy(const QuenmarkConfig::StoreDefine& row) {
  UIStoreController::Instance().model.StoreBuy(row.ID, 1, [&row] { CompletePurchase(row); });
  RefreshSureBtn();
}
