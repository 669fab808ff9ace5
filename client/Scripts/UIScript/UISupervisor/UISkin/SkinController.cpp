/*
 * Links the wardrobe to the roster's skin data, which it reads without keeping a copy.
 */
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"

#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/UISkinView.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailModel.h"
#include "engine/scene/Node.h"

QuenmarkConfig::RewardItem UISkinModel::GetCostItemBySkinID(int32_t skinID) const {
  const auto* row = sModel.GetSkinCfgBySkinID(skinID);
  return row ? row->CostType : QuenmarkConfig::RewardItem{};
}

void SkinController::Init() {
  // The new model holds a reference to the roster's model. That one must exist by now, and if it
  // is ever replaced, Init must run again.
  SkinModel = std::make_unique<UISkinModel>(*SupervisorController::Instance().supervisorModel);
}

const UISupervisorModel::SkinRow* SkinController::GetSupervisorSkinDefine(int32_t skinID) const {
  return SupervisorController::Instance().supervisorModel->GetSkinCfgBySkinID(skinID);
}

// The item's skin type isn't looked at here; the caller passes only swimsuit cells.
void SkinController::CheckTargetBuySkinState(SkinItem& item, const ::Supervisor& spvsr) const {
  item.redDotImage->SetActive(UISpvsrDetailModel::CanAffordSwimSuit(spvsr));
}
