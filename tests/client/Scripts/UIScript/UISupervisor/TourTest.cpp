/*
 * Walks a mid-game village through removal, picker, roster, unlocking, raising and wardrobe, and a
 * late one through its roster pages and a top-level supervisor. Each step starts from the screen
 * the last one left, so their order matters.
 */
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UISupervisor) {
  EnterGame(Village::Middle, [](server::Context& context) { context.player.items[8002] = 45; });
  Press("Place0/UIProductBuilding/baseInfo/supervisorImageBtn");
  Look("removal");
  Press("confirmBtn");
  // The removal above emptied this place, which is why it now offers the picker.
  Press("Place0/UIProductBuilding/baseInfo/setSupervisorBtn");
  Look("picker");
  Press("Card1/multiFuncBtn");
  Run(0.6);
  Look("on-duty");

  Press("spvsrBtn");
  Look("roster");
  Press("Card4/selfbtn");
  Look("not-owned");
  Press("levelUpBtn");
  Look("unlocked");
  // The reward covers the details and has to be confirmed before they can be closed.
  Press("sureBtn");
  Press("UISpvsrDetailView/Panel/CloseBtn");
  Press("Card3/selfbtn");
  Look("details");
  Press("levelUpBtn");
  Look("level-up");
  Press("sureBtn");

  Press("skinBtn");
  Run(1);
  Look("wardrobe");
  for (const char* skin : {"suit", "swimsuit"}) {
    Drag("UISkinView/Shelf/loopListView", {-140, 0});
    Look(skin);
  }
}

TEST_F(Tour, UISupervisorLate) {
  EnterGame(Village::Late);
  Press("spvsrBtn");
  for (const char* page : {"page-1", "page-2", "page-3", "page-4"}) {
    Look(page);
    Drag("UISupervisorView/loopListView", {-500, 0});
  }
  Press("Card1/selfbtn");
  Look("top-level");
  Press("skinBtn");
  Run(1);
  Drag("UISkinView/Shelf/loopListView", {-140, 0});
  Look("owned-skin");
}
