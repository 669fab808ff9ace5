#include "tests/client/Scripts/UIScript/UITraining/Meadow.h"
#include "tests/client/Tour.h"

namespace TestMeadow {

TEST_F(Tour, UITraining) {
  EnterGame(Village::Middle, [](server::Context& context) { BuildingOf(context, duck).trainingLevel = 3; });
  Open(*this);
  Look("meadow");
  const engine::Node& meadow = *View().Scene;
  for (const int32_t pet : {cow, duck}) {
    const float side = pet == cow ? -0.5f : 0.5f;
    Pet(pet).SetTalk(3);
    Pet(pet).node->SetLocalPosition(meadow.LocalPosition() + engine::Vector2{side * meadow.Size().x, 0});
  }
  Look("talk at both ends");
  Train(*this, cow, 1);
  Train(*this, duck, 3);
  RunUntilShown("Bubble1");
  Look("training");
  Press("HandBookBtn");
  Look("book");
}

TEST_F(Tour, UITrainingLate) {
  EnterGame(Village::Late, [](server::Context& context) {
    for (auto& [type, building] : context.player.Get<server::City>().buildings) building.trainingLevel = 10;
  });
  Open(*this);
  Look("full-grown");
}

}  // namespace TestMeadow
