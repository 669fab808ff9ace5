#pragma once

#include <cstdint>
#include <memory>

#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Pointer.h"

class Timer;
struct PetInfo;
namespace QuenmarkConfig {
struct TrainingDefine;
}

// A pet on the meadow. It walks, rests and talks; unless it trains or is at the top level, it can be dragged onto a
// ground. Its node stands where its feet are.
class BuildPetCtrl : public engine::Component, public engine::PointerDrag {
 public:
  std::shared_ptr<PetInfo> BuildingInfo;                      // shared with the model
  const QuenmarkConfig::TrainingDefine* CurDefine = nullptr;  // the row of its next level
  engine::Ref<engine::Node> SpineParent;                      // mirrored for a walk to the left
  engine::Ref<engine::Figure> spineAnimation;
  engine::Ref<engine::Node> LevelBox;  // with a label, and a clip for a new level
  engine::Ref<engine::Node> TalkBg;
  engine::Ref<engine::Label> TalkMsg;
  bool isTraining = false;
  bool isMaxLevel = false;

  void SetData(std::shared_ptr<PetInfo> buildingInfo);
  void SetTalk(int32_t dailyTime);  // says a line for so many seconds
  void StartTrain();
  void EndTrain();
  bool IsDragged() const;

  void OnDisable() override;
  bool TakesDrag(const engine::PointerEvent&) const override { return !isTraining && !isMaxLevel; }
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  void UpdateDefine();
  void RandomMove();
  void EndMove();
  void StandStill();
  void EndTalk();
  engine::Vector2 PointOf(const engine::PointerEvent& event) const;  // in the space of its parent

  engine::Vector2 startPos;  // of the drag
  std::shared_ptr<Timer> talkTimer;
  bool isTalking = false;
  engine::Tween _tweener;  // the walk, or the rest before the next one
};
