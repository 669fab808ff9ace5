#pragma once

#include <algorithm>
#include <string>

#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"
#include "engine/draw/Label.h"
#include "engine/scene/Scene.h"

inline bool IsAnyToastShown() { return engine::Scene::Root().GetInChildren<RemindMessage>(); }

inline bool IsToastShown(const std::string& text) {
  return std::ranges::any_of(engine::Scene::Root().GetAllInChildren<RemindMessage>(),
                             [&](const RemindMessage* toast) { return toast->content->Text() == text; });
}
