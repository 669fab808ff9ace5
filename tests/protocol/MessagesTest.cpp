/*
 * Pins the wire format of the protocol's messages. Each row pairs a message, written in protobuf's
 * text format, with the exact bytes it must serialize to, in hex. One test walks through all rows,
 * compares the bytes and reads them back. A changed field number or type shows up here as
 * different bytes, which a peer built with the old definitions would misread.
 */
#include <gmock/gmock.h>
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>

#include <cstdio>
#include <memory>
#include <vector>

#include "protocol/achievement.pb.h"
#include "protocol/arena.pb.h"
#include "protocol/beautyContest.pb.h"
#include "protocol/building.pb.h"
#include "protocol/dailyTask.pb.h"
#include "protocol/eCommerce.pb.h"
#include "protocol/egg.pb.h"
#include "protocol/explore.pb.h"
#include "protocol/flashAd.pb.h"
#include "protocol/friend.pb.h"
#include "protocol/guide.pb.h"
#include "protocol/hideTask.pb.h"
#include "protocol/island.pb.h"
#include "protocol/luckyDraw.pb.h"
#include "protocol/mainTask.pb.h"
#include "protocol/player.pb.h"
#include "protocol/policy.pb.h"
#include "protocol/public.pb.h"
#include "protocol/pve.pb.h"
#include "protocol/pvp.pb.h"
#include "protocol/rune.pb.h"
#include "protocol/secretShop.pb.h"
#include "protocol/signIn.pb.h"
#include "protocol/store.pb.h"
#include "protocol/supervisor.pb.h"
#include "protocol/timeGift.pb.h"
#include "protocol/training.pb.h"

namespace {

using google::protobuf::Message;

// Owns its message through the base class, so rows of different types fit in one vector. The bytes
// point to string literals, which outlive every row.
struct Golden {
  std::unique_ptr<Message> message;
  const char* bytes;
};

// Builds a message of type T from its text form. A misspelt field fails the test but still yields
// a row, because a gtest ASSERT can't be used in a function that returns a value.
template <class T>
Golden Row(const char* fields, const char* bytes) {
  auto message = std::make_unique<T>();
  EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(fields, message.get())) << fields;
  return {std::move(message), bytes};
}

std::string Hex(const std::string& bytes) {
  std::string hex;
  // The unsigned type matters: a signed char from 80 upwards would be widened to a negative int
  // and printed as eight digits.
  for (unsigned char byte : bytes) {
    // Two digits, a space and the closing zero.
    char digits[4];
    std::snprintf(digits, sizeof digits, "%02X ", byte);
    hex += digits;
  }
  // Drops the last space; pop_back on an empty string would be undefined.
  if (!hex.empty()) hex.pop_back();
  return hex;
}

std::vector<Golden> GoldenMessages() {
  std::vector<Golden> rows;
  // Rows hold a unique_ptr and can only be moved, so they can't come from an initializer list,
  // which copies.
  auto add = [&rows](Golden row) { rows.push_back(std::move(row)); };
  // A key byte is the field number times 8 plus the wire type: 08, 10 and 18 are fields 1 to 3 as
  // varints. Varints carry seven bits a byte, lowest first: E8 07 is 104 + 7 * 128 = 1000.
  add(Row<protoDef::heartBeat>("coin: 1000 rate: 25 GDP: 300", "08 E8 07 10 19 18 AC 02"));
  add(Row<protoDef::error>("code: mainTaskCompleted msg: 'abc' reqMsgID: 37380",
                           "08 81 16 12 03 61 62 63 18 84 A4 02"));
  // A negative enum value is extended to 64 bits and so takes ten bytes.
  add(Row<protoDef::error>("code: -1", "08 FF FF FF FF FF FF FF FF FF 01"));
  // 0D is the length of the nested message: ten bytes for the string field and three for ram.
  add(Row<protoDef::login>("deviceInfo { osType: 'Handheld' ram: 4096 }",
                           "12 0D 0A 08 48 61 6E 64 68 65 6C 64 20 80 20"));
  // Repeated numbers are packed: one key, the length 0C, then six values of two bytes each.
  add(Row<protoDef::items>("ID: [3001, 3002, 3003, 3004, 3005, 3006]", "0A 0C B9 17 BA 17 BB 17 BC 17 BD 17 BE 17"));
  add(Row<protoDef::resItems>("items { ID: 1002 number: 30 } items { ID: 7001 number: 3 }",
                              "0A 05 08 EA 07 10 1E 0A 05 08 D9 36 10 03"));
  add(Row<protoDef::resReceiveOfflineIncome>("number: 150", "10 96 01"));
  // Lengths count bytes, not characters: two characters of three UTF-8 bytes make 06.
  add(Row<protoDef::resGetNickName>("nickname: '测试'", "0A 06 E6 B5 8B E8 AF 95"));
  // A nested message that is set but empty is still written, as key 4A and length 00.
  add(Row<protoDef::resLogin>("playerID: 1 hideTask {} mainTaskID: 7 name: 'a'", "08 01 4A 00 50 07 5A 01 61"));
  // The second building has no level, and a field left at its default takes no bytes.
  add(Row<protoDef::resGetBuildings>("building { buildingID: 1000 level: 2 } building { buildingID: 2000 }",
                                     "0A 05 08 E8 07 10 02 0A 03 08 D0 0F"));
  // 2 to the power of 32 does not fit in 32 bits, so this row fails if GDP is ever narrowed.
  add(Row<protoDef::resUpdateBuilding>("toUpgrade: true GDP: 4294967296", "30 01 40 80 80 80 80 10"));
  add(Row<protoDef::supervisor>("ID: 3 skinID: 2 skins: [1, 300] adTimes: 1", "08 03 18 02 22 03 01 AC 02 30 01"));
  add(Row<protoDef::resLuckyDraw>("ticketNum: 5 reward { ID: 1002 number: 50 } index: 3",
                                  "08 05 12 05 08 EA 07 10 32 18 03"));
  add(Row<protoDef::resLuckyDrawAD>("ticketNum: 5 times: 2", "08 05 20 02"));
  add(Row<protoDef::resDailyTask>("tasks {} days: 3 reward: true", "0A 00 10 03 18 01"));
  add(Row<protoDef::resGetSignIn>("signed: true days: 3", "08 01 10 03"));
  add(Row<protoDef::resPvpInit>("info { integral: 5 } integralReward: [1, 300]", "0A 02 08 05 12 03 01 AC 02"));
  // As a plain varint -5 takes ten bytes. A change to sint32 would shorten it to one and break the
  // format.
  add(Row<protoDef::resPvpPK>("victory: true change: -5 info { integral: 120 rank: 3 count: 2 limit: 5 } power: 900",
                              "08 01 10 FB FF FF FF FF FF FF FF FF 01 1A 08 08 78 10 03 18 02 20 05 20 84 07"));
  add(Row<protoDef::pvpTarget>("id: 7 integral: 300 nickname: 'ab'", "08 07 10 AC 02 22 02 61 62"));
  add(Row<protoDef::setGuide>("scenceTalkID: 3 guideID: 105", "08 03 18 69"));
  add(Row<protoDef::resGetSelfInfo>(
      "count: 2 max: 5 selfBuilding { floor: 3 nextNow: 1 nextMax: 4 } selfBuildFlag: true",
      "08 02 10 05 1A 06 08 03 10 01 18 04 20 01"));
  // The first line of bytes ends in a space because the literals are joined and must match Hex,
  // which puts one between any two bytes.
  add(Row<protoDef::resGetFriendInfo>(
      "friends { friendID: 5 building { floor: 3 nextNow: 1 nextMax: 4 } buildingFlag: true }"
      "friends { friendID: 1001 nickName: 'abc' avatar: 2 building { floor: 2 nextMax: 3 } buildingCount: 7 }",
      "0A 0C 08 05 22 06 08 03 10 01 18 04 30 01 "
      "0A 12 08 E9 07 12 03 61 62 63 18 02 22 04 08 02 18 03 28 07"));
  add(Row<protoDef::resGetIslandInfo>("islandBuildings { buildingID: 5 } islandBuildings { buildingLevel: 3 }",
                                      "1A 02 08 05 1A 02 10 03"));
  add(Row<protoDef::resGetTimeGift>("remainingTime: 1800 index: 33", "08 88 0E 18 21"));
  add(Row<protoDef::completeMainTask>("taskID: 300", "08 AC 02"));
  add(Row<protoDef::resGetBeautyHide>("winTimes: 5 reward: true", "08 05 10 01"));
  add(Row<protoDef::policyBuy>("policyID: 12", "08 0C"));
  add(Row<protoDef::secretShopBuy>("secretShopItemID: 3 number: 10", "08 03 10 0A"));
  add(Row<protoDef::resGetHideTask>("taskID: 4 finish: true reward: true", "08 04 18 01 20 01"));
  // A repeated number with a single value is packed too: 12 01 05 is key, length and value.
  add(Row<protoDef::resGetExploreTeamMember>(
      "members { memberId: 5 explorer: 2 quality: 1 } members { memberId: 6 explorer: 1 }"
      "teams { teamID: 1 teamMembers: 5 remainder: 3600 } adRemaining: 2",
      "0A 06 08 05 10 02 18 01 0A 04 08 06 10 01 12 08 08 01 12 01 05 18 90 1C 18 02"));
  add(Row<protoDef::resGetEggInfo>("incubationDays: 3 incubationFlag: true", "08 03 10 01"));
  add(Row<protoDef::eCommerceBuy>("itemID: 300 number: 5 DiscountType: 3", "08 AC 02 10 05 18 03"));
  add(Row<protoDef::resGetECommerceGoods>("warehouse { itemID: 7 number: 5 price: 300 }",
                                          "1A 07 08 07 10 05 18 AC 02"));
  // Key 0D means field 1 with four fixed bytes: 0.5 as a float is 3F000000, lowest byte first.
  add(Row<protoDef::resECommerceBringGoodsStart>("risk: 0.5", "0D 00 00 00 3F"));
  add(Row<protoDef::resGetPveRewards>("received: [1, 2, 3]", "0A 03 01 02 03"));
  add(Row<protoDef::resGetRuneInfo>("info { order: 2 schedule: 10 }", "0A 04 08 02 10 0A"));
  add(Row<protoDef::resGetVipInfo>("isVip: true remaining: 30 today: true", "08 01 10 1E 20 01"));
  add(Row<protoDef::resGetTraining>(
      "trainingInfo { trainingID: 1 buildingID: 3 timeLeft: 600 } trainingInfo { trainingID: 2 buildingID: 5 }",
      "0A 07 08 01 10 03 18 D8 04 0A 04 08 02 10 05"));
  // Rows keep the order in which they were added, 301 before 300; repeated fields are not sorted.
  add(Row<protoDef::achievementBookInfo>(
      "buildingLevel: 2 detail { buildingID: 301 } detail { buildingID: 300 reward: true }",
      "08 02 12 03 08 AD 02 12 05 08 AC 02 10 01"));
  add(Row<protoDef::resArenaChallenge>("winTimes: 3 power: 300 win: true maxTimes: 5 coin: 500",
                                       "08 03 10 AC 02 18 01 20 05 28 F4 03"));
  add(Row<protoDef::flashADReward>("index: 5", "08 05"));
  return rows;
}

TEST(Messages, KeepTheirBytes) {
  for (const auto& [message, bytes] : GoldenMessages()) {
    // All rows share one test, so a failure needs the type name to tell which message it was.
    SCOPED_TRACE(message->GetTypeName());
    const std::string written = message->SerializeAsString();
    EXPECT_EQ(Hex(written), bytes);
    // New makes an empty message of the same type from the base pointer. Reading back what was
    // written shows that no field gets lost on the way.
    std::unique_ptr<Message> read(message->New());
    EXPECT_TRUE(read->ParseFromString(written));
    EXPECT_TRUE(google::protobuf::util::MessageDifferencer::Equals(*read, *message));
  }
}

}  // namespace
