#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

namespace builder {

using Json = nlohmann::ordered_json;

// What is wrong in the content: begins with the file, then says where in it.
struct ContentError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Comments are allowed; two members of one name are an error.
Json ReadJson(const std::filesystem::path& file);
Json ParseJson(const std::string& file, const std::string& text);

}  // namespace builder
