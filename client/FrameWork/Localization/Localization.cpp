/*
 * Reads a text asset into one table shared by the whole process and looks texts up in it by key.
 * Init hands the asset's bytes to Load, which splits them at "|", trims each piece and cuts it at
 * its first "=". Load copies what it keeps and only adds to the table, so Get finds nothing until
 * a load has run.
 */
#include "client/FrameWork/Localization/Localization.h"

#include <unordered_map>
#include <vector>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "tables/FloatTools.h"

namespace {

std::unordered_map<std::string, std::string>& Content() {
  static auto* const content = new std::unordered_map<std::string, std::string>;
  return *content;
}

// Empty pieces are left out: "a||b" gives a and b. The views point into `text`, which must outlive
// them.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  while (!text.empty()) {
    const size_t end = text.find(separator);
    if (end != 0) pieces.push_back(text.substr(0, end));
    text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
  }
  return pieces;
}

}  // namespace

void Localization::Init() {
  MyLog::LogColor("加载多语言文本", DebugColorType::Yellow);
  if (const quor::Loaded<engine::TextAsset> file{ConstDefine::Chinese_Txt}) Load(file->bytes);
}

void Localization::Load(std::string_view text) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  const auto pieces = Split(text, '|');
  MyLog::Log("Chinese Count:{0}", pieces.size());
  for (const std::string_view piece : pieces) {
    const std::string_view entry = FloatTools::Trim(piece);
    if (entry.empty()) continue;
    const size_t separator = entry.find('=');
    if (separator == std::string_view::npos) {
      MyLog::LogWarning("a text without a key: {0}", entry);
      continue;
    }
    // Only the first "=" separates, so "a=b=c" stores "b=c" under the key a.
    const std::string key(entry.substr(0, separator));
    if (!Content().emplace(key, entry.substr(separator + 1)).second) {
      MyLog::LogWarning("字典中存在重复的Key 检查ChineseTxt key:" + key);
    }
  }
}

const std::string& Localization::Get(const std::string& key) {
  // Static, because the caller gets a reference that must outlast this call.
  static const std::string nothing;
  const auto found = Content().find(key);
  if (found != Content().end()) return found->second;
  MyLog::LogError("本地化文本中 没有找到key 对应的value  key:{0} content 长度{1}", key, Content().size());
  return nothing;
}
