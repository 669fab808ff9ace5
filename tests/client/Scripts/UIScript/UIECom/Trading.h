#pragma once

#include <algorithm>

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "engine/scene/Scene.h"
#include "server/features/Building.h"
#include "server/features/UISupervisor.h"
#include "tables/SupervisorTables.h"
#include "tests/client/Play.h"
#include "tests/client/Toasts.h"

// The steps that the played tests of trading and live selling share.
namespace trading {

inline EcomModel& Market() { return *EComController::Instance().ecomModel; }
inline LiveModel& Show() { return *LiveController::Instance().liveModel; }
inline PlayerData& Purse() { return *NetWorkRespond::CachePlayerData(); }

// A farm, whose good costs 60 and sells for 75, and enough to build the e-commerce building.
inline void PrepareSite(server::Context& context) {
  context.player.items = {{1001, 50'000}, {1002, 20}, {1003, 5000}};
  context.player.lastSeen = context.now;  // no welcome gift
  auto& buildings = context.player.Get<server::City>().buildings;
  buildings[server::City::committee].level = 2;
  buildings[11000].level = 1;
}

// The same with that building and a host.
inline void PrepareShop(server::Context& context) {
  PrepareSite(context);
  context.player.Get<server::City>().buildings[18000].level = 1;
  SetSupervisorLevel(context, 2, 1);
}

inline void EnterShop(Play& game) { game.EnterGame(Village::New, PrepareShop); }

inline void CloseNews(Play& game) {
  game.Press("UIMarketDes/Panel/confirmBtn");
  game.RunUntilGone("UIMarketDes");
}

inline void OpenMarket(Play& game) {
  game.Press("ecomBuildingBtn");
  CloseNews(game);
}

// As many as gold and room allow.
inline void ChooseMost(Play& game) {
  game.Press("Offer0");
  game.Drag("purchaseSlider/handle", {500, 0});
}

inline void FillWarehouse(Play& game) {
  ChooseMost(game);
  game.Press("purchaseBtn");
  game.RunUntilGone("UISpecialtyPurchase");
}

inline void StartShow(Play& game) {
  game.Press("openLiveBtn");
  game.Press("startLiveBtn");
  game.RunUntilShown("UILive");
}

inline void RunToResult(Play& game) {
  game.Run(5);  // a show is as long as the patience of RunUntil
  game.RunUntilShown("UILiveResult");
}

// The shows that start from now on have this chance, whoever hosts them.
inline void FixChance(Play& game, float chance) {
  for (auto& risk : game.local->tables.Risk) risk.RiskDegree = 1 - chance;
  for (auto& level : game.local->tables.SupervisorLevel) level.EComRisk = 0;
}

}  // namespace trading
