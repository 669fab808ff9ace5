/*
 * Collects "Key=text" lines from several files into one map and writes them out as a single text.
 * Add checks each line and throws ContentError at the first bad one; the lines before it stay in
 * the map.
 */
#include "tools/builder/Texts.h"

#include <sstream>

#include "engine/base/Math.h"
#include "tables/FloatTools.h"
#include "tools/builder/Json.h"

namespace builder {
namespace {

std::string WithLineBreaks(std::string text) {
  for (size_t at = text.find("\\n"); at != std::string::npos; at = text.find("\\n", at)) text.replace(at, 2, "\n");
  return text;
}

}  // namespace

void TextBook::Add(const std::string& file, const std::string& lines) {
  std::istringstream stream(lines);
  int number = 0;
  for (std::string line; std::getline(stream, line);) {
    // Counted before blank lines and "#" lines are skipped, so the number matches the file.
    const std::string place = file + ", line " + std::to_string(++number);
    const std::string entry(FloatTools::Trim(line));
    if (entry.empty() || entry[0] == '#') continue;
    // The first "=" separates, so a text may contain more of them.
    const size_t separator = entry.find('=');
    if (separator == std::string::npos) throw ContentError(place + ": there is no \"=\" behind the key");
    // Joined ends each entry with "|", as a text may itself span lines.
    if (entry.find('|') != std::string::npos) throw ContentError(place + ": a text can't have a \"|\"");
    const std::string key(FloatTools::Trim(entry.substr(0, separator)));
    const std::string value(FloatTools::Trim(entry.substr(separator + 1)));
    // A color with "{0}" is still incomplete, so it can't be parsed yet.
    const bool isFormat = value.find("{0}") != std::string::npos;
    if (engine::Color color; key.ends_with("Color") && !isFormat && !engine::ParseColor(value, color)) {
      throw ContentError(place + ": \"" + value + "\" is no color");
    }
    // emplace keeps an existing entry, whose place the message then names.
    const auto [text, isNew] = texts.emplace(key, Text{place, WithLineBreaks(value)});
    if (!isNew) throw ContentError(place + ": \"" + key + "\" has a text already, in " + text->second.place);
  }
}

std::string TextBook::Joined() const {
  std::string joined;
  for (const auto& [key, text] : texts) joined += key + "=" + text.value + "|\n";
  return joined;
}

}  // namespace builder
