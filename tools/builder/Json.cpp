#include "tools/builder/Json.h"

#include <set>
#include <vector>

#include "engine/base/Files.h"

namespace builder {

Json ReadJson(const std::filesystem::path& file) {
  const auto text = engine::ReadFile(file);
  if (!text) throw ContentError(file.string() + ": cannot be read");
  return ParseJson(file.string(), *text);
}

Json ParseJson(const std::string& file, const std::string& text) {
  std::vector<std::set<std::string>> members;
  const auto refuseTwins = [&](int, Json::parse_event_t event, Json& parsed) {
    if (event == Json::parse_event_t::object_start) members.emplace_back();
    if (event == Json::parse_event_t::object_end) members.pop_back();
    if (event == Json::parse_event_t::key && !members.back().insert(parsed.get<std::string>()).second) {
      throw ContentError(file + ": an object has two members " + parsed.dump());
    }
    return true;
  };
  try {
    return Json::parse(text, refuseTwins, true, true);
  } catch (const Json::exception& error) {
    const std::string what = error.what();
    throw ContentError(file + ": " + what.substr(what.find("] ") + 2));
  }
}

}  // namespace builder
