#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "tables/SupervisorTables.h"

void PlayerCard::Show(engine::Image& head, engine::Label& name) const {
  name.SetText(Name());
  const auto* row = avatar ? ConfigHelper::tableConfig->GetSupervisorById(avatar) : nullptr;
  if (!row) row = ConfigHelper::tableConfig->GetSupervisorById(1);
  if (row) head.SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row->resultImg));
}
