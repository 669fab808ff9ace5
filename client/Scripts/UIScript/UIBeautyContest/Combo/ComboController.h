#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/Manager/GameMgr.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Template.h"
#include "tables/ContestTables.h"

class UIComboView;

// The guns, by their position in the table.
class UIComboModel : public BaseModel {
 public:
  UIComboModel();

  const std::vector<QuenmarkConfig::ContestComboLevelDefine>& ComboCfgList;
  std::vector<quor::Loaded<engine::Template>> aniPrefabs;  // an empty entry keeps its place

  float GetStrikeInterval() const;  // of the first stage, whatever stage is played
  int32_t GetFireCountDownTime(int32_t gun) const { return ComboCfgList.at(gun).time; }
  int32_t GetGunPower(int32_t gun) const { return ComboCfgList.at(gun).power; }
};

// Cheers without a gap build a combo, which lights guns. A gun spends the combo and fires for some seconds; each shot
// moves popularity from a rival to the player.
class ComboController : public BaseController<ComboController>, public IOnUpdate {
 public:
  engine::Ref<UIComboView> comboView;
  std::unique_ptr<UIComboModel> comboModel;  // from the first match on
  int32_t Strike = 0;
  std::vector<int32_t> StrikeLevel;  // the combo that lights each gun

  void Init();  // when a match starts to run
  void MyUpdate() override;

  void AddStrike();
  void ResetStrike();

  void StartGunFire(int32_t gun);
  void StartFireCountDown();  // when the firing panel is in place
  void ShootBeauty(int32_t slot);

 private:
  void RefreshCountDownTime();
  void EndGunFire();
  void OnBeautyContestOver();

  float comboTimer = 0;  // seconds since the last cheer
  int32_t currentGunIndex = -1;
  std::shared_ptr<Timer> gunFireTimer;
};
