#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorModel.h"

class SkinItem;
class UISkinView;

// The wardrobe's view of the skin table.
class UISkinModel : public BaseModel {
 public:
  explicit UISkinModel(const UISupervisorModel& roster) : sModel(roster) {}

  const std::vector<UISupervisorModel::SkinRow>& SkinCfgs() const { return sModel.SkinCfgs; }
  auto GetSkinCfgBySpvsrID(int32_t id) const { return sModel.GetSkinCfgBySpvsrID(id); }
  std::vector<int32_t> GetSkinsIDBySpvsrID(int32_t id) const { return sModel.GetSkinsIDBySpvsrID(id); }
  std::string GetSkinNameBySkinID(int32_t skinID) const { return sModel.GetSkinNameBySkinID(skinID); }
  QuenmarkConfig::RewardItem GetCostItemBySkinID(int32_t skinID) const;  // empty for an unknown skin

 private:
  const UISupervisorModel& sModel;
};

class SkinController : public BaseController<SkinController> {
 public:
  std::unique_ptr<UISkinModel> SkinModel;
  engine::Ref<UISkinView> SkinView;    // from its first opening on
  ::Supervisor* Supervisor = nullptr;  // the one to be dressed; set before the wardrobe is opened

  void Init();  // the roster form calls it, which is the only way to the wardrobe
  const UISupervisorModel::SkinRow* GetSupervisorSkinDefine(int32_t skinID) const;  // null for an unknown skin
  void CheckTargetBuySkinState(SkinItem& item, const ::Supervisor& spvsr) const;    // the swimsuit's red dot
};
