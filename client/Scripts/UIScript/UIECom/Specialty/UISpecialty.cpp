#include "client/Scripts/UIScript/UIECom/Specialty/UISpecialty.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "engine/scene/Type.h"
#include "tables/MarketRules.h"

COMPONENT(UISpecialtyToggle, engine::Component, FIELD(mask), FIELD(specialtySprite), FIELD(specialtyName),
          FIELD(priceTxt), FIELD(SpecBtn), FIELD(Level), FIELD(hot), FIELD(recommend))
COMPONENT(UISpecialty, engine::Component, FIELD(specialtyImage), FIELD(specialtyPrice), FIELD(num),
          FIELD(discountImage))

void UISpecialtyToggle::Awake() {
  UIUtils::ButtonAddListener(SpecBtn, [this] {
    if (curSpecialty) UIManager::Instance().ShowUIForms("UISpecialtyPurchase", *curSpecialty);
  });
}

void UISpecialtyToggle::UpdateInfo(const Specialty* specialty) {
  SpecBtn->SetInteractable(specialty);
  mask->SetActive(!specialty);
  specialtyName->SetText(specialty ? specialty->Name() : "");
  priceTxt->SetText(specialty ? specialty->Price.TokenCountText() : "");
  if (!specialty) return;
  curSpecialty = *specialty;
  specialtySprite->SetSprite(specialty->SpecialtySprite());
  Level->SetText("LV" + std::to_string(specialty->LV));
  recommend->SetActive(specialty->MarketTag == QuenmarkConfig::MarketType::Rise_0);
  hot->SetActive(specialty->MarketTag == QuenmarkConfig::MarketType::Rise_1);
}

void UISpecialty::UpdateInfo(const Specialty& specialty) {
  specialtyImage->SetSprite(specialty.SpecialtySprite());
  num->SetText(std::to_string(specialty.Num));
  specialtyPrice->SetText(specialty.Price.TokenCountText());
  const auto* move = FindMarketMove(*ConfigHelper::tableConfig, specialty.MarketTag);
  discountImage->node->SetActive(move);
  if (move) discountImage->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(move->LableIamge));
}
