#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretShopView.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UICommon/PageDots.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretItem.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "engine/scene/Type.h"

COMPONENT(UISecretShopView, UIBase, FIELD(closeBtn), FIELD(buyBtn), FIELD(lockScene), FIELD(unlcokScene),
          FIELD(LockSceneBGImage), FIELD(UnlockSceneBGImage), FIELD(txtDiamond), FIELD(InfoPanel), FIELD(desName),
          FIELD(cost), FIELD(PieceIcon), FIELD(LV), FIELD(ProgressText), FIELD(PieceSlider), FIELD(toggleGroup),
          FIELD(loopListView), FIELD(pageDots))

static SecretShopController& SecretShop() { return SecretShopController::Instance(); }

void UISecretShopView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { OnCloseBtnClicked(); });
  UIUtils::ButtonAddListener(buyBtn, [this] { OnBuyBtnClicked(); });
  EventCenter::AddListener<EventMsgType::UnlockHiddenSpvsr, &UISecretShopView::RefreshShopPages>(this);
  EventCenter::AddListener<EventMsgType::DiamondChange, &UISecretShopView::TitleRefresh>(this);
  EventCenter::AddListener<EventMsgType::ItemChange, &UISecretShopView::RefreshPieces>(this);
}

void UISecretShopView::SetViewToControl() { SecretShop().secretView = this; }

void UISecretShopView::Refresh() {
  InfoPanel->SetActive(false);
  const bool isUnlocked = SecretShop().secretModel.IsSecretShopUnlocked();
  ShowScene(isUnlocked);
  if (!isUnlocked) return;
  if (!loopListView->Initialised()) return LoopListViewInit();
  if (loopListView->NearestItem() != 0) loopListView->MoveTo(0);
}

void UISecretShopView::ShowScene(bool unlock) {
  MyLog::Log("神秘商店解锁：{0}", unlock ? "True" : "False");
  lockScene->SetActive(!unlock);
  unlcokScene->SetActive(unlock);
  if (unlock) TitleRefresh();
  background = quor::Loaded<engine::Sprite>(unlock ? ConstDefine::UISecretShopViewUnLockBG
                                                   : ConstDefine::UISecretShopViewLockBG);
  (unlock ? UnlockSceneBGImage : LockSceneBGImage)->SetSprite(background.asset);
}

void UISecretShopView::OnClosed() {
  UIBase::OnClosed();
  LockSceneBGImage->SetSprite(nullptr);
  UnlockSceneBGImage->SetSprite(nullptr);
  background = {};
}

void UISecretShopView::TitleRefresh() {
  txtDiamond->SetText(std::to_string(SystemControl::Get<PlayerSystem>()->GetDiamond()));
}

void UISecretShopView::RefreshDisplay(int32_t id) {
  const auto* row = id == SecretShopController::noItem ? nullptr : SecretShop().GetItemInfoByID(id);
  InfoPanel->SetActive(row != nullptr);
  desName->SetText(row ? row->name : "");
  cost->SetText(row ? std::to_string(row->Cost) : "");
  if (row) SetInfoPanel(row->RewardItem.ItemID);
}

void UISecretShopView::SetInfoPanel(int32_t itemID) {
  PieceIcon->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(itemID));
  const Supervisor* supervisor = SupervisorController::Instance().GetSupervisorByPieceID(itemID);
  if (!supervisor) return;
  LV->SetText(std::to_string(supervisor->Level));
  ShowPieceProgress(*supervisor, *ProgressText, *PieceSlider, Localization::Get("LevelMax"));
}

void UISecretShopView::RefreshPieces() {
  if (InfoPanel->ActiveSelf()) RefreshDisplay(SecretShop().curSelectedItemID);
}

void UISecretShopView::OnBuyBtnClicked() {
  if (!SecretShop().OnBuyBtnClicked()) return;
  MyLog::Log("购买物品id为：{0}", SecretShop().curSelectedItemID);
  UIManager::Instance().ShowUIForms("UIShopItemPurchase", SecretShop().curSelectedItemID);
}

void UISecretShopView::OnCloseBtnClicked() {
  MyLog::Log("神秘商店关闭！");
  CloseUIBase();
}

// All goods but the pieces of supervisors who are still hidden.
void UISecretShopView::RefreshShopItemLst() {
  _shopItems = SecretShop().secretModel.GetAllShopItems();
  std::erase_if(_shopItems, [](const QuenmarkConfig::RewardItem& goods) {
    const Supervisor* supervisor = SupervisorController::Instance().GetSupervisorByPieceID(goods.ItemID);
    return supervisor && !supervisor->Unlocked;
  });
}

int UISecretShopView::PageCount() const { return CountPages(_shopItems.size(), ConstDefine::ShopPageSize); }

void UISecretShopView::LoopListViewInit() {
  RefreshShopItemLst();
  loopListView->Init(PageCount(), [this](auto&, int page) { return OnGetItemByIndex(page); });
  loopListView->onNearestChange.Add(this, [this](int) { toggleGroup->SetAllOff(); });
  pageDots->Follow(*loopListView);
}

void UISecretShopView::RefreshShopPages() {
  if (!loopListView->Initialised()) return;
  toggleGroup->SetAllOff();  // the selected cell may get other goods
  RefreshShopItemLst();
  loopListView->SetCount(PageCount());
  loopListView->RefreshShown();
  pageDots->Follow(*loopListView);
}

engine::ListItem* UISecretShopView::OnGetItemByIndex(int pageIndex) {
  engine::ListItem* page = loopListView->NewItem("ShopItemNode");
  const auto& cells = page->node->Get<ListShopItem>()->itemList;
  FillPage(cells, pageIndex, _shopItems, [this](UISecretItem& cell, const QuenmarkConfig::RewardItem& goods) {
    cell.ItemSetReward(goods, SecretShop().secretModel.secretItemIDs.at(goods.ItemID));
    cell.selfToggle->SetGroup(toggleGroup);
  });
  return page;
}
