#pragma once

#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Slider.h"

namespace quor {

// Shows how far the update has come.
class UpdateScreen : public engine::Component, public IUpdateManager {
 public:
  engine::Ref<engine::Label> appVersion;
  engine::Ref<engine::Label> buildVersion;
  engine::Ref<engine::Slider> progressBar;
  engine::Ref<engine::Label> progressText;

  void Awake() override;  // before the manager's Start tells the first news
  void OnMessage(const std::string& msg) override;
  void OnProgress(float progress) override;
  void OnVersion(const std::string& ver) override;
};

// Makes a background cover the whole screen, whatever its proportions.
class BackgroundAdapter : public engine::Component {
 public:
  void Start() override { UpdateScale(); }
  void Update() override { UpdateScale(); }

 private:
  void UpdateScale();
};

}  // namespace quor
