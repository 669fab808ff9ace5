#pragma once

#include <string>

namespace engine {

// Small values that belong to the device and outlive the run. A change is written to their file at once.
class Settings {
 public:
  static bool Has(const std::string& key);
  static int GetInt(const std::string& key, int otherwise = 0);
  static void SetInt(const std::string& key, int value);
  static std::string GetString(const std::string& key, const std::string& otherwise = {});
  static void SetString(const std::string& key, const std::string& value);
  static void Delete(const std::string& key);
};

}  // namespace engine
