#include "protocol/Frames.h"

#include <stdexcept>

#include "protocol/ProtoBufConfigUtil.h"

namespace Frames {

namespace {

void Put16(std::string& bytes, std::size_t value) {
  bytes += static_cast<char>(value & 0xFF);
  bytes += static_cast<char>(value >> 8);
}

std::uint16_t Get16(std::string_view bytes) {
  return static_cast<std::uint16_t>(static_cast<std::uint8_t>(bytes[0]) | static_cast<std::uint8_t>(bytes[1]) << 8);
}

}  // namespace

std::string Make(const google::protobuf::Message& message) {
  const auto id = ProtoBufConfigUtil::GetTypeByProtoBuf(message);
  if (!id) throw std::invalid_argument("no message id: " + message.GetTypeName());
  const std::size_t length = message.ByteSizeLong();
  if (length > LongestPayload) throw std::length_error("包体长度大于最大值");
  std::string frame;
  frame.reserve(length + 4);
  Put16(frame, length + 2);
  Put16(frame, *id);
  message.AppendToString(&frame);
  return frame;
}

std::size_t Take(std::string_view bytes, const std::function<void(std::uint16_t, std::string_view)>& take) {
  std::size_t taken = 0;
  while (bytes.size() - taken >= 2) {
    const std::string_view rest = bytes.substr(taken);
    const std::size_t length = Get16(rest);
    if (length < 2) throw std::runtime_error("a frame without a message id");
    if (rest.size() < length + 2) break;
    take(Get16(rest.substr(2)), rest.substr(4, length - 2));
    taken += length + 2;
  }
  return taken;
}

}  // namespace Frames
