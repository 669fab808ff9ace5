#pragma once

#include <google/protobuf/message.h>

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

// How messages travel, both ways, one right after the other: the number of bytes that follow (16 bits, the low byte
// first), the message's id (likewise), the payload.
namespace Frames {

inline constexpr std::size_t LongestPayload = 65500;

// Throws std::invalid_argument for a message without an id, std::length_error for one that is too long.
std::string Make(const google::protobuf::Message& message);

// Hands over each whole frame and returns how many bytes they took; the rest waits for more. Throws
// std::runtime_error when the bytes can't be frames.
std::size_t Take(std::string_view bytes, const std::function<void(std::uint16_t id, std::string_view payload)>& take);

}  // namespace Frames
