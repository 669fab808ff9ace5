#pragma once

#include <any>
#include <functional>
#include <string>

// Opens a feature by the name of its form, from a button of the city. One that this game lacks gives a short notice
// instead, and false.
bool OpenFeature(const std::string& form, std::any data = {});
bool HasFeature(const std::string& form);

// A feature that does more than to show its form, like asking the server first, says so:
//
//   static const FeatureOpener opener("UITask_Rune", [](const std::any&) { NetWorkRequest::GetDailyTask(); });
class FeatureOpener {
 public:
  FeatureOpener(const std::string& form, std::function<void(const std::any& data)> open);
};
