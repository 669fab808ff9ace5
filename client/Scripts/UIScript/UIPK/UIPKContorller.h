#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIPK/UIPKModel.h"
#include "engine/scene/Job.h"
#include "engine/scene/Node.h"

class UIPKView;

enum class PKType : int32_t { PVE, PVP, Arena };

// The fight of the player's pets against a team of a given power, for map, arena and ladder:
//
//   UIPKContorller::Instance().OnStart(0, rivalPower, PKType::PVP, [](bool won) { ShowResult(won); });
//
// The result is fixed from the start: the player wins with at least the enemy's power. The rounds agree with it,
// because both fighters of a pair lose the same hit points.
class UIPKContorller : public BaseController<UIPKContorller> {
 public:
  engine::Ref<UIPKView> view;
  UIPKModel model;
  std::vector<engine::Ref<engine::Node>> BoomList;  // the explosions of this fight
  PKType tmpPKType = PKType::PVE;
  int32_t roundCount = 0;  // 0 outside the rounds

  void Init();
  // Opens the form at once. The callback runs once, when the fight has ended or was skipped and the form is closing.
  void OnStart(float selfAddition, uint32_t power, PKType pkType, std::function<void(bool won)> endCallBack);
  engine::Job StartPK();  // the round loop; the form starts it
  void EndPK();
  bool IsFighting() const;

  // A fighter of that side has lost hit points.
  void PlayerHP(int32_t hurt);
  void OtherHP(int32_t hurt);

 private:
  bool BothSidesStand() const;
  void RefreshView();
  void ShowRoundBanner();

  std::function<void(bool)> endCallBack;
};
