#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "engine/base/Object.h"

class UIGiftPacks;
namespace protoDef {
class resGetTimeGift;
}

// The timed gift: three minutes into a run, the pack of the morning, noon or evening is offered for diamonds.
class UIGiftController : public BaseController<UIGiftController> {
 public:
  engine::Ref<::UIGiftPacks> UIGiftPacks;
  uint32_t Index = 0;  // the open window, as the number of its row in General

  void Init();
  // Shows the gift button until the window ends, if its pack can still be had.
  void GetGiftData(const protoDef::resGetTimeGift& timeGift);
  void EndOffer();  // closes button and pack

 private:
  void StartTimer();
  void CorrectTimeLeft();

  double offerEnds = 0;  // Unix time
  std::shared_ptr<Timer> giftTimer;
};
