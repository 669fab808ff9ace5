#pragma once

#include <string>
#include <string_view>

#include "client/FrameWork/FrameTools/FormatText.h"

// Every text that the player reads, by its key.
//
//   label->SetText(Localization::Get("FriendCount", friends, limit));
class Localization {
 public:
  // From the game's text file, once the assets can be loaded.
  static void Init();
  // "key=value" entries with "|" between them. The first of two equal keys stays.
  static void Load(std::string_view text);

  // An unknown key is an error line and gives an empty text.
  static const std::string& Get(const std::string& key);
  // With the arguments in place of {0}, {1} …
  template <class First, class... Others>
  static std::string Get(const std::string& key, const First& first, const Others&... others) {
    return FormatText(Get(key), first, others...);
  }
};
