#pragma once

#include <google/protobuf/message.h>

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "protocol/ProtoBufType.h"

// Binds messages to their ids, in both directions, for the client and the server alike.
namespace ProtoBufConfigUtil {

inline constexpr char protoVersion[] = "103";

// Null when no message has this id or the payload can't be read; `whyNot` then gets a text for the log.
std::unique_ptr<google::protobuf::Message> GetProtoBufByType(std::uint16_t id, std::string_view payload,
                                                             std::string* whyNot = nullptr);

// Nothing for a message that only travels inside others. The id of a type is that of its default_instance().
std::optional<std::uint16_t> GetTypeByProtoBuf(const google::protobuf::Message& message);

}  // namespace ProtoBufConfigUtil
