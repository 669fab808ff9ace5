/*
 * Adds up a pet's power: training first, then the power of the building's level row, then a bonus
 * as a fraction of that sum. A missing row leaves its share at 0 and names its table in
 * incompleteTable, where a later gap replaces an earlier one.
 */
#include "tables/PetPower.h"

#include <algorithm>
#include <cmath>

#include "tables/BuildingTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/PetTables.h"
#include "tables/TableConfig.h"

namespace QuenmarkConfig {

static void AddTraining(const TableConfig& tables, const PetBuilding& building, PetPower& power) {
  const GeneralDefine* general = tables.GetGeneralByGeneral_Type(GeneralType::Training);
  // Stages count from 1 and the list from 0, so stage 0 or one beyond the list is refused before
  // the access.
  if (general && building.stage >= 1 && building.stage <= std::ssize(general->FloatList_Arg0)) {
    power.trainingCoefficient = general->FloatList_Arg0[building.stage - 1];
  } else {
    power.incompleteTable = "General";
  }
  if (const TrainingDefine* training = tables.GetTrainingByLevel(building.trainingLevel)) {
    // Needs the coefficient set above, so the order matters. With 1.5 and an Addition of 25, 37.5
    // gives 37.
    power.trainAddition =
        FloatTools::ToInt32(std::floor(power.trainingCoefficient * static_cast<float>(training->Addition)));
  } else {
    power.incompleteTable = "Training";
  }
}

PetPower GetPetPower(const TableConfig& tables, const PetBuilding& building, float addition) {
  PetPower power;
  if (building.trainingLevel > 0) AddTraining(tables, building, power);
  int64_t own = power.trainAddition;
  const auto row = std::ranges::find_if(tables.ProductBuildingLevel, [&](const auto& level) {
    // Widened before the addition, so the largest steps value cannot overflow.
    return level.TypeID == building.typeID && level.CurrentLevel == int64_t{building.steps} + 1;
  });
  if (row != tables.ProductBuildingLevel.end()) {
    own += row->Power;
  } else {
    power.incompleteTable = "ProductBuildingLevel";
  }
  // The bonus is cut on its own before it is added: 137 with an addition of 0.25 gives 34, and a
  // total of 171.
  const int32_t bonus = FloatTools::ToInt32(addition * static_cast<float>(own));
  power.total = FloatTools::ToInt32(static_cast<double>(own + bonus));
  return power;
}

}  // namespace QuenmarkConfig
