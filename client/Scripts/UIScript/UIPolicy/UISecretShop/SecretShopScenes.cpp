#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopScenes.h"

#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "engine/scene/Type.h"

COMPONENT(SecretShopLockSceneView, engine::Component, FIELD(unlockState), FIELD(unlockDes), FIELD(words))
COMPONENT(SecretShopUnlockSceneView, engine::Component, FIELD(words))

void SecretShopLockSceneView::Awake() {
  const SecretShopController& shop = SecretShopController::Instance();
  for (size_t i = 0; i < unlockDes.size(); ++i) unlockDes[i]->SetText(shop.secretModel.UnlockDescriptions.at(i));
  words->SetText(shop.GetLockSceneWords());
}

void SecretShopLockSceneView::OnEnable() {
  const UISecretShopModel& model = SecretShopController::Instance().secretModel;
  for (const auto condition : QuenmarkConfig::secretShopConditions) {
    unlockState.at(static_cast<size_t>(condition))->SetActive(model.IsConditionMet(condition));
  }
}

void SecretShopUnlockSceneView::Awake() { words->SetText(SecretShopController::Instance().GetUnlockSceneWords()); }
