#pragma once

#include <string>

#include "client/FrameWork/Localization/Localization.h"

// Short notices over the game, which fade by themselves.
class Message {
 public:
  static void Push(const std::string& msg);
  // The text of this key, with the arguments in place of {0}, {1} …
  template <class... Arguments>
  static void PushKey(const std::string& key, const Arguments&... arguments) {
    Push(Localization::Get(key, arguments...));
  }
};
