#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorModel.h"

class UISpvsrCharacter;
class UISupervisorView;
namespace protoDef {
class resUpgradeSupervisor;
}

// The way to the supervisors for every feature: it looks them up, counts their pieces and applies the server's
// level-ups.
//
//   if (const Supervisor* host = SupervisorController::Instance().GetSupervisor(id)) chance += host->EComRisk();
//
// Before Init the roster is empty; the table lookups need Init.
class SupervisorController : public BaseController<SupervisorController> {
 public:
  std::unique_ptr<UISupervisorModel> supervisorModel;
  engine::Ref<UISupervisorView> supervisorView;  // from its first opening on
  int32_t MaxLevel = 0;                          // of all supervisors: the number of level rows of supervisor 1
  bool SomeoneHasUpgraded = false;               // from a level-up's answer until its pop-up is claimed

  bool BeautyResult = false;  // a contest's result is open and not claimed yet

  void Init();

  // Null and a warning for an unknown id.
  Supervisor* GetSupervisor(int32_t id) const;
  Supervisor* GetSupervisorByPieceID(int32_t pieceID) const { return GetSupervisor(GetSupervisorIDByPieceID(pieceID)); }
  Supervisor* GetHiddenMissionSpvsr() const { return GetSupervisor(GetHiddenMissionSpvsrID()); }

  // In the order of their ids.
  std::vector<Supervisor*> GetAllSupervisors() const;
  std::vector<Supervisor*> GetAllAvailableSupervisors() const;  // all but the hidden ones
  std::vector<Supervisor*> GetAllUnlockedSupervisors() const;   // the owned ones
  bool IsThereAnIdleSupervisor() const;
  bool IsThereAnIdleSupervisorAtEnterprise() const;

  bool IsSupervisorMaxLevel(int32_t spvsrID) const;
  bool CanThisSpvsrUpgrade(const Supervisor& spvsr) const;  // its pieces pay for the next level

  // Table lookups, as the model describes them.
  int32_t GetSupervisorIDByPieceID(int32_t pieceID) const;
  int32_t GetHiddenMissionSpvsrID() const { return supervisorModel->GetHiddenMissionSpvsrID(); }
  const std::string& GetHiddenSpvsrDotPath() const { return supervisorModel->GetHiddenSpvsrDotPath(); }
  const engine::Node* GetSpvsrAniPrefabByID(int32_t id) const { return supervisorModel->GetAniPrefabByID(id); }
  const UISupervisorModel::Row* GetSpvsrCfgByIDAndLevel(int32_t id) const {
    return supervisorModel->GetSpvsrCfgByID(id);
  }
  const UISupervisorModel::LevelRow* GetSpvsrLvlCfgByIDAndLevel(int32_t id, int32_t level) const {
    return supervisorModel->GetSpvsrLvlCfgByIDAndLevel(id, level);
  }
  int32_t GetNextLevelUpgradeCostByIDAndLevel(int32_t id, int32_t level) const {
    return supervisorModel->GetNextLevelUpgradeCostByIDAndLevel(id, level);
  }
  int32_t GetDiamondCostByIDAndLevel(int32_t id, int32_t level) const {
    return supervisorModel->GetDiamondCostByIDAndLevel(id, level);
  }
  int32_t GetPieceCountDownTimeByIDAndLevel(int32_t id, int32_t level) const {
    return supervisorModel->GetPieceCountDownTimeByIDAndLevel(id, level);
  }
  int32_t GetSkinIDBySpvsrIDAndSkinType(int32_t spvsrID, QuenmarkConfig::SkinType type) const {
    return supervisorModel->GetSkinIDBySpvsrIDAndSkinType(spvsrID, type);
  }
  int32_t GetPieceCostByIDAndSkinName(int32_t id, const std::string& skinName) const {
    return supervisorModel->GetPieceCostByIDAndSkinName(id, skinName);
  }

  // Applies the new level and queues the pop-up with its rewards.
  void LevelUp(const protoDef::resUpgradeSupervisor& answer);
  // While a contest's result is open, level-ups wait; its claim applies them.
  void SetBeautyResult() { BeautyResult = true; }
  void BeautyResultLevelUp();
  // Asks for the guide's gift. `callback` runs once, when the next level-up's pop-up has been shown.
  void GetGiftSupervisor(std::function<void()> callback);
  void DropGiftCallback() { _giftSupervisorCallback = nullptr; }
  // Takes over levels, skins and duty from the last login, without a pop-up.
  void SyncWithLogin();

  // The ledger's entry points. At the top level added pieces are dropped with a toast, and a count is ignored.
  void AddPieceToSupervisorByPieceID(int32_t pieceID, int32_t count);
  void AddPieceToSupervisor(int32_t id, int32_t count, bool show);  // `show`: with a pop-up
  void SetPieceNumByPieceID(int32_t pieceID, int32_t count);
  void UnlockSkin(int32_t skinID);

  void RemoveSupervisorFromProductBuilding(int32_t id);

  // The roster form and its cards.
  void RefreshSupervisorView();                                      // back to the first page
  UISpvsrCharacter* GetUISpvsrCharacterByID(int32_t spvsrID) const;  // null unless its page is shown
  bool HasRedDot(Supervisor& supervisor) const;                      // a raise or a swimsuit can be paid for
  bool CheckTargetSpvsrUpgradeState(Supervisor& supervisor) const;   // renews and returns `CanUpgrade`

  // Adds the counts of `addedList` to the same items in `originList` and appends the others, which alone stay in
  // `addedList`.
  static void AddRewardItemList(std::vector<QuenmarkConfig::RewardItem>& originList,
                                std::vector<QuenmarkConfig::RewardItem>& addedList);

 private:
  void UpgradeSupervisor(Supervisor& spvsr, const std::vector<QuenmarkConfig::RewardItem>& rewards);
  void GetRewards(const Supervisor& spvsr, const std::vector<QuenmarkConfig::RewardItem>& rewards);
  void UpdateHasSpvsrUpgrade(Supervisor& supervisor) const;
  void RedrawForms() const;

  std::function<void()> _giftSupervisorCallback;
  std::vector<std::shared_ptr<const protoDef::resUpgradeSupervisor>> _beautyResultSpvsr;
};
