#include "client/Scripts/UIScript/UIExplore/DispatchController.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "tables/GeneralTables.h"

bool DispatchModel::IsDispath(const std::shared_ptr<Explorer>& explorer) const {
  return std::ranges::count(DispatchBeastIDLst, explorer) > 0;
}

void DispatchController::Init() {
  dispatchMaxValue = ConfigHelper::General(QuenmarkConfig::GeneralType::Explore).Int_Arg0;
}

void DispatchController::ToggleMember(const std::shared_ptr<Explorer>& explorer) {
  ExplorerList& chosen = DispatchModel.DispatchBeastIDLst;
  const bool wasChosen = std::erase(chosen, explorer) > 0;
  if (!wasChosen && !IsLock()) chosen.push_back(explorer);
}

void DispatchController::SetAutoChoseMemberData() {
  ClearDispathSign();
  for (const auto& explorer : Explorers().FreeExplorerList) ToggleMember(explorer);
}
