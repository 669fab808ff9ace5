#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "client/Scripts/Manager/GameMgr.h"
#include "engine/scene/Component.h"

// What the registration for push notices tells the push server.
struct IosDeviceToken {
  std::string device_token;
  bool isDevelop = false;
};

// Push notices of one mobile system; everywhere else there are none, and nothing is sent.
class IosPushNotification : public engine::Component, public IOnUpdate {
 public:
  std::string identifier;
  std::string deviceId;
  IosDeviceToken iosToken;

  void Start() override;
  void MyUpdate() override {}

  void PushToken() {}
  void IosNotificationCallBack(std::string_view webRequestData) const;  // the push server's answer
  static std::string ByteArrayToHexString(std::string_view data);
};
