#pragma once

#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class MyButton;
class Timer;
namespace engine {
class Label;
}

// The hidden figure in the city. A tap asks the server to count a find; until the next figure stands, it takes no
// other.
class HideTaskItem : public engine::Component {
 public:
  engine::Ref<engine::Node> spineParentTrans;
  engine::Ref<MyButton> btnClicked;
  engine::Ref<engine::Label> txtProgress;

  void Awake() override;

  // Moves to a hiding place, and shows this figure instead of the one that it has.
  void Init(engine::Vector2 itemPos, engine::Node* spineTrans);
  // The server has counted the find: shows the count for a moment, then broadcasts FindHideTaskItem.
  void FindHideTaskCallBack();
  // Takes taps again; a find that is being shown is dropped.
  void Release();

 private:
  void ClikedBtnEvent();

  std::shared_ptr<Timer> progressTimer;
};
