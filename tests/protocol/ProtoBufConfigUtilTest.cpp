/*
 * Tests the link between message ids and message types, and the decoding of payloads. The lookup
 * is tried in both directions over the whole 16-bit range and held against the list in
 * MessageIds.inc. The decoding tests then check the reasons given for failures and a name that is
 * not valid UTF-8.
 */
#include <gmock/gmock.h>

#include <set>

#include "protocol/ProtoBufConfigUtil.h"
#include "protocol/StringifyHelper.h"
#include "protocol/building.pb.h"
#include "protocol/player.pb.h"
#include "protocol/public.pb.h"

namespace {

using ProtoBufConfigUtil::GetProtoBufByType;
using ProtoBufConfigUtil::GetTypeByProtoBuf;
using testing::HasSubstr;

TEST(MessageIds, LeadToAMessageAndBack) {
  std::set<int> known;
  // An int counts here because a 16-bit id would wrap to 0 after 0xFFFF and never end the loop.
  for (int id = 0; id <= 0xFFFF; ++id) {
    // An empty payload is a valid message with nothing set, so null here means an unknown id.
    auto message = GetProtoBufByType(id, {});
    if (!message) continue;
    known.insert(id);
    EXPECT_EQ(GetTypeByProtoBuf(*message), id) << message->GetTypeName();
  }
  const std::set<int> listed = {
#define MESSAGE(number, name, type) number,
#include "protocol/MessageIds.inc"
#undef MESSAGE
  };
  EXPECT_EQ(known, listed);
}

TEST(MessageIds, KeepTheirExceptions) {
  const std::pair<int, const char*> named[] = {
      {0x0001, "onConnect"},        {0x0002, "heartBeat"},
      {0x9101, "getBuildings"},     {0x9802, "getGuide"},
      {0x1803, "resGetGuide"},      {0x1401, "resDailyTask"},
      {0x9010, "getTotalIncome"},   {0x2301, "resGetExploreTeamMember"},
      {0x9208, "GiftSupervisor"},   {0x1D01, "ResGetBeautyContestTimes"},
      {0x2101, "ResSecretShopBuy"}, {0x250B, "resECommerceBringGoodsRecoverDamages"},
  };
  for (auto [id, name] : named) {
    auto message = GetProtoBufByType(id, "");
    ASSERT_TRUE(message) << name;
    EXPECT_EQ(message->GetDescriptor()->name(), name);
  }
}

TEST(MessageIds, AreMissingForWhatTravelsInsideOthers) {
  EXPECT_EQ(GetTypeByProtoBuf(protoDef::building()), std::nullopt);
  EXPECT_EQ(GetTypeByProtoBuf(protoDef::grpcNull()), std::nullopt);
}

TEST(Decoding, SaysWhyItFails) {
  std::string whyNot;
  EXPECT_FALSE(GetProtoBufByType(0x1802, "", &whyNot));
  // The reason names the id in decimal: 0x1802 is 6146.
  EXPECT_THAT(whyNot, HasSubstr("6146"));

  protoDef::resLogin answer;
  answer.set_playerid(7);
  answer.add_items()->set_id(1001);
  const std::string payload = StringifyHelper::Serializable(answer);
  const auto id = static_cast<std::uint16_t>(ProtoBufType::ResLogin);
  EXPECT_TRUE(GetProtoBufByType(id, payload));
  std::string whyBroken;
  // One byte less cuts into the nested item at the end, whose length then promises more than is
  // there.
  EXPECT_FALSE(GetProtoBufByType(id, payload.substr(0, payload.size() - 1), &whyBroken));
  EXPECT_THAT(whyBroken, HasSubstr("4097"));
  EXPECT_NE(whyBroken, whyNot);
}

TEST(Decoding, SurvivesABrokenName) {
  protoDef::resLogin answer;
  answer.set_playerid(7);
  // E6 opens a character of three bytes, but only two are here. The message must still be read,
  // with the name unchanged.
  answer.set_name("Li\xE6\xB5");
  auto read = StringifyHelper::DesSerializable<protoDef::resLogin>(StringifyHelper::Serializable(answer));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->playerid(), 7u);
  EXPECT_EQ(read->name(), "Li\xE6\xB5");
}

}  // namespace
