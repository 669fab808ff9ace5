/*
 * Writes small tables as a table file, loads them through ConfigHelper and looks rows up through
 * ConfigTool. They share ConfigHelper::tableConfig: a load points it at new tables, and the
 * lookups hand out pointers into them. The last test turns amounts into text with the units that
 * Localization was given.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "engine/base/Log.h"
#include "tables/StoryTables.h"
#include "tables/TableFile.h"
#include "tables/TokenNum.h"

using namespace QuenmarkConfig;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(ConfigHelper, ServesItemsAndLines) {
  TableConfig tables;
  tables.Item.push_back({.Id = 5, .MapID = 50, .ItemTypeID = ItemType::Rune, .icon = {"atlas", "five"}});
  tables.Item.push_back({.Id = 6, .ItemTypeID = ItemType::LiveProp});
  tables.Item.push_back({.Id = 7, .ItemTypeID = ItemType::Rune});
  tables.Lines.push_back({.typeID = 1, .LineType = LinesType::Live});
  ASSERT_TRUE(ConfigHelper::Load(WriteTableFile(tables)));

  const ConfigTool& tool = ConfigTool::Instance();
  const auto& rows = ConfigHelper::tableConfig->Item;
  // Rows are compared by address: a lookup must hand out the table's own rows, in their order, and
  // no copies.
  EXPECT_THAT(tool.GetItemDefinesByType(ItemType::Rune), ElementsAre(&rows[0], &rows[2]));
  EXPECT_THAT(tool.GetLinesByType(LinesType::Live), ElementsAre(&ConfigHelper::tableConfig->Lines[0]));
  EXPECT_THAT(tool.GetLinesByType(LinesType::Color), ElementsAre());
  EXPECT_EQ(tool.ItemTools.GetItemDefineByItemID(5), &rows[0]);
  EXPECT_EQ(tool.ItemTools.GetItemMapIDByItemID(5), 50);
  EXPECT_EQ(&tool.ItemTools.GetAtlasStructureByItemID(5), &rows[0].icon);

  // No row has the id 8, so the pointers come back null and the type's name reads -1.
  EXPECT_EQ(tool.ItemTools.GetItemDefineByItemID(8), nullptr);
  EXPECT_EQ(NameOf(tool.ItemTools.GetItemTypeByItemID(8)), "-1");
  EXPECT_EQ(tool.ItemTools.GetSpriteByItemID(8), nullptr);
}

TEST(ConfigHelper, LeavesTheTablesEmptyWhenTheFileIsDamaged) {
  TableConfig tables;
  tables.Item.push_back({.Id = 5});
  std::string file = WriteTableFile(tables);
  ASSERT_TRUE(ConfigHelper::Load(file));
  const TableConfig* earlier = ConfigHelper::tableConfig;

  std::string log;
  const auto stop = engine::ListenToLog([&](const engine::LogEntry& entry) { log += entry.message + "\n"; }, false);
  // One flipped bit leaves the length as it was, so only a look at the content can tell the
  // damage. The other two cases are a file cut after 50 bytes and an empty one.
  file.back() ^= 1;
  for (const std::string& damaged : {file, file.substr(0, 50), std::string()}) {
    EXPECT_FALSE(ConfigHelper::Load(damaged));
    EXPECT_TRUE(ConfigHelper::tableConfig->Item.empty());
    EXPECT_EQ(ConfigHelper::tableConfig->GetItemById(5), nullptr);
  }
  stop();
  EXPECT_THAT(log, HasSubstr("combine file crack!"));
  EXPECT_EQ(earlier->GetItemById(5), &earlier->Item[0]) << "whoever holds rows may keep them";
}

TEST(TokenNum, NamesUnitsInThePlayersLanguage) {
  Localization::Load("W=万|N=个|");
  // 12345 / 10000 = 1.2345, shown with two decimals; 5 is too small for that unit and takes the
  // text of N.
  EXPECT_EQ(TokenNum(12345).TokenCountText(), "1.23万");
  EXPECT_EQ(ConvertTokenTools::ConverToString(5), "5个");
}
