#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

class Supervisor;

// A form that shows one supervisor's name and figure. The figure follows when the supervisor changes its skin.
class UISupervisorBase : public UIBase {
 public:
  engine::Ref<engine::Label> spvsrName;
  engine::Ref<engine::Image> silhouette;  // optional; shown while the supervisor isn't owned
  engine::Ref<engine::Node> spineRoot;

  void Awake() override;

 protected:
  void ShowSupervisor(Supervisor& shown);
  Supervisor* supervisor = nullptr;

 private:
  void OnSpvsrSkinChanged(int32_t spvsrID);
};
