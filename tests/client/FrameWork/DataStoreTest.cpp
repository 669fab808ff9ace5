/*
 * Stores records and maps as JSON files in a temporary data folder and checks both the exact text
 * and what comes back. Unusable content gives an empty result and a log entry, so the tests read
 * the log along with the value. The fixture's `game` sets the data folder, and `file` is the place
 * where the title data must land in it.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/FrameTools/DataStore/DataStore.h"
#include "engine/base/Files.h"
#include "tests/client/FrameWork/Game.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

// The number 4 doesn't reach the file: `Fruit::Pear` is written as the key "Pear", and a name
// outside the enum fails the read.
RECORD_ENUM(Fruit, Apple, Pear = 4)

namespace {

struct Basket {
  int32_t size = 3;
  uint8_t colour = 0;
  float price = 0;
  std::string owner;
  std::map<Fruit, int32_t> fruits;
  std::vector<int32_t> days;
  // Absent from `RECORD_MEMBERS`, hence also from the expected JSON.
  int32_t notSaved = 0;
  RECORD_MEMBERS(size, colour, price, owner, fruits, days)
};

struct DataStoreTest : testing::Test {
  Game game;
  std::filesystem::path file = game.folder / "Saving" / "TitleData.dat";
};

}  // namespace

TEST_F(DataStoreTest, WritesPlainJsonInTheOrderOfTheMembersAndReadsItBack) {
  Basket basket{.size = -1, .colour = 255, .price = 0.5f, .owner = "小\"明", .fruits = {{Fruit::Pear, 2}}, .days = {7}};
  DataStore::Write(DS_Identifier::TitleData, basket);
  EXPECT_EQ(engine::ReadFile(file),
            R"({"size":-1,"colour":255,"price":0.5,"owner":"小\"明","fruits":{"Pear":2},"days":[7]})");
  EXPECT_THAT(game.TakeLog(), ElementsAre(HasSubstr("Write Json is Done key:TitleData value:")));

  const auto read = DataStore::Read<Basket>(DS_Identifier::TitleData);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->owner, basket.owner);
  EXPECT_EQ(read->fruits, basket.fruits);
  EXPECT_EQ(read->days, basket.days);

  // Integer keys become JSON texts and are turned back into numbers. The order is that of the map,
  // so -5 precedes 12.
  const std::map<int32_t, int32_t> counters{{-5, 1}, {12, 0}};
  DataStore::Write(DS_Identifier::TitleData, counters);
  EXPECT_EQ(engine::ReadFile(file), R"({"-5":1,"12":0})");
  EXPECT_EQ((DataStore::Read<std::map<int32_t, int32_t>>(DS_Identifier::TitleData)), counters);
}

TEST_F(DataStoreTest, ReadsWhatFitsAndNothingElse) {
  EXPECT_FALSE(DataStore::Read<Basket>(DS_Identifier::TitleData));
  // Reading a missing file must not create its folder either.
  EXPECT_FALSE(std::filesystem::exists(file.parent_path()));

  const char* const silentlyNothing[] = {"", " \n", "null"};
  // Each of these gives no value and exactly one log entry with the reason. 3000000000, for
  // instance, exceeds the 2147483647 of an `int32_t` and is refused rather than wrapped.
  const struct {
    const char* text;
    const char* why;
  } wrong[] = {
      {"{", "parse error"},                           // cut off
      {R"({"size":1} {})", "parse error"},            // text behind
      {"[]", "an object is expected"},                // another shape
      {R"({"size":"1"})", "size: a whole number"},    // another kind
      {R"({"size":1.5})", "size: a whole number"},    //
      {R"({"size":3000000000})", "is out of range"},  // beyond the range
      {R"({"colour":-1})", "is out of range"},        //
      {R"({"size":18446744073709551615})", "is out of range"},
      {R"({"price":true})", "price: a number"},
      {R"({"fruits":{"Plum":1}})", "unknown name Plum"},
      {R"({"days":{}})", "days: a list"},
  };
  for (const char* text : silentlyNothing) {
    engine::WriteFile(file, text);
    EXPECT_FALSE(DataStore::Read<Basket>(DS_Identifier::TitleData)) << text;
    EXPECT_THAT(game.TakeLog(), IsEmpty()) << text;
  }
  for (const auto& [text, why] : wrong) {
    engine::WriteFile(file, text);
    EXPECT_FALSE(DataStore::Read<Basket>(DS_Identifier::TitleData)) << text;
    EXPECT_THAT(game.TakeLog(), ElementsAre(AllOf(HasSubstr("Json Deserialization exception:"), HasSubstr(why))))
        << text;
  }

  // An unknown member and a null are passed over, and a whole number will do for a float.
  engine::WriteFile(file, R"({"unknown":{},"owner":null,"price":2})");
  const auto read = DataStore::Read<Basket>(DS_Identifier::TitleData);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->size, 3) << "an absent member keeps its first value";
  EXPECT_EQ(read->price, 2);
}

TEST_F(DataStoreTest, RaisesWhatTheDiskRefusesOfTheIdentityAlone) {
  for (const char* key : {DS_Identifier::UUID, DS_Identifier::TitleData}) {
    // A folder with something in it stands where the file should be, so it can't be read or
    // replaced like a file.
    std::filesystem::create_directories(file.parent_path() / (std::string(key) + ".dat") / "folder");
  }
  EXPECT_THROW(DataStore::Read<Basket>(DS_Identifier::UUID), std::filesystem::filesystem_error);
  EXPECT_THROW(DataStore::Write(DS_Identifier::UUID, Basket()), std::filesystem::filesystem_error);
  // For the title data the same obstacle is logged instead of thrown, on writing as on reading.
  DataStore::Write(DS_Identifier::TitleData, Basket());
  EXPECT_THAT(game.TakeLog(), ElementsAre(HasSubstr("TitleData.dat")));
  EXPECT_FALSE(DataStore::Read<Basket>(DS_Identifier::TitleData));
  EXPECT_THAT(game.TakeLog(), ElementsAre(HasSubstr("TitleData.dat")));
  DataStore::Write(DS_Identifier::TitleData, Basket());
  EXPECT_TRUE(DataStore::Read<Basket>(DS_Identifier::TitleData)) << "the other lies aside";
}
