#pragma once

#include <cstdint>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

class MyButton;

// Says a line each time it is touched.
class Shark : public engine::Component {
 public:
  engine::Ref<engine::Image> bubbleImg;
  engine::Ref<MyButton> clickSharkBtn;  // lies beside it and follows it
  engine::Ref<engine::Label> bubbleTxt;

  void Start() override;
  void Update() override;

 private:
  void ShowTalkBubble();
  void SetTalking(bool isTalking);
  int32_t index = 0;  // of the last line
};
