/*
 * Notes the app's identifier and the device's id at the start, and logs when the push server
 * answers with code 1.
 */
#include "client/Scripts/IOSPushNotification/IosPushNotification.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/DataStructure/NetData.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "engine/app/App.h"
#include "engine/scene/Type.h"

COMPONENT(IosPushNotification, engine::Component)

void IosPushNotification::Start() {
  AddUpdateEventListener();
  identifier = engine::App::Options().identifier;
  deviceId = GetDeviceInfo::UUID();
}

void IosPushNotification::IosNotificationCallBack(std::string_view webRequestData) const {
  if (webRequestData.empty()) return;
  if (IosNotificationRespond::Read(webRequestData).code == 1) MyLog::Log("IOS 用户推送服务器deviceToken 成功！！！");
}

// Gives two lowercase digits a byte, high half first: 0xA5 becomes "a5". The bytes are taken as
// unsigned, because a negative char would index in front of the digits.
std::string IosPushNotification::ByteArrayToHexString(std::string_view data) {
  std::string text;
  for (const unsigned char byte : data) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}
