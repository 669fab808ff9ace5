#pragma once

#include <memory>

#include "client/FrameWork/Timer/Timer.h"
#include "engine/motion/Figure.h"
#include "tables/Values.h"

// Lets a portrait throw a kiss now and then.
class ChangeSpineAni : public engine::Component {
 public:
  engine::Ref<engine::Figure> skeletonGraphic;
  QuenmarkConfig::RangeIntValue intervalTime{3, 8};  // seconds between kisses, the second one never reached

  void StartIdle();  // also after the portrait has got another figure
  void OnDisable() override;

 private:
  void RandomPlayKiss();
  void ShowKiss();
  void ShowIdle();
  float KissDuration() const;

  std::shared_ptr<Timer> timer;  // of the wait or of the kiss
};
