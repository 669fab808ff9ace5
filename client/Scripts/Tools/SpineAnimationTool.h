#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/FrameWork/Timer/Timer.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Node.h"

// What features do with their figures. As a component it sits beside a figure and plays its clips.
class SpineAnimationTool : public engine::Component {
 public:
  void PlaySpineAnimation(const std::string& spineName, bool isLoop);

  // A loudspeaker: every so often, as the shared settings say, it calls `announce` and moves.
  void StartTyphonAnimation(std::function<void()> announce);

  // Puts a copy of the template in place of everything below `root`.
  static engine::Node* ChangeSpinePrefab(const engine::Node& newSpinePrefab, engine::Node* root);
  static engine::Node* GetSpineClone(const engine::Node& newSpinePrefab) { return newSpinePrefab.Clone(nullptr); }

  // An unknown skin is an error line, and the figure keeps what it wears.
  static void RefreshSpineSkin(engine::Figure& figure, const std::string& skinName);
  static void RefreshSpineSkin(engine::Figure& figure, int32_t skinID);
  // The same, also for when the figure begins anew; a supervisor's skin is its CurSkinId.
  static void ChangeSkin(engine::Figure& figure, int32_t skinID);

 private:
  std::shared_ptr<Timer> typhonTimer;
};
