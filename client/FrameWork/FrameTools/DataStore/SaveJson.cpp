#include "client/FrameWork/FrameTools/DataStore/SaveJson.h"

#include "client/FrameWork/FrameTools/FormatText.h"
#include "tables/FloatTools.h"

namespace SaveJson {

std::vector<std::string> MemberNames(std::string_view declaration) {
  std::vector<std::string> names;
  while (!declaration.empty()) {
    const size_t end = declaration.find(',');
    names.emplace_back(FloatTools::Trim(declaration.substr(0, end)));
    declaration.remove_prefix(end == std::string_view::npos ? declaration.size() : end + 1);
  }
  return names;
}

int64_t ReadInteger(const Json& json, int64_t least, int64_t most) {
  if (!json.is_number_integer()) throw WrongShape("a whole number is expected, not " + json.dump());
  const bool tooLarge = json.is_number_unsigned() && json.get<uint64_t>() > static_cast<uint64_t>(INT64_MAX);
  const int64_t value = tooLarge ? INT64_MAX : json.get<int64_t>();
  if (tooLarge || value < least || value > most) throw WrongShape(json.dump() + " is out of range");
  return value;
}

int32_t ReadEnumerator(std::string_view declaration, const std::string& name) {
  for (const auto& enumerator : QuenmarkConfig::ParseEnumerators(declaration)) {
    if (enumerator.name == name) return enumerator.value;
  }
  throw WrongShape("unknown name " + name);
}

}  // namespace SaveJson
