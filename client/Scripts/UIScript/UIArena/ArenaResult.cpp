#include "client/Scripts/UIScript/UIArena/ArenaResult.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIArena.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(ArenaResult, UIBase, FIELD(curTimes), FIELD(curRewardCoin), FIELD(nextRewardCoin), FIELD(getRewardCoin),
          FIELD(Bonus), FIELD(ContinueBtn), FIELD(ExitBtn))

void ArenaResult::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(ContinueBtn, [this] { ClickContinueBtn(); });
  UIUtils::ButtonAddListener(ExitBtn, [this] { ClickExitBtn(); });
}

void ArenaResult::Refresh() {
  const auto* result = Data<ArenaResultData>();
  if (!result) return;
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

void ArenaResult::ClickExitBtn() {
  CloseUIBase();
  NetWorkRequest::ArenaSettle();
  ArenaController::Instance().ShowPrize(resultData.CurRewardsCoin);
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}
