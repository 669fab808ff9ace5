#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIPolicy/UIPolicyModel.h"
#include "engine/base/Object.h"

class UIPolicyView;

// Policies cost diamonds. A Ratio policy raises all income for good, an Income policy pays some minutes of production
// at once. The server checks the price; the client deducts it when the answer arrives.
class PolicyController : public BaseController<PolicyController> {
 public:
  using BannerCallback = std::function<void(const std::string& text)>;
  static constexpr int32_t noPolicy = -1;

  int32_t policyID = noPolicy;                 // the selected one
  std::unique_ptr<UIPolicyModel> policyModel;  // null until the features are prepared
  engine::Ref<UIPolicyView> policyView;        // from its first opening on

  void Init() { policyModel = std::make_unique<UIPolicyModel>(); }
  void SetPolicyID(int32_t id) { policyID = id; }
  void RefreshDisplay(int32_t id);
  const UIPolicyModel::Row* GetPolicyByID(int32_t id) const { return policyModel->GetPolicyByID(id); }
  void ShowPolicies();  // fills the window's cards and selects the last one

  bool OnBuyBtnClicked() const;             // false and a toast when nothing is selected
  void BuyPolicy(BannerCallback callback);  // calls back only for a Ratio policy
  void OnRspPolicyBuySuccess(int32_t boughtID);

 private:
  void SetPoliocyPlayerPrefs(int32_t boughtID);
  void DoRatio(int32_t ratio);
  void DoIncome(const std::vector<QuenmarkConfig::RewardItem>& items);

  BannerCallback _viewCallback;
};
