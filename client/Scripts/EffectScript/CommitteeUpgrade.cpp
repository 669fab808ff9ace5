#include "client/Scripts/EffectScript/CommitteeUpgrade.h"

#include <utility>

#include "client/Scripts/UIScript/TutorialHooks.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/scene/Type.h"

COMPONENT(CommitteeUpgrade, engine::Component)

void CommitteeUpgrade::Awake() { StartJob(Play()); }

engine::Job CommitteeUpgrade::Play() {
  co_await engine::Seconds(4.33);
  Finish();
}

void CommitteeUpgrade::Finish() {
  if (engine::App::Quitting() || std::exchange(finished, true)) return;
  TutorialHooks& guide = TutorialHooks::Instance();
  guide.isBuildingTransfer = false;
  guide.CheckTutorial();
  UIShowRewardsController::Instance().ShowForm(false);
  node->Destroy();
  if (assetRequest) assetRequest->Release();
}
