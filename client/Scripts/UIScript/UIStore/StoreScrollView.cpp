#include "client/Scripts/UIScript/UIStore/StoreScrollView.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreView.h"
#include "engine/scene/Type.h"
#include "tables/StoreSection.h"

COMPONENT(StoreItem, engine::Component, FIELD(Icon), FIELD(Number), FIELD(Name), FIELD(TagObj), FIELD(TagText),
          FIELD(BuyButton), FIELD(CostTypeIcon), FIELD(Price))
COMPONENT(StoreScrollView, MyScrollView)

void StoreItem::Awake() {
  UIUtils::ButtonAddListener(BuyButton, [this] { UIManager::Instance().ShowUIForms("StoreBuyView", define); });
}

void StoreItem::SetData(const QuenmarkConfig::StoreDefine* row) {
  node->SetActive(row != nullptr);
  if (!row) return;
  define = row;
  Icon->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row->Icon));
  Name->SetText(row->Name);
  Number->SetText(FormatText("x{0}", row->Number));
  Number->node->SetActive(SectionOf(*row) != QuenmarkConfig::StoreSection::Immediate);
  TagObj->SetActive(!row->Tag.empty());
  TagText->SetText(row->Tag);
  CostTypeIcon->SetSprite(UIStoreController::Instance().view->IconOf(row->CostType));
  Price->SetText(row->CostType == QuenmarkConfig::CostType::AD ? Localization::Get("StoreFree") : StorePriceText(*row));
  RefreshButton();
}

void StoreItem::RefreshButton() {
  if (define) BuyButton->AllowClickIf(!UIStoreController::Instance().model.IsSoldOut(*define));
}

void StoreScrollView::RefreshButtons() const {
  for (StoreItem* item : node->GetAllInChildren<StoreItem>()) item->RefreshButton();
}

void StoreScrollView::Awake() {
  MyScrollView::Awake();
  const UIStoreModel& model = UIStoreController::Instance().model;
  for (const UIStoreModel::Rows* rows : {&model.DiamondList, &model.ImmediateList, &model.PorpList}) {
    if (!rows->empty()) CreatData(*rows, rows->front()->TitleName);
  }
  SetDataAction = [this](engine::Node* cell, int section, int index) {
    const auto* row = Item(section, index);
    cell->Get<StoreItem>()->SetData(row ? *row : nullptr);
  };
}
