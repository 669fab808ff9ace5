/*
 * Sets up a running game for tests of the client's systems: a dispatched login gives the player
 * record, a small set of tables is loaded, and the systems are started on them. Tests then work on
 * the player and the ledger, add buildings to the controller and count what was logged. The
 * members are initialised in the order of their declaration, and that order is the start sequence.
 */
#pragma once

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/GameMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "protocol/player.pb.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tables/PetTables.h"
#include "tables/TableFile.h"
#include "tests/client/FrameWork/Game.h"

// A player who has just logged in, with a few rows of each table.
struct Systems : testing::Test {
  enum Item : int32_t {
    Gold = 1001,
    Diamonds = 1002,
    Gdp = 1003,
    Piece = 1,
    Fruit,
    Flower,
    Mayor,
    Sponsor,
    Chief,
    LostTitle,
    Prop,
    Raffle,
    Percent,
    Minutes,
    Gems,
    Island,
    Cloth,
    Skin,
    Hire,
    Arena,
    Newer = 999,  // without a row
  };

  // Must stay the first member: the login and the start of the systems run as initialisers of the
  // next two and need a game that exists.
  Game game;
  PlayerData& player = LogIn();
  StagePropertySystem& ledger = StartSystems();

  // Drops what the start has logged, so that a test sees its own lines.
  Systems() { game.TakeLog(); }
  // The body runs before the members are destroyed, so the app ends while the game still exists.
  ~Systems() override { engine::App::End(); }

  static ProductBuildingModel& Build(int32_t id, int32_t level, int32_t trainingLevel = 0) {
    auto model = std::make_shared<ProductBuildingModel>(id, 1, level, 0, 0, trainingLevel);
    // The local share ends on return, so the reference handed back is good just as long as the
    // controller holds the model.
    BuildingController::Instance().AddProductBuildingModel(model);
    return *model;
  }

  size_t CountLogged(const std::string& text) {
    // Taking the log empties it, so a second call counts just the lines since the first.
    const auto log = game.TakeLog();
    return std::ranges::count_if(log, [&](const std::string& line) { return line.find(text) != std::string::npos; });
  }

 private:
  static PlayerData& LogIn() {
    NetWorkRespond::Dispatch(protoDef::resLogin());
    return *NetWorkRespond::CachePlayerData();
  }

  static StagePropertySystem& StartSystems() {
    using enum QuenmarkConfig::ItemType;
    QuenmarkConfig::TableConfig tables;
    const auto addItem = [&](int32_t id, QuenmarkConfig::ItemType type, int32_t mapID = 0) {
      tables.Item.push_back({.Id = id, .MapID = mapID, .ItemTypeID = type});
    };
    for (const int32_t id : {Gold, Diamonds, Gdp}) addItem(id, Property);
    addItem(Piece, Supervisor);
    addItem(Fruit, Specialty);
    addItem(Flower, Popularity);
    addItem(Mayor, Title, 7);
    addItem(Sponsor, Title, 8);
    addItem(Chief, Title, 12);
    // No row of TitleConfig has the id 99, while 7, 8 and 12 of the other titles are found there.
    addItem(LostTitle, Title, 99);
    addItem(Prop, LiveProp);
    addItem(Raffle, RaffleProp);
    addItem(Percent, Ratio);
    addItem(Minutes, Income, Gold);
    addItem(Gems, Income, Diamonds);
    addItem(Island, IslandProp);
    addItem(Cloth, ClothingPieces);
    addItem(Skin, SupervisorSkin, 301);
    // The using enum above also brings in the names Hire and Arena, so the item ids need the
    // qualifier and the bare names are the types.
    addItem(Systems::Hire, Hire);
    addItem(Systems::Arena, Arena);

    using QuenmarkConfig::TitleType;
    tables.TitleConfig = {{.id = 7, .type = TitleType::Title, .additionalNum = 0.15f},
                          {.id = 8, .type = TitleType::Title, .additionalNum = 0.02f},
                          {.id = 12, .type = TitleType::VillageCheif}};
    tables.Counter = {{.typeID = 0, .totalCount = 3}, {.typeID = 1, .totalCount = 5}};
    tables.Building = {{.Id = 1002, .typeID = 1000}, {.Id = 1009, .typeID = 1000}, {.Id = 2001, .typeID = 2000}};
    tables.ProductBuildingLevel = {{.TypeID = 1000, .CurrentLevel = 4, .Power = 100},
                                   {.TypeID = 2000, .CurrentLevel = 1, .Power = 10}};
    tables.General = {{.General_Type = QuenmarkConfig::GeneralType::Training, .FloatList_Arg0 = {0.25f, 0.5f}}};
    tables.Training = {{.Level = 1, .Addition = 7}};
    // The rows pass through the written table format and are in place before the systems start.
    ConfigHelper::Load(QuenmarkConfig::WriteTableFile(tables));
    SystemControl::SystemInit();
    return *SystemControl::Get<StagePropertySystem>();
  }
};
