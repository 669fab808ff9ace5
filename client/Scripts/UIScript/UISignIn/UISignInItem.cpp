#include "client/Scripts/UIScript/UISignIn/UISignInItem.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/Request/UISignIn.h"
#include "client/Scripts/UIScript/UISignIn/UISignInModel.h"
#include "engine/scene/Type.h"

COMPONENT(UISignInItem, engine::Component, FIELD(icon), FIELD(lightImg), FIELD(desc), FIELD(rewardText),
          FIELD(itemNameText), FIELD(clickBtn), FIELD(flag))

void UISignInItem::Awake() {
  UIUtils::ButtonAddListener(clickBtn, [] { NetWorkRequest::SetSignIn(); });
}

void UISignInItem::SignInItemInit(const QuenmarkConfig::SignInConfigDefine& row) {
  const QuenmarkConfig::RewardItem& first = row.RewardList.at(0);
  desc->SetText(row.desc);
  itemNameText->SetText(row.name);
  icon->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(first.ItemID));
  rewardText->SetText(std::to_string(first.ItemNumber));
  rewardText->node->SetActive(!UISignInModel::IsSupervisorDay(row.Day));
}

void UISignInItem::SetState(bool isSigned, bool canBeSigned) {
  flag->SetActive(isSigned);
  lightImg->node->SetActive(canBeSigned);
  clickBtn->SetInteractable(canBeSigned);
}
