#include "client/Scripts/UIScript/UIECom/Specialty/Specialty.h"

#include "client/Scripts/ConfigTool/ConfigTool.h"

Specialty::Specialty(const QuenmarkConfig::SpecialtyDefine& row, int32_t num)
    : define(&row), ID(row.ItemID), LV(row.Level), Num(num), PurchasePrice(row.Price) {}

std::string Specialty::Name() const {
  const auto* item = ConfigTool::Instance().ItemTools.GetItemDefineByItemID(ID);
  return item ? item->Description : "";
}

std::shared_ptr<const engine::Sprite> Specialty::SpecialtySprite() const {
  return ConfigTool::Instance().ItemTools.GetSpriteByItemID(ID);
}
