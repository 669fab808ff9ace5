#include "client/Scripts/UIScript/UIPK/UIPKModel.h"

#include <algorithm>

#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "tables/BuildingTables.h"

static std::string PetFigureOf(int32_t buildID) {
  const auto* row = Buildings().GetBuildingDefine(buildID);
  return row ? row->PetSpine : "";
}

BuildInfo::BuildInfo(int32_t buildType, int32_t attackValue) : Attack(attackValue), HP(attackValue) {
  constexpr int stages = 11;
  BuildLevel = engine::Random::Range(1, stages + 1);
  BuildID = buildType + BuildLevel;
  SpinePath = PetFigureOf(BuildID);
}

BuildInfo::BuildInfo(const PKPetData& petData)
    : BuildID(petData.BuildID),
      BuildLevel(petData.BuildLevel),
      IsPlayer(true),
      SpinePath(PetFigureOf(petData.BuildID)),
      Attack(petData.Power),
      HP(petData.Power) {}

void UIPKModel::SetSelfData(float addition) {
  PlayerList.clear();
  double power = 0;
  for (const PKPetData& pet : SystemControl::Get<PlayerSystem>()->GetPetList(addition)) {
    PlayerList.push_back(std::make_shared<BuildInfo>(pet));
    power += pet.Power;
  }
  SelfPower = engine::ToInteger<int32_t>(power);
}

void UIPKModel::SetOtherData(uint32_t power) {
  OtherPower = engine::ToInteger<int32_t>(power);
  OtherList.clear();
  const auto& buildings = Buildings().DicPbModels();
  const auto min = engine::ToInteger<int32_t>(static_cast<float>(OtherPower) * 0.1f);
  const auto shares = RandomSplitInteger(OtherPower, static_cast<int32_t>(buildings.size()), min);
  for (size_t i = 0; i < buildings.size(); ++i) {
    OtherList.push_back(std::make_shared<BuildInfo>(buildings[i]->buildTypeId(), shares[i]));
  }
}

// What is left above the minimum is cut at random points.
std::vector<int32_t> UIPKModel::RandomSplitInteger(int32_t sum, int32_t count, int32_t min) {
  if (count <= 0) return {};
  min = std::min(min, sum / count);
  const int32_t rest = sum - count * min;
  std::vector<int32_t> cuts{0, rest};
  for (int32_t i = 1; i < count; ++i) cuts.push_back(engine::Random::Range(0, rest));
  std::ranges::sort(cuts);
  std::vector<int32_t> shares;
  for (int32_t i = 0; i < count; ++i) shares.push_back(cuts[i + 1] - cuts[i] + min);
  return shares;
}
