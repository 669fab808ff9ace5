/*
 * Shows the prize after a won fight and turns the player's choice into a request to the server.
 * Refresh fills the labels from the ArenaResultData passed on opening and from the win count in
 * ArenaController, then keeps a copy for the exit button. Both buttons close the form first;
 * continuing asks for the next fight, while leaving settles the run, shows the prize and brings
 * back the main music.
 */
#include "client/Scripts/UIScript/UIArena/ArenaResult.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIArena.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(ArenaResult, UIBase, FIELD(curTimes), FIELD(curRewardCoin), FIELD(nextRewardCoin), FIELD(getRewardCoin),
          FIELD(Bonus), FIELD(ContinueBtn), FIELD(ExitBtn))

void ArenaResult::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(ContinueBtn, [this] { ClickContinueBtn(); });
  UIUtils::ButtonAddListener(ExitBtn, [this] { ClickExitBtn(); });
}

void ArenaResult::SetViewToControl() { ArenaController::Instance().result = this; }

void ArenaResult::Refresh() {
  const auto* result = Data<ArenaResultData>();
  // Without data of this type the labels and the kept copy stay as they were.
  if (!result) return;
  // Copied because ClickExitBtn needs the prize later, when the player leaves.
  resultData = *result;
  curTimes->SetText(Localization::Get("ArenaChallengeTimes", ArenaController::Instance().ChallengeTimes));
  curRewardCoin->SetText(Localization::Get("ArenaCurCoin", result->CurCoin.TokenCountText()));
  nextRewardCoin->SetText(Localization::Get("ArenaNextCoin", result->NextCoin.TokenCountText()));
  getRewardCoin->SetText(Localization::Get("GetArenaCoin", result->CurCoin.TokenCountText()));
  Bonus->SetText(Localization::Get("ArenaWinBonus", FloatTools::PercentText(result->Bonus)));
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeArenaMusic();
}

void ArenaResult::ClickContinueBtn() {
  CloseUIBase();
  NetWorkRequest::ArenaChallenge();
}

// The pop-up only shows the prize; the gold itself comes from the server.
void ArenaResult::ClickExitBtn() {
  CloseUIBase();
  NetWorkRequest::ArenaSettle();
  // The item list takes a whole number, while the text beside it comes from the TokenNum.
  const auto shown = engine::ToInteger<int32_t>(static_cast<double>(resultData.CurRewardsCoin));
  ShowRewardPopUp<ArenaShowRewards>(RewardItemList{{ConstDefine::Coin, shown}}, resultData.CurCoin.TokenCountText());
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}
