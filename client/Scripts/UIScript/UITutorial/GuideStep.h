#pragma once

#include <cstdint>

// The steps of the guide that features know: they report them done, or behave otherwise while they are pending.
namespace GuideStep {

constexpr int32_t SlideCity = 1004;
constexpr int32_t IntroduceGoals = 2000;
constexpr int32_t AnnounceGoal = 2003;
constexpr int32_t NameVillage = 2006;
constexpr int32_t VisitMeadow = 3001;
constexpr int32_t StartTraining = 3003;
constexpr int32_t OpenMap = 3005;
constexpr int32_t PickFighter = 3007;
constexpr int32_t AwaitTraining = 3009;
constexpr int32_t ChooseGoods = 9004;
constexpr int32_t BuyGoods = 9005;
constexpr int32_t OpenLadder = 11001;
constexpr int32_t HireExplorer = 13004;
constexpr int32_t OpenTower = 14001;
constexpr int32_t StartArenaRun = 16004;

}  // namespace GuideStep
