/*
 * Looks up the current title, the committee's icon and the talk group, and keeps them for the
 * controller to show.
 */
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoModel.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

void UIVillageInfoModel::TitleChange() {
  const TitleSystem& titles = *SystemControl::Get<TitleSystem>();
  const auto* title = titles.GetCurTitleDefine();
  // Without a title the name is emptied, so that no earlier one lingers.
  currentTitleName = title ? title->desc : "";
  const auto* committee = Buildings().GetCurCommitteeDefine();
  // Without a committee row the sprite is reset in the same way.
  currentSprite = committee ? AtlasMgr::Instance().LoadSpriteByAtlas(committee->icon) : nullptr;
  talkGroupNum = ConfigHelper::General(QuenmarkConfig::GeneralType::Village).String_Arg0;
}
