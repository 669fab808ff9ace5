#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "tables/BuildingTables.h"
#include "tables/ItemTables.h"
#include "tables/TableConfig.h"
#include "tables/TableFile.h"
#include "tests/TempFolder.h"
#include "tools/builder/Tables.h"

using namespace QuenmarkConfig;
namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A content folder of a test's own.
class TablesTest : public testing::Test {
 protected:
  void Write(const std::string& name, const std::string& text) {
    fs::create_directories((folder / name).parent_path());
    std::ofstream(folder / name) << text;
  }

  std::vector<std::string> ErrorsOf(const std::string& rows, const std::string& rules = "{}") {
    Write("Shop/tables/Item.json", rows);
    Write("Shop/rules.json", rules);
    return builder::BuildTables(folder).errors;
  }

  const TempFolder folder{"tables"};
};

}  // namespace

TEST_F(TablesTest, JoinsTheRowsOfAllFeatures) {
  Write("Bank/tables/Item.json", R"([{"Id": 3, "Description": "b", "icon": {"SpriteName": "x"}}])");
  Write("Common/tables/Item.json", R"([{"Id": 1, "ItemTypeID": "Title"}, {"Id": 2}])");
  Write("Bank/tables/Risk.json", R"([{"Id": 1, "PropReward": [{"ItemID": 3, "ItemNumber": 2}]}])");
  const auto built = builder::BuildTables(folder);
  ASSERT_THAT(built.errors, IsEmpty());
  TableConfig tables;
  ASSERT_EQ(ReadTableFile(built.bytes, tables, TableConfig::GetBuildID()), TableFileCheck::Accepted);
  ASSERT_EQ(tables.Item.size(), 3u);
  EXPECT_EQ(tables.Item[0].ItemTypeID, ItemType::Title);
  EXPECT_EQ(tables.Item[2].icon.SpriteName, "x");
  EXPECT_EQ(tables.Risk[0].PropReward[0].ItemNumber, 2);
}

TEST_F(TablesTest, NamesWhatIsWronglyWritten) {
  struct Case {
    const char* rows;
    const char* error;
  } cases[] = {
      {R"([{"Id": 1}, {"Id": "1"}])", R"(Item.json, row 2, Id: "1" is not a whole number)"},
      {R"([{"Id": 3000000000}])", "row 1, Id: 3000000000 is not a whole number"},
      {R"([{"Id": 1.5}])", "row 1, Id: 1.5 is not a whole number"},
      {R"([{"Name": "x"}])", "row 1: there is no column Name"},
      {R"([{"ItemTypeID": "Sword"}])", "row 1, ItemTypeID: \"Sword\" is not one of Property, Supervisor"},
      {R"([{"icon": {"SpriteName": 5}}])", "row 1, icon, SpriteName: 5 is not a text"},
      {R"([{"icon": "x"}])", "row 1, icon: \"x\" is not an object"},
      {R"([{"Id": 1}, {"Id": 2}, {"Id": 1}])", "row 3: Item.Id: repeated key 1"},
      {R"({"Id": 1})", "not a list of rows"},
      {R"([{"Id": 1)", "Item.json: "},
  };
  for (const auto& [rows, error] : cases) EXPECT_THAT(ErrorsOf(rows), ElementsAre(HasSubstr(error))) << rows;
  Write("Shop/tables/Itms.json", "[]");
  EXPECT_THAT(ErrorsOf("[]"), ElementsAre(HasSubstr("Itms.json: there is no table of this name")));
}

TEST_F(TablesTest, NamesTheRowThatBreaksARule) {
  Write("Shop/tables/Risk.json", R"([
    {"Id": 1, "PropReward": [{"ItemID": 1}, {"ItemID": 9}, {"ItemID": 0}], "GDPReward": {"Min": 1, "Max": 2}}
  ])");
  Write("Shop/tables/ProductBuildingLevel.json", R"([
    {"TypeID": 1, "CurrentLevel": 1, "Cost": "5W"}, {"TypeID": 1, "CurrentLevel": 2, "Cost": "5X"},
    {"TypeID": 2, "CurrentLevel": 1, "Cost": ""}
  ])");
  const char* rows = R"([{"Id": 1, "MapID": 11, "Description": "#12345g"}, {"Id": 2, "ItemTypeID": "Title"}])";
  struct Case {
    const char* rules;
    const char* error;  // null when the rules are kept
  } cases[] = {
      {R"({"Item": {"Id": {"has": [1, 2]}}})", nullptr},
      {R"({"Item": {"Id": {"has": [1, 5]}}})", "rules.json: Item.Id has no row 5"},
      {R"({"Item": {"ItemTypeID": {"has": ["Title"]}}})", nullptr},
      {R"({"Item": {"rows": {"min": 3}}})", "Item has 2 rows, needs 3"},
      {R"({"Risk": {"PropReward.ItemID": {"in": "Item.Id", "or": [0]}}})",
       "Risk.json, row 1, PropReward.ItemID: Item.Id has no 9"},
      {R"({"*": {"*.ItemID": {"in": "Item.Id", "or": [0]}}})", "row 1, *.ItemID: Item.Id has no 9"},
      {R"({"Item": {"Id": {"in": "Item.Id", "plus": [0, 1], "or": [2]}}})", nullptr},
      {R"({"Item": {"Id": {"in": "Item.Id", "plus": [1]}}})", "row 2, Id: Item.Id has no 3"},
      {R"({"Item": {"MapID": {"min": 1}}})", "row 2, MapID: 0 is less than 1"},
      {R"({"Item": {"MapID": {"min": 1, "when": {"ItemTypeID": ["Rune", "Property"]}}}})", nullptr},
      {R"({"Risk": {"PropReward": {"min": 4}}})", "row 1, PropReward: 3 entries, needs 4"},
      {R"({"Item": {"Description": {"is": "color", "or": [""]}}})", "row 1, Description: \"#12345g\" is no color"},
      {R"({"ProductBuildingLevel": {"Cost": {"is": "amount", "or": [""]}}})", "row 2, Cost: \"5X\" is no amount"},
      {R"({"ProductBuildingLevel": {"CurrentLevel": {"from": 1, "per": "TypeID"}}})",
       "CurrentLevel: TypeID 2 has another number of rows than 1"},
      {R"({"ProductBuildingLevel": {"CurrentLevel": {"from": 1}}})", "row 3, CurrentLevel: 1 stands where 3 is due"},
      {R"({"ProductBuildingLevel": {"CurrentLevel": {"sum": ["TypeID", "Power"], "when": {"TypeID": 2}}}})",
       "row 3, CurrentLevel: 1 is not 2"},
      {R"({"Item": {"Id": {"hsa": [1]}}})", "Item.Id: unknown rule \"hsa\""},
      {R"({"Item": {"ID": {"has": [1]}}})", "Item has no column ID"},
      {R"({"Item": {"Id": {"in": "Items.Id"}}})", "Item.Id: there is no column Items.Id"},
      {R"({"Item": {"Id": {"min": "x"}}})", "rules.json: "},
      {R"({"Item": {"Description": {"min": 1}}})", "a rule for numbers speaks of a column that holds none"},
      {R"({"Risk": {"PropReward": {"fits": "PropReward"}}})", nullptr},
      {R"({"Risk": {"PropReward": {"fits": "Id"}}})", "Risk.PropReward: only lists can fit"},
  };
  for (const auto& [rules, error] : cases) {
    const auto errors = ErrorsOf(rows, rules);
    if (error) {
      EXPECT_THAT(errors, ElementsAre(HasSubstr(error))) << rules;
    } else {
      EXPECT_THAT(errors, IsEmpty()) << rules;
    }
  }
}

TEST(Content, HasTablesThatKeepTheRules) {
  const auto built = builder::BuildTables("content");
  ASSERT_THAT(built.errors, IsEmpty());
  TableConfig tables;
  ASSERT_EQ(ReadTableFile(built.bytes, tables), TableFileCheck::Accepted);
  EXPECT_EQ(tables.GetBuildingById(11001)->buildName, "农田");
}
