#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

namespace StringifyHelper {

inline std::string Serializable(const google::protobuf::Message& message) { return message.SerializeAsString(); }

// Null when the payload isn't a whole message of this type.
template <class T>
std::unique_ptr<T> DesSerializable(std::string_view payload) {
  auto message = std::make_unique<T>();
  if (!message->ParseFromArray(payload.data(), static_cast<int>(payload.size()))) return nullptr;
  return message;
}

}  // namespace StringifyHelper
