#pragma once

#include <cstdint>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretShopModel.h"
#include "engine/base/Object.h"

class UISecretShopView;

// The secret shop sells supervisors' pieces for diamonds.
class SecretShopController : public BaseController<SecretShopController> {
 public:
  static constexpr int32_t noItem = -1;

  engine::Ref<UISecretShopView> secretView;  // from its first opening on
  UISecretShopModel secretModel;
  int32_t curSelectedItemID = noItem;  // a row of SecretShopItem

  void Init() { secretModel.Init(); }

  const std::string& GetLockSceneWords() const { return secretModel.GetLockSceneWords(); }
  const std::string& GetUnlockSceneWords() const { return secretModel.GetUnlockSceneWords(); }
  const std::string& GetRedDotFullPath() const { return secretModel.GetFullPath(); }
  const QuenmarkConfig::SecretShopItemDefine* GetItemInfoByID(int32_t id) const {
    return secretModel.GetItemInfoByID(id);
  }

  void SetCurrentSelectedItemID(int32_t id) { curSelectedItemID = id; }
  void RefreshDisplay(int32_t id);
  bool OnBuyBtnClicked() const;  // false and a toast when nothing is selected
  void OnRspShopItemBuySuccess(int32_t secretItemID, int32_t purchases);
};
