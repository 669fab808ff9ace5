#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole file; nothing when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Writes beside the file first and renames then, so that a reader finds the old or the new text and nothing
// between. Makes missing folders. Throws std::filesystem::filesystem_error when it fails.
void WriteFile(const std::filesystem::path& file, std::string_view bytes, bool ownerOnly = false);

}  // namespace engine
