#pragma once

#include <cstdint>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "tables/Record.h"

// How values stand in save files. Numbers that don't fit their place are refused rather than bent; types that are not
// named here go through nlohmann's own to_json and from_json.
namespace SaveJson {

using Json = nlohmann::ordered_json;

struct WrongShape : std::runtime_error {
  using std::runtime_error::runtime_error;
};

template <class T>
concept Record = requires {
  T::MemberNames;
};
template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) {
  EnumeratorsOf(value);
};

std::vector<std::string> MemberNames(std::string_view declaration);
int64_t ReadInteger(const Json& json, int64_t least, int64_t most);
int32_t ReadEnumerator(std::string_view declaration, const std::string& name);

template <class T>
Json Write(const T& value);
template <class T>
void Read(const Json& json, T& value);

template <class Key>
std::string WriteKey(const Key& key) {
  if constexpr (NamedEnum<Key>) {
    return QuenmarkConfig::NameOf(key);
  } else if constexpr (std::is_integral_v<Key>) {
    return std::to_string(key);
  } else {
    return key;
  }
}

template <class Key>
Key ReadKey(const std::string& text) {
  if constexpr (NamedEnum<Key>) {
    return static_cast<Key>(ReadEnumerator(EnumeratorsOf(Key()), text));
  } else if constexpr (std::is_integral_v<Key>) {
    Key key = 0;
    Read(Json::parse(text), key);
    return key;
  } else {
    return text;
  }
}

template <class T>
struct IsMap : std::false_type {};
template <class Key, class Value>
struct IsMap<std::map<Key, Value>> : std::true_type {};
template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {};

template <class T>
Json Write(const T& value) {
  if constexpr (Record<T>) {
    Json object = Json::object();
    const auto names = MemberNames(T::MemberNames);
    const_cast<T&>(value).EachMember([&](const auto&... members) {
      size_t index = 0;
      ((object[names[index++]] = Write(members)), ...);
    });
    return object;
  } else if constexpr (IsMap<T>::value) {
    Json object = Json::object();
    for (const auto& [key, element] : value) object[WriteKey(key)] = Write(element);
    return object;
  } else if constexpr (IsList<T>::value) {
    Json array = Json::array();
    for (const auto& element : value) array.push_back(Write(element));
    return array;
  } else {
    return value;
  }
}

template <class T>
void Read(const Json& json, T& value) {
  if constexpr (Record<T>) {
    if (!json.is_object()) throw WrongShape("an object is expected");
    const auto names = MemberNames(T::MemberNames);
    value.EachMember([&](auto&... members) {
      size_t index = 0;
      const auto read = [&](auto& member) {
        const std::string& name = names[index++];
        const auto found = json.find(name);
        if (found == json.end()) return;
        try {
          Read(*found, member);
        } catch (const std::exception& error) {
          throw WrongShape(name + ": " + error.what());
        }
      };
      (read(members), ...);
    });
  } else if constexpr (IsMap<T>::value) {
    value.clear();
    if (json.is_null()) return;
    if (!json.is_object()) throw WrongShape("an object is expected");
    for (const auto& [key, element] : json.items()) Read(element, value[ReadKey<typename T::key_type>(key)]);
  } else if constexpr (IsList<T>::value) {
    value.clear();
    if (json.is_null()) return;
    if (!json.is_array()) throw WrongShape("a list is expected");
    for (const auto& element : json) Read(element, value.emplace_back());
  } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
    static_assert(sizeof(T) < sizeof(int64_t) || std::is_signed_v<T>);
    value = static_cast<T>(ReadInteger(json, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
  } else if constexpr (std::is_same_v<T, std::string>) {
    value = json.is_null() ? "" : json.template get<std::string>();
  } else {
    if (std::is_floating_point_v<T> && !json.is_number()) throw WrongShape("a number is expected");
    value = json.template get<T>();
  }
}

}  // namespace SaveJson
