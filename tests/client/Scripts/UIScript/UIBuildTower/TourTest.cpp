/*
 * Visits the tower, the friends' towers and the friend window in two villages and calls Look with
 * a name at each stop.
 */
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIBuildTower) {
  EnterGame(Village::Middle);
  Press("buildTowerBtn");
  Look("site");
  Press("bottomSelfGo/buildTowerBtn");
  Look("first floor");
  Run(2);
  Press("explainBtn");
  Look("help");
  Press("confirmBtn");
  Press("friendTowerBtn");
  Look("a friend's tower");
  Press("helpBtn");
  Look("reward");
  Press("closeButton");
  Look("helped");
}

TEST_F(Tour, UIBuildTowerLate) {
  EnterGame(Village::Late);
  Press("buildTowerBtn");
  Run(3);  // the toast fades
  Look("top");
  // One drag doesn't reach the ground from the top, so the list is pulled three times by 450.
  for (int i = 0; i < 3; ++i) Drag("mLoopListView", {0, 450});
  Look("ground");
  Press("friendTowerBtn");
  Look("ten friends");
  // Chooses the friend through the model, without looking for its entry in the list.
  BuildTowerController::Instance().buildTowerModel.SelectFriend(3);
  Look("five floors");
  Press("selfTowerBtn");
  Press("friendBtn");
  Look("full list");
}

TEST_F(Tour, UIFriend) {
  EnterGame(Village::Middle);
  Press("buildTowerBtn");
  Press("friendBtn");
  Look("friends");
  Press("deleteFriendBtn");
  Look("delete", {"UIFriend/Panel"});  // the dialog covers the window
  Press("cancelDeleteBtn");
  Press("addFriendBtn");
  Look("add");
  Press("applyFriendBtn");
  Look("applications");
  // Accepts the applications one by one. Waiting for each answer makes sure that the next press
  // meets the next application.
  for (int i = 0; i < 3; ++i) {
    Press("passBtn");
    RunUntilAnswered();
  }
  Look("no applications");
  // The window is closed and opened again, so that the list is shown afresh with the accepted
  // friends.
  Press("UIFriend/Panel/CloseBtn");
  Press("friendBtn");
  Look("friends again");
}
