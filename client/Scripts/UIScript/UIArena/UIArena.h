#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/draw/Template.h"

// The stages of the arena. Whoever opens it also sends NetWorkRequest::ArenaMaxTimes, which brings the best streak.
class UIArena : public UIBase {
 public:
  // Its children are ArenaStage cards: the highest open stage, then the locked ones, then the rest.
  engine::Ref<engine::Node> ContentTrans;
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<engine::Label> ArenaTicket;
  engine::Ref<engine::Label> WinCount;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

 private:
  void SetArenaStageView();
  void UpdateArenaTicket();
  void UpdateMaxTimes(int32_t maxTimes);

  quor::Loaded<engine::Template> cardTemplate;
};
