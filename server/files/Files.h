#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace server {

// The whole file; empty when there is none.
std::string ReadFile(const std::filesystem::path& file);

// A reader finds the old or the new text and nothing between. Only the owner can read it.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);

}  // namespace server
