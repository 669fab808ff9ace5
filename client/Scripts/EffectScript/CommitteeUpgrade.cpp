/*
 * Waits 4.33 seconds for the effect, or for the component to be disabled, and then runs Finish,
 * which clears the building transfer flag, has the guide checked, shows the rewards form, destroys
 * the node and releases the asset request.
 */
#include "client/Scripts/EffectScript/CommitteeUpgrade.h"

#include <utility>

#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/scene/Type.h"

COMPONENT(CommitteeUpgrade, engine::Component)

void CommitteeUpgrade::Awake() { StartJob(Play()); }

engine::Job CommitteeUpgrade::Play() {
  co_await engine::Seconds(4.33);
  Finish();
}

// The exchange lets just the first caller through: Destroy can bring on OnDisable, which calls
// this again.
void CommitteeUpgrade::Finish() {
  if (engine::App::Quitting() || std::exchange(finished, true)) return;
  TutorialController::Instance().isBuildingTransfer = false;
  SceneUnlockTalkController::Instance().CheckTutorial();
  UIShowRewardsController::Instance().ShowForm(false);
  node->Destroy();
  if (assetRequest) assetRequest->Release();
}
