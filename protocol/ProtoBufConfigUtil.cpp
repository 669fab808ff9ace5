#include "protocol/ProtoBufConfigUtil.h"

#include <unordered_map>

#include "protocol/messages.h"

namespace ProtoBufConfigUtil {

// Null for an unknown id.
static google::protobuf::Message* NewMessage(std::uint16_t id) {
  switch (id) {
#define MESSAGE(number, name, type) \
  case number:                      \
    return new protoDef::type;
#include "protocol/MessageIds.inc"
#undef MESSAGE
    default: return nullptr;
  }
}

std::unique_ptr<google::protobuf::Message> GetProtoBufByType(std::uint16_t id, std::string_view payload,
                                                             std::string* whyNot) {
  std::unique_ptr<google::protobuf::Message> message(NewMessage(id));
  if (message && message->ParseFromArray(payload.data(), static_cast<int>(payload.size()))) return message;
  if (whyNot) {
    *whyNot = "message " + std::to_string(id) + " of " + std::to_string(payload.size()) + " bytes " +
              (message ? "can't be read" : "is unknown");
  }
  return nullptr;
}

std::optional<std::uint16_t> GetTypeByProtoBuf(const google::protobuf::Message& message) {
  static const std::unordered_map<std::string_view, std::uint16_t> ids = {
#define MESSAGE(number, name, type) {#type, number},
#include "protocol/MessageIds.inc"
#undef MESSAGE
  };
  auto found = ids.find(message.GetDescriptor()->name());
  if (found == ids.end()) return std::nullopt;
  return found->second;
}

}  // namespace ProtoBufConfigUtil
