#pragma once

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "engine/draw/Graphic.h"

// The layers that all forms lie in, from the city at the back to the effects in front.
class UIRoot : public MonoSingleton<UIRoot> {
 public:
  engine::Ref<engine::Node> OpenMask;  // takes all touches while a form enters
  engine::Ref<engine::Node> normalRoot;
  engine::Ref<engine::Canvas> normalCanvas;
  engine::Ref<engine::Node> fixedRoot;
  engine::Ref<engine::Canvas> fixedCanvas;
  engine::Ref<engine::Node> popupRoot;
  engine::Ref<engine::Node> menuRoot;
  engine::Ref<engine::Node> pageRoot;
  engine::Ref<engine::Canvas> pageCanvas;
  engine::Ref<engine::Node> tutorialRoot;
  engine::Ref<engine::Node> netWorkRoot;
  engine::Ref<engine::Node> effectRoot;
  engine::Ref<engine::Canvas> canvas;
  engine::Ref<engine::Node> popMask;  // lies right below the pop-up in front

  // A canvas that is off draws nothing and takes no touches; its forms stay open.
  void EnableNormalAndFixedCanvas(bool enable);
  void EnablePageCanvas(bool enable);

  void Awake() override;
  void Start() override;
};
