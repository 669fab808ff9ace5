#include "client/Scripts/UIScript/UIPolicy/UIPolicyItem.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIPolicy/PolicyController.h"
#include "engine/scene/Type.h"

COMPONENT(UIPolicyItem, SelectableItem)

void UIPolicyItem::ItemSetReward(const QuenmarkConfig::PolicyDefine& policy) {
  RewardConfig = &policy;
  Data = policy.RewardList.at(0);
  SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(policy.CloseIcon));
  SetNameText(policy.descTitle);
  SetNumberText(policy.descContent);
}

void UIPolicyItem::OnPolicySelected(bool isOn) {
  if (!ShowSelection(isOn)) return;
  PolicyController& policies = PolicyController::Instance();
  if (!isOn) {
    SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(RewardConfig->CloseIcon));
    return policies.SetPolicyID(PolicyController::noPolicy);
  }
  if (selfToggle->IsOn()) {
    const std::string id = std::to_string(RewardConfig->Id);
    PlayShortSound("tuteng_" + id);
    SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(Data.ItemID));
    MyLog::Log(id);
  }
  policies.SetPolicyID(RewardConfig->Id);
  policies.RefreshDisplay(RewardConfig->Id);
}
