#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

// What a web request is answered with; `T` adds the answer's own members.
template <class T>
struct NetData {
  int32_t code = 0;
  std::string msg;

  // Members that are missing or of another type keep their first value, and so does all in a text that is no JSON.
  static T Read(std::string_view text) {
    const auto json = nlohmann::json::parse(text, nullptr, false);
    T answer;
    if (!json.is_object()) return answer;
    if (const auto code = json.find("code"); code != json.end() && code->is_number_integer()) answer.code = *code;
    if (const auto msg = json.find("msg"); msg != json.end() && msg->is_string()) answer.msg = *msg;
    return answer;
  }
};

struct IosNotificationRespond : NetData<IosNotificationRespond> {};
