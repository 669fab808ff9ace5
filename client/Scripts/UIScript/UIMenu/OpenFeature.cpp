#include "client/Scripts/UIScript/UIMenu/OpenFeature.h"

#include <map>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"

using Openers = std::map<std::string, std::function<void(const std::any&)>>;

static Openers& AllOpeners() {
  static auto& openers = *new Openers;
  return openers;
}

FeatureOpener::FeatureOpener(const std::string& form, std::function<void(const std::any&)> open) {
  AllOpeners()[form] = std::move(open);
}

bool HasFeature(const std::string& form) { return UIManager::Instance().HasForm(form); }

bool OpenFeature(const std::string& form, std::any data) {
  if (!HasFeature(form)) {
    Message::PushKey("FeatureMissing");
    return false;
  }
  const auto opener = AllOpeners().find(form);
  if (opener != AllOpeners().end()) {
    opener->second(data);
  } else {
    UIManager::Instance().ShowUIForms(form, std::move(data));
  }
  return true;
}
