#include "client/Scripts/UIScript/UIMenu/UIMenuModel.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

const std::vector<QuenmarkConfig::RedDotDefine>& UIMenuModel::DotCfgs() const {
  return ConfigHelper::tableConfig->RedDot;
}

const QuenmarkConfig::RedDotDefine* UIMenuModel::GetDotCfgByModuleType(QuenmarkConfig::ModuleType type) const {
  const auto row = std::ranges::find(DotCfgs(), type, &QuenmarkConfig::RedDotDefine::moduleType);
  return row == DotCfgs().end() ? nullptr : &*row;
}

bool UIMenuModel::GetCharmCityUnlock() const {
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::CharmCity);
  return SystemControl::Get<PlayerSystem>()->GetGdp() >= settings.Int_Arg1;
}

bool UIMenuModel::GetCharmCityClickUnlock() const {
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::CharmCity);
  return SystemControl::Get<PlayerSystem>()->GetGdp() >= settings.Int_Arg0;
}
