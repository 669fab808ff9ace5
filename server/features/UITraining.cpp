#include <algorithm>
#include <map>

#include "protocol/training.pb.h"
#include "server/features/Building.h"
#include "server/features/UIPVE.h"
#include "server/player/Village.h"
#include "tables/GeneralTables.h"
#include "tables/PetTables.h"
#include "tables/TableConfig.h"

namespace server {
namespace {

struct PetTraining {
  uint32_t type = 0;   // of the pet's building
  uint32_t stage = 0;  // of that building at the start
  double endsAt = 0;   // Unix time
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(PetTraining, type, stage, endsAt)
};

struct TrainingGrounds {
  static constexpr const char* saveName = "training";
  std::map<uint32_t, PetTraining> trainings;  // by ground, until they are collected
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(TrainingGrounds, trainings)
};

// Without those whose building has changed its stage since: the client drops them without a request.
std::map<uint32_t, PetTraining>& CurrentTrainings(Context& context) {
  const City& city = context.player.Get<City>();
  auto& trainings = context.player.Get<TrainingGrounds>().trainings;
  std::erase_if(trainings, [&](const auto& entry) {
    const Building* building = city.Find(entry.second.type);
    return !building || building->level != entry.second.stage;
  });
  return trainings;
}

bool IsTrainingGround(const Context& context, uint32_t ground) {
  return ground >= 1 && int64_t{ground} <= context.General(QuenmarkConfig::GeneralType::Training).Int_Arg0;
}

// Only production buildings have one.
bool HasPet(const Context& context, uint32_t type) {
  return context.tables.GetBuildTypeBytypeID(static_cast<int32_t>(type)) != nullptr;
}

void GetTraining(Context& context, const protoDef::getTraining&) {
  protoDef::resGetTraining answer;
  for (auto& [ground, training] : CurrentTrainings(context)) {
    const uint32_t level = context.player.Get<City>().buildings.at(training.type).trainingLevel + 1;
    if (const auto* row = context.tables.GetTrainingByLevel(static_cast<int32_t>(level))) {
      context.Limit(training.endsAt, row->Time);
    }
    protoDef::trainingInfo& info = *answer.add_traininginfo();
    info.set_trainingid(ground);
    info.set_buildingid(training.type);
    info.set_timeleft(context.SecondsUntil(training.endsAt));
  }
  context.Send(answer);
}

void StartTraining(Context& context, const protoDef::startTraining& request) {
  const uint32_t ground = request.trainingid();
  const uint32_t type = request.buildingid();
  if (!IsMeadowOpen(context)) return context.Refuse(protoDef::GDPNotEnough);
  if (!IsTrainingGround(context, ground)) return context.Refuse(protoDef::paramError, "no such ground");
  const Building* building = context.player.Get<City>().Find(type);
  if (!building || !HasPet(context, type)) return context.Refuse(protoDef::buildingNotUnlock);
  auto& trainings = CurrentTrainings(context);
  const auto isInTheWay = [&](const auto& entry) { return entry.first == ground || entry.second.type == type; };
  if (std::ranges::any_of(trainings, isInTheWay)) return context.Refuse(protoDef::training);
  const auto* next = context.tables.GetTrainingByLevel(static_cast<int32_t>(building->trainingLevel + 1));
  if (!next) return context.Refuse(protoDef::trainingLevelMax);

  trainings[ground] = {.type = type, .stage = building->level, .endsAt = context.now + next->Time};
  protoDef::resStartTraining answer;
  answer.set_trainingid(ground);
  answer.set_buildingid(type);
  answer.set_timeleft(static_cast<uint32_t>(next->Time));
  context.Send(answer);
}

void SettleTraining(Context& context, const protoDef::settleTraining& request) {
  auto& trainings = CurrentTrainings(context);
  const auto found = trainings.find(request.trainingid());
  if (found == trainings.end()) return context.Refuse(protoDef::trainingNotExist);
  if (context.now < found->second.endsAt) return context.Refuse(protoDef::trainingNotFinish);

  const uint32_t type = found->second.type;
  trainings.erase(found);
  ++context.player.Get<City>().buildings.at(type).trainingLevel;
  protoDef::resSettleTraining answer;
  answer.set_trainingid(request.trainingid());
  answer.set_buildingid(type);
  context.Send(answer);
}

void TrainAllPets(Context& context, Village) {
  for (auto& [type, building] : context.player.Get<City>().buildings) {
    if (HasPet(context, type)) building.trainingLevel = static_cast<uint32_t>(context.tables.Training.size());
  }
}

}  // namespace

static const Answers trainingAnswers{GetTraining, StartTraining, SettleTraining};
static const VillageShare trainingShare(Village::Late, TrainAllPets);

}  // namespace server
