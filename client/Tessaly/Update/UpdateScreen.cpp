#include "client/Tessaly/Update/UpdateScreen.h"

#include <algorithm>

#include "engine/app/App.h"
#include "engine/scene/Type.h"

using quor::BackgroundAdapter;
using quor::UpdateScreen;
COMPONENT(UpdateScreen, engine::Component, FIELD(appVersion), FIELD(buildVersion), FIELD(progressBar),
          FIELD(progressText))
COMPONENT(BackgroundAdapter, engine::Component)

namespace quor {

void UpdateScreen::Awake() {
  appVersion->SetText("version:" + engine::App::Options().version);
  if (auto* manager = engine::Scene::FindFirst<UpdateManager>()) manager->Listener = this;
}

void UpdateScreen::OnMessage(const std::string& msg) { progressText->SetText(msg); }

void UpdateScreen::OnProgress(float progress) { progressBar->SetValue(progress); }

void UpdateScreen::OnVersion(const std::string& ver) { buildVersion->SetText("res:" + ver); }

void BackgroundAdapter::UpdateScale() {
  const engine::Vector2 screen = engine::App::ScreenSize();
  node->SetScale(std::max(screen.x / node->Size().x, screen.y / node->Size().y));
}

}  // namespace quor
