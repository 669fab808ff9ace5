/*
 * Shows the locked ladder's picture with the GDP that opens it. Refresh loads the picture each
 * time and pauses a pending unload, which could otherwise take it away while shown. OnDisable
 * takes it off the image and has a timer drop it later.
 */
#include "client/Scripts/UIScript/UIPVP/UIPVPMask.h"

#include <cstdint>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIPVE/DelayUnloadSprite.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/TokenNum.h"

COMPONENT(UIPVPMask, UIBase, FIELD(unlockCharmCityTxt), FIELD(Mask))

void UIPVPMask::Refresh() {
  if (unloadTimer) unloadTimer->Pause();
  picture = quor::Loaded<engine::Sprite>(ConstDefine::PVPMask);
  Mask->SetSprite(picture.asset);
  const int32_t gate = ConfigHelper::General(QuenmarkConfig::GeneralType::CharmCity).Int_Arg1;
  unlockCharmCityTxt->SetText(Localization::Get("UnlockPVPGDP", ConvertTokenTools::ConverToString(gate)));
  PlayShortSound("pvpLock");
}

void UIPVPMask::OnDisable() {
  if (!picture || !Mask) return;
  Mask->SetSprite(nullptr);
  // The form may be gone when the timer fires, so the callback holds a Ref and tests it.
  unloadTimer = DelayUnloadSprite::UnloadSprite(unloadTimer, [form = engine::Ref(this)] {
    if (form) form->UnloadSprite();
  });
}

void UIPVPMask::UnloadSprite() {
  unloadTimer->Pause();
  picture = {};
  quor::Assets::RemoveUnusedAssets();
}
