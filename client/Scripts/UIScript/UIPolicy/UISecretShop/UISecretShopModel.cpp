#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretShopModel.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/BuilingModel/FunctionBuildingModels.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "engine/app/Settings.h"
#include "tables/CommonTables.h"

using QuenmarkConfig::secretShopConditions;

void UISecretShopModel::Init() {
  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::SecretShop);
  InitData();
  AddListener();
}

void UISecretShopModel::InitData() {
  for (const auto& row : ConfigHelper::tableConfig->SecretShopUnlock) {
    UnlockConditions.push_back(row.UnlockValues);
    UnlockDescriptions.push_back(row.unlockDes);
  }
  for (const auto& row : ConfigHelper::tableConfig->SecretShopItem) {
    shopItems.push_back(row.RewardItem);
    secretItemIDs.emplace(row.RewardItem.ItemID, row.ID);
  }
}

void UISecretShopModel::AddListener() {
  for (const Condition condition : secretShopConditions) wasMet[condition] = IsConditionMet(condition);
  isChapterKnown = UIPVEController::Instance().GetCurOrder() != 0;
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &UISecretShopModel::CheckCommitte>(this);
  EventCenter::AddListener<EventMsgType::ChapterChanged, &UISecretShopModel::CheckChapter>(this);
  EventCenter::AddListener<EventMsgType::GDPChange, &UISecretShopModel::CheckGdp>(this);
}

// The map's first answer may come after start-up. It tells of old progress, which lights no dot.
void UISecretShopModel::CheckChapter() {
  if (!std::exchange(isChapterKnown, true)) wasMet[Condition::Chapter] = IsConditionMet(Condition::Chapter);
  Check(Condition::Chapter);
}

void UISecretShopModel::Check(Condition condition) {
  if (wasMet[condition] || !IsConditionMet(condition)) return;
  wasMet[condition] = true;
  RedDotController::Instance().ChangeValue(_fullPath, 1);
}

bool UISecretShopModel::IsConditionMet(Condition condition) const {
  const int32_t threshold = UnlockConditions.at(static_cast<size_t>(condition));
  switch (condition) {
    case Condition::Committee: {
      const auto& committee = Buildings().committeeModel;
      return committee && committee->buildid >= threshold;
    }
    case Condition::Chapter: return UIPVEController::Instance().GetCurOrder() > threshold;
    case Condition::Gdp: return SystemControl::Get<PlayerSystem>()->GetGdp() >= TokenNum(threshold);
  }
  return false;
}

bool UISecretShopModel::IsSecretShopUnlocked() {
  if (SecretShopUnlock) return true;
  SecretShopUnlock = std::ranges::all_of(secretShopConditions, [this](Condition one) { return IsConditionMet(one); });
  if (SecretShopUnlock && engine::Settings::GetInt("SecretUnlock") == 0) engine::Settings::SetInt("SecretUnlock", 1);
  return SecretShopUnlock;
}

const std::string& UISecretShopModel::GetLockSceneWords() const {
  return ConfigHelper::tableConfig->SecretShopUnlock.at(0).lockSceneWords;
}

const std::string& UISecretShopModel::GetUnlockSceneWords() const {
  return ConfigHelper::tableConfig->SecretShopUnlock.at(0).unlockSceneWords;
}

const QuenmarkConfig::SecretShopItemDefine* UISecretShopModel::GetItemInfoByID(int32_t id) const {
  return ConfigHelper::tableConfig->GetSecretShopItemByID(id);
}
