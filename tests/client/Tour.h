#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tests/client/Play.h"

// The tour opens every form as a player reaches it. Each feature has its stretch, a test in the file TourTest.cpp of
// its own test folder:
//
//   TEST_F(Tour, UIFishing) {
//     EnterGame(Village::Middle);
//     Press("fishingBtn");
//     Look("pond");
//   }
//
// `./check -R Tour.UIFishing` walks it. Its pictures lie in build/check/tour/UIFishing/ then, and side by side on the
// sheet build/check/tour/UIFishing.png. The window is 360 x 640, or what the variable TOUR_SIZE says ("540x960").
class Tour : public Play {
 protected:
  Tour();
  ~Tour() override;

  // Lets the screen come to rest, saves its picture, and fails the test for what breaks the rules of ScreenRules.h for
  // longer than a moment. `excused` are parts of the paths of nodes that may; say why beside the call.
  void Look(const std::string& name, const std::vector<std::string>& excused = {});

 private:
  const std::filesystem::path pictureFolder;
  std::vector<std::filesystem::path> pictures;
};
