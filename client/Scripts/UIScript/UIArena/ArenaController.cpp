/*
 * Carries an arena run on the client from the paid ticket to its last fight. BeginRun swaps the
 * arena form for the fight panel, and ShowWin or ShowLoss then updates the count of wins and opens
 * what the player sees next. ArenaStage must be set before ShowWin, which looks up the bonus by
 * it.
 */
#include "client/Scripts/UIScript/UIArena/ArenaController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIArena/ArenaResult.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEPanelInfo.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "tables/BattleTables.h"

void ArenaController::BeginRun() {
  constexpr int32_t ticket = 7003;
  Ledger().ConsumeItem(ticket, 1);
  UIManager::Instance().CloseUIForms("UIArena");
  UIManager::Instance().ShowUIForms("UIPVEPanelInfo", PanelType());
}

bool ArenaController::IsBetweenFights() const {
  const UIPVEPanelInfo* panel = UIPVEController::Instance().infoView;
  return IsShown(result) || (IsShown(panel) && panel->IsArena());
}

void ArenaController::ShowWin(uint64_t prize, int32_t maxTimes) {
  // Raised before the form opens, since ArenaResult::Refresh shows this count.
  ++ChallengeTimes;
  const auto* stage = ConfigHelper::tableConfig->GetArenaById(ArenaStage);
  const float bonus = stage ? stage->Bonus : 0;
  const TokenNum coin = ConvertTokenTools::UlongConverToTokenNum(prize);
  // The next prize is the present one times 1 + bonus: with a prize of 1000 and a bonus of 0.5 the
  // form shows 1000 now and 1500 next. An unknown stage counts as bonus 0, so both are equal.
  UIManager::Instance().ShowUIForms("ArenaResult", ArenaResultData{prize, coin, coin * (bonus + 1), bonus});
  ShowRewardPopUp<UIPlotsSuccessShowRewardsOneBtn>(Localization::Get("PKSuccessLinesStr"));
  EventCenter::Broadcast<EventMsgType::WinMaxTimes>(maxTimes);
}

void ArenaController::ShowLoss() {
  ChallengeTimes = 0;
  ShowRewardPopUp<UIPlotsFailuerShowRewards>(RewardItemList(), Localization::Get("ArenaFailureStr"),
                                             Localization::Get("PKFailureLinesStr"));
  NetWorkRequest::GetPlayerCoin();
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}
