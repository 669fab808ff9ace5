#pragma once

#include <cstdint>
#include <string>

class GetDeviceInfo {
 public:
  // Who the player is, for the server; nothing else proves it, so it stands in no log. Made at the first start and kept
  // on the device.
  static const std::string& UUID();

  static std::string Model();
  static std::string OperatingSystem();  // its name and version
  static uint32_t Megabytes();           // of memory
};
