/*
 * Makes the one shared instance on first use and never deletes it, so it outlasts static objects
 * at exit.
 */
#include "client/Scripts/UIScript/Building/BuildingNeeds.h"

BuildingNeeds& BuildingNeeds::Instance() {
  static auto& needs = *new BuildingNeeds;
  return needs;
}
