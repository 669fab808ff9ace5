#pragma once

#include <cstdint>

namespace QuenmarkConfig {

class TableConfig;

// What the power of a production building's pet depends on.
struct PetBuilding {
  int32_t typeID = 0;
  int32_t stage = 0;  // from 1
  int32_t steps = 0;  // the stars of all stages so far
  int32_t trainingLevel = 0;
};

struct PetPower {
  int32_t total = 0;  // with training and addition
  int32_t trainAddition = 0;
  float trainingCoefficient = 0;
  const char* incompleteTable = nullptr;  // a table that lacks a value, which then counts as 0
};

// `addition` is a supervisor's bonus, as a fraction. Client and server each decide a fight by comparing powers, so both
// must use this function.
PetPower GetPetPower(const TableConfig& tables, const PetBuilding& building, float addition);

}  // namespace QuenmarkConfig
