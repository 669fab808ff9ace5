/*
 * Walks through the street of a new, a middle, an early and a late village and calls Look with a
 * name at each stop. The steps of a tour build on each other, since a form left open could cover
 * the next button.
 */
#include "server/player/Feature.h"
#include "tests/client/Tour.h"

TEST_F(Tour, NewStreet) {
  OpenLogo(true);
  RunUntilShown("Opening");
  Look("comic");
  Press("skipBtn");
  RunUntilShown("Place0/Sign/buildBtn");
  Look("empty");
  Press("rightBtn");
  Look("empty-right");
}

TEST_F(Tour, TownUpgrade) {
  EnterGame(Village::Middle, [](server::Context& context) {
    context.player.items[server::Player::GDP] = 900'000'000;
    context.player.items[server::Player::Gold] = 900'000'000'000'000;
  });
  Press("UICommittee/baseInfo/updateBtn");
  RunUntilShown("TownUpdate");
  Run(0.6f);
  Look("new town hall");
}

TEST_F(Tour, City) {
  EnterGame(Village::Early);
  Look("street");
  Press("buildingInfoBtn");
  Look("building");
  Press("UIBuildingDetails/Panel/CloseBtn");

  Press("villageInfoBtn");
  Look("village");
  Press("playerChangeNameBtn");
  Look("rename");
  Press("CloseBtn");
  RunUntilGone("UIVillageInfoChangeName");
  // The village view may or may not have outlasted the renaming, so it is closed only if it is
  // there.
  if (Find("UIVillageInfoView")) Press("UIVillageInfoView/Panel/CloseBtn");

  Press("Place0/UIProductBuilding/baseInfo/updateBtn");
  RunUntilShown("UIShowRewardsView");
  Run(1);
  Look("new-stage");
  Press("normalBtn_Gray");
  RunUntilGone("UIShowRewardsView");

  Press("plotsInfoBtn");
  Look("main-task");
  Press("PlotObj/CloseBtn");
  RunUntilGone("UIPlotInfoView");

  // Destroying the local server cuts the connection. It has to come last, because the steps before
  // it need answers.
  local.reset();
  RunUntilShown("UIReconnection");
  Look("no-connection");
}

TEST_F(Tour, FullStreet) {
  EnterGame(Village::Late);
  Run(3);
  Look("left");
  Press("villageInfoBtn");
  Look("village");
  Press("UIVillageInfoView/Panel/CloseBtn");
  Press("rightBtn");
  Look("right");
  Press("Pond/Swim/Touch");
  Look("shark");
}
