#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>

#include <functional>
#include <set>

#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tables/Schema.h"
#include "tables/StoreTables.h"
#include "tables/TableConfig.h"
#include "tables/TableFile.h"

using namespace QuenmarkConfig;
using namespace std::string_literals;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

// Building blocks of a table file, so that a test can write what the writer never would.
std::string Word(int32_t value) { return {reinterpret_cast<const char*>(&value), sizeof(value)}; }
std::string Sized(const std::string& bytes) { return Word(static_cast<int32_t>(bytes.size())) + bytes; }

constexpr int32_t itemTable = 0xa001d, generalTable = 0xa0017;
constexpr int32_t id = 0x10000, description = 0x60001, typeOfItem = 0x80003, icon = 0x90004;

std::string Item(const std::string& members) { return Word(itemTable) + Sized(members); }

// A file with the header that belongs to its body.
std::string File(const std::string& body) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  EVP_Digest(body.data(), body.size(), digest, &size, EVP_md5(), nullptr);
  std::string text;
  for (unsigned int i = 0; i < size; ++i) {
    text += "0123456789abcdef"[digest[i] / 16];
    text += "0123456789abcdef"[digest[i] % 16];
  }
  return Sized("TT") + Word(4) + Sized("any build") + Sized(text) + body;
}

void Read(const std::string& body, TableConfig& tables) {
  ASSERT_EQ(ReadTableFile(File(body), tables), TableFileCheck::Accepted);
}

size_t CountRows(const TableConfig& tables) {
  size_t count = 0;
  for (const Member& table : TableSchema().members) count += table.list->size(table.In(&tables));
  return count;
}

}  // namespace

TEST(TableFile, WritesTheLayoutThatClientsRead) {
  TableConfig tables;
  tables.General.push_back({.General_Type = GeneralType::Egg, .RewardList_Arg0 = {{1001, 5}}});
  std::string reward = Word(0x90014) + Word(16) + Word(0x10000) + Word(1001) + Word(0x10001) + Word(5);
  ASSERT_EQ(reward,
            "\x14\x00\x09\x00\x10\x00\x00\x00\x00\x00\x01\x00\xE9\x03\x00\x00\x01\x00\x01\x00\x05\x00\x00\x00"s);
  std::string body = Word(generalTable) + Sized(Word(0x80000) + Word(22) + reward);

  std::string file = WriteTableFile(tables);
  EXPECT_EQ(file.substr(82), body);
  EXPECT_EQ(file.substr(0, 14), Sized("TT") + Word(4) + Word(32));
  EXPECT_EQ(file.substr(14, 32), TableConfig::GetBuildID());

  TableConfig read;
  ASSERT_EQ(ReadTableFile(file, read), TableFileCheck::Accepted);
  const GeneralDefine* row = read.GetGeneralByGeneral_Type(GeneralType::Egg);
  ASSERT_EQ(row, &read.General[0]);
  EXPECT_EQ(row->RewardList_Arg0[0].ItemID, 1001);
  EXPECT_EQ(row->RewardList_Arg0[0].ItemNumber, 5);
  EXPECT_EQ(WriteTableFile(read), file);
}

TEST(TableFile, EveryRecordNamesItsMembersInOrder) {
  std::set<const Schema*> seen;
  size_t members = 0;
  std::function<void(const Schema&)> visit = [&](const Schema& schema) {
    if (!seen.insert(&schema).second) return;
    for (size_t i = 0; i < schema.members.size(); ++i) {
      const Member& member = schema.members[i];
      EXPECT_EQ(member.tag & 0xffff, static_cast<int>(i)) << member.name;
      EXPECT_FALSE(member.name.empty());
      EXPECT_TRUE(i == 0 || member.offset > schema.members[i - 1].offset) << member.name;
      if (member.record) visit(*member.record);
    }
    members += schema.members.size();
  };
  visit(TableSchema());
  EXPECT_EQ(TableSchema().members.back().tag, 0xa0048);
  EXPECT_EQ(members, 73 + 513 - 4) << "less the two records that no table holds";
}

TEST(TableFile, ReadsWhatOtherWritersMayLeave) {
  std::string one = Word(id) + Word(1);
  struct Case {
    const char* what;
    std::string body;
    int32_t firstId;
    std::string firstDescription;
    size_t rows;
  } cases[] = {
      {"no rows", "", 0, "", 0},
      {"an empty row", Item(""), 0, "", 1},
      {"the last of a repeated value counts", Item(one + Word(id) + Word(2)), 2, "", 1},
      {"an unknown member of each kind",
       Item(Word(0x10063) + Word(7) + Word(0x20063) + Word(7) + Word(7) + Word(0x30063) + Word(7) + Word(0x40063) +
            Word(7) + Word(7) + Word(0x50063) + Word(7) + Word(0x60063) + Sized("text") + Word(0x70063) + "\1" +
            Word(0x80063) + Word(7) + Word(0x90063) + Sized(one) + one),
       1, "", 1},
      {"a member under the tag of another kind", Item(Word(0x60000) + Sized("text") + one), 1, "", 1},
      {"an unknown table", Word(0xa0049) + Sized(one) + Word(0x10000) + Word(7) + Item(one), 1, "", 1},
      {"stray bytes behind a record", Item(Word(icon) + Sized("abc") + one + "abc") + Item(""), 1, "", 2},
      {"a record that claims more than the row holds", Item(one + Word(icon) + Word(1000)) + Item(""), 1, "", 2},
      {"a line break", Item(Word(description) + Sized("a\\nb\\")), 0, "a\nb\\", 1},
      {"bytes that are no text", Item(Word(description) + Sized("村\xe6\x9d\xff\xed\xa0\x80")), 0,
       "村\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD", 1},
      {"an end mark", Item(one) + Word(-1) + Item(one), 1, "", 1},
  };
  for (const auto& [what, body, firstId, firstDescription, rows] : cases) {
    SCOPED_TRACE(what);
    TableConfig tables;
    Read(body, tables);
    ASSERT_EQ(tables.Item.size(), rows);
    if (rows == 0) continue;
    EXPECT_EQ(tables.Item[0].Id, firstId);
    EXPECT_EQ(tables.Item[0].Description, firstDescription);
  }

  TableConfig tables;
  Read(Item(Word(typeOfItem) + Word(99)), tables);
  EXPECT_EQ(NameOf(tables.Item[0].ItemTypeID), "99");
}

TEST(TableFile, KeepsRowsOfATableInTheOrderOfTheFile) {
  TableConfig tables;
  Read(Item(Word(id) + Word(5)) + Word(generalTable) + Sized("") + Item(Word(id) + Word(3)), tables);
  ASSERT_EQ(tables.Item.size(), 2u);
  EXPECT_EQ(tables.GetItemById(5), &tables.Item[0]);
  EXPECT_EQ(tables.GetItemById(3), &tables.Item[1]);
  EXPECT_EQ(tables.GetItemById(4), nullptr);
  EXPECT_EQ(tables.GetItemById(4, &tables.Item[0]), &tables.Item[0]);
  EXPECT_EQ(tables.General.size(), 1u);
}

TEST(TableFile, RefusesMalformedRows) {
  struct Case {
    std::string body;
    const char* error;
  } cases[] = {
      {Item(Word(description) + Word(100)) + Item(std::string(200, '\0')), "Out of struct bound (table Item, row 1)"},
      {Item("") + Item(Word(id) + "ab"), "Out of struct bound (table Item, row 2)"},
      {Item(Word(description) + Word(-5)), "Negative length"},
      {Word(itemTable) + Word(-5), "Negative length"},
      {Item(Word(0x5) + Word(1)), "Unknown kind of value: 0"},
      {Item(Word(0xb0000) + Word(1)), "Unknown kind of value: 11"},
      {Item(Word(id) + Word(7)) + Item(Word(id) + Word(7)), "Item.Id: repeated key 7"},
  };
  for (const auto& [body, error] : cases) {
    TableConfig tables;
    auto read = [&, &body = body] { ReadTableFile(File(body), tables); };
    EXPECT_THAT(read, ThrowsMessage<std::runtime_error>(HasSubstr(error)));
  }
}

TEST(TableFile, ChecksTheHeader) {
  std::string file = File(Item(Word(id) + Word(7)));
  auto with = [&](size_t at, char value) {
    std::string changed = file;
    changed[at] = value;
    return changed;
  };
  struct Case {
    std::string bytes;
    TableFileCheck check;
  } cases[] = {
      {with(4, 't'), TableFileCheck::WrongMagic},
      {with(6, 5), TableFileCheck::UnsupportedVersion},
      {with(file.size() - 1, 1), TableFileCheck::DigestMismatch},
      {with(14, 'x'), TableFileCheck::Accepted},
  };
  for (const auto& [bytes, check] : cases) {
    TableConfig tables;
    EXPECT_EQ(ReadTableFile(bytes, tables), check);
    EXPECT_EQ(CountRows(tables), check == TableFileCheck::Accepted);
    EXPECT_EQ(tables.GetItemById(7) != nullptr, check == TableFileCheck::Accepted);
  }
  TableConfig tables;
  EXPECT_EQ(ReadTableFile(file, tables, "other build"), TableFileCheck::OtherBuild);
  EXPECT_THROW(ReadTableFile("", tables), std::runtime_error);
  EXPECT_THROW(ReadTableFile(file.substr(0, 40), tables), std::runtime_error);
}

// Whatever byte is changed, the file is refused or read: with the old digest, and with one that fits the damage.
TEST(TableFile, StandsDamage) {
  TableConfig tables;
  tables.Item.push_back({.Id = 1, .Description = "村", .icon = {"atlas", "sprite"}});
  tables.Item.push_back({.Id = 2, .Description = "b\\n"});
  tables.General.push_back({.RewardList_Arg0 = {{1, 2}, {3, 4}}, .floatList_Arg1 = {1, 2}, .stringList_Arg0 = {"a"}});
  tables.LuckDraw.push_back({.ID = 1, .Reward = {1001, 5}, .Probability = 0.5f});
  const std::string file = WriteTableFile(tables);
  const size_t bodyStart = 82;
  int accepted = 0;
  for (size_t at = 0; at < file.size(); ++at) {
    for (int flip : {1, 128}) {
      std::string damaged = file;
      damaged[at] ^= flip;
      for (const auto& bytes : {damaged, File(damaged.substr(bodyStart))}) {
        TableConfig read;
        try {
          accepted += ReadTableFile(bytes, read) == TableFileCheck::Accepted;
        } catch (const std::runtime_error&) {
        }
      }
      if (at < bodyStart) continue;
      TableConfig read;
      EXPECT_EQ(ReadTableFile(damaged, read), TableFileCheck::DigestMismatch);
      EXPECT_EQ(CountRows(read), 0u);
    }
  }
  EXPECT_GT(accepted, 0);
}

TEST(TableFile, TellsItsLoggerOfKeysWithoutARow) {
  TableConfig tables;
  tables.Item.push_back({.Id = 1});
  tables.BuildIndexes();
  std::vector<std::string> lines;
  tables.TableLogger.targets.push_back([&](const std::string& line) { lines.push_back(line); });
  EXPECT_EQ(tables.GetItemById(2, tables.GetItemById(1)), &tables.Item[0]);
  EXPECT_EQ(tables.GetGeneralByGeneral_Type(GeneralType::Live), nullptr);
  EXPECT_EQ(tables.GetSignInConfigByDay(UINT32_MAX), nullptr);
  EXPECT_THAT(lines, testing::ElementsAre("GetGeneralByGeneral_Type failed, General_Type: Live",
                                          "GetSignInConfigByDay failed, Day: 4294967295"));
}
