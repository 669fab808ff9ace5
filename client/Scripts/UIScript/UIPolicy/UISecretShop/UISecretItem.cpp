#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretItem.h"

#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/scene/Type.h"

COMPONENT(UISecretItem, SelectableItem, FIELD(RankImage))
COMPONENT(ListShopItem, engine::Component, FIELD(itemList))

void UISecretItem::ItemSetReward(const QuenmarkConfig::RewardItem& goods, int32_t id) {
  Data = goods;
  secretShopItemID = id;
  SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(goods.ItemID));
  const Supervisor* supervisor = SupervisorController::Instance().GetSupervisorByPieceID(goods.ItemID);
  RankImage->node->SetActive(supervisor != nullptr);
  if (supervisor) RankImage->SetSprite(supervisor->rankImage);
}

// A group turns the old toggle off before it reports the new one, which is on already by then.
void UISecretItem::OnItemSelected(bool isOn) {
  if (!ShowSelection(isOn)) return;
  SecretShopController& shop = SecretShopController::Instance();
  shop.SetCurrentSelectedItemID(isOn ? secretShopItemID : SecretShopController::noItem);
  if (isOn || !selfToggle->Group()->On()) shop.RefreshDisplay(shop.curSelectedItemID);
}
