#include "tests/client/Scripts/UIScript/UITraining/Meadow.h"
#include "tests/client/Tour.h"

namespace TestMeadow {

TEST_F(Tour, UITraining) {
  EnterGame(Village::Middle, [](server::Context& context) { BuildingOf(context, duck).trainingLevel = 3; });
  Open(*this);
  Look("meadow");
  Train(*this, cow, 1);
  Train(*this, duck, 3);
  RunUntilShown("Bubble1");
  Look("training");
  Press("HandBookBtn");
  Look("book");
}

}  // namespace TestMeadow
