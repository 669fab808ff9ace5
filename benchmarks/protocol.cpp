/*
 * Measures what it costs to turn a frame back into a message when its type must first be looked
 * up, against parsing with the type known beforehand. Compare builds one frame and passes the same
 * bytes to Decode and Parse through the same timing loop, so their ratio shows the cost of the
 * lookup and whatever else decoding adds. A small item and a login with long lists show how that
 * depends on size.
 */
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <string>
#include <string_view>

#include "protocol/ProtoBufConfigUtil.h"
#include "protocol/StringifyHelper.h"
#include "protocol/player.pb.h"

namespace {

// Writes length, type and payload, the numbers low byte first on any machine. The length includes
// the two bytes of type: a payload of 5 bytes gives 7. It has 16 bits, so a payload may have at
// most 65533 bytes, and the message's type must be a known one.
std::string Frame(const google::protobuf::Message& message) {
  const std::string payload = StringifyHelper::Serializable(message);
  const std::uint16_t header[] = {static_cast<std::uint16_t>(payload.size() + 2),
                                  *ProtoBufConfigUtil::GetTypeByProtoBuf(message)};
  std::string frame;
  for (std::uint16_t number : header) {
    frame += static_cast<char>(number & 0xFF);
    frame += static_cast<char>(number >> 8);
  }
  return frame + payload;
}

std::uint16_t NumberAt(std::string_view frame, std::size_t place) {
  // Without the unsigned casts, bytes from 0x80 up could turn negative and spoil the sum. The
  // bytes 0x2C and 0x01 give 300.
  return static_cast<unsigned char>(frame[place]) | static_cast<unsigned char>(frame[place + 1]) << 8;
}

bool Decode(std::string_view frame) {
  return ProtoBufConfigUtil::GetProtoBufByType(NumberAt(frame, 2), frame.substr(4, NumberAt(frame, 0) - 2)) != nullptr;
}

// What decoding can't do without: a message that outlives the frame, and the library's own parser.
template <class T>
bool Parse(std::string_view frame) {
  auto message = std::make_unique<T>();
  return message->ParseFromArray(frame.data() + 4, static_cast<int>(frame.size()) - 4);
}

// The quickest of many rounds, since whatever else the machine does only ever adds time.
double Nanoseconds(bool (*read)(std::string_view), const std::string& frame, int runs) {
  double best = 1e18;
  for (int round = 0; round < 50; ++round) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < runs; ++i) {
      // A failed read ends the program, so that it can't pass for a quick one.
      if (!read(frame)) std::abort();
    }
    const std::chrono::duration<double, std::nano> spent = std::chrono::steady_clock::now() - start;
    best = std::min(best, spent.count() / runs);
  }
  return best;
}

template <class T>
void Compare(const char* name, const T& message, int runs) {
  const std::string frame = Frame(message);
  const double decode = Nanoseconds(Decode, frame, runs);
  const double parse = Nanoseconds(Parse<T>, frame, runs);
  std::printf("protocol.%s.decode %.1f ns\n", name, decode);
  std::printf("protocol.%s.parse %.1f ns\n", name, parse);
  std::printf("protocol.%s.ratio %.2f times\n", name, decode / parse);
}

}  // namespace

int main() {
  protoDef::resItem item;
  item.set_id(1002);
  item.set_number(30);
  Compare("item", item, 20000);

  protoDef::resLogin login;
  login.set_playerid(1001);
  login.set_name("测试");
  for (int i = 0; i < 60; ++i) {
    login.add_items()->set_id(3000 + i);
    login.add_buildings()->set_buildingid(1000 * i);
    login.add_supervisors()->add_skins(i);
  }
  Compare("login", login, 500);
}
