/*
 * Fills one stage's card from its table row and starts a run from it. InitStageData compares the
 * player's GDP with the stage's threshold, which decides between mask and start button. A tap then
 * goes through StartRun, which checks gold and ticket before it sends the request and notes the
 * stage for the later result.
 */
#include "client/Scripts/UIScript/UIArena/ArenaStage.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Request/UIArena.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/FloatTools.h"

COMPONENT(ArenaStage, engine::Component, FIELD(Emblem), FIELD(emblemSprites), FIELD(Name), FIELD(Consume),
          FIELD(CoinBonus), FIELD(MaskGo), FIELD(MaskMsg), FIELD(MaskCoinBonus), FIELD(StartChallengeBtn))

using ConvertTokenTools::UlongConverToTokenNum;

static void StartRun(const QuenmarkConfig::ArenaDefine& stage) {
  const PlayerData& player = *SystemControl::Get<PlayerSystem>()->Player();
  // Gold that just equals the stake is enough. When both gold and ticket are lacking, only the
  // message about gold appears.
  if (player.goldNum < UlongConverToTokenNum(stage.ConsumeCoin)) return Message::PushKey("ArenaNoCoin");
  if (player.ArenaNum <= 0) return Message::PushKey("NoArenaTicket");
  NetWorkRequest::ArenaStart(stage.Id);
  ArenaController::Instance().ArenaStage = stage.Id;
}

void ArenaStage::InitStageData(const QuenmarkConfig::ArenaDefine& stage) {
  // Ids count from 1 and sprites from 0, so stage 3 takes sprite 2; an id without a sprite makes
  // at() throw.
  Emblem->SetSprite(emblemSprites.at(stage.Id - 1));
  Name->SetText(stage.Name);
  Consume->SetText(Localization::Get("ArenaConsumeCoin", UlongConverToTokenNum(stage.ConsumeCoin).TokenCountText()));
  CoinBonus->SetText(Localization::Get("ArenaBonus", FloatTools::PercentText(stage.Bonus)));

  const TokenNum unlockGdp = UlongConverToTokenNum(stage.Unlock);
  isUnlock = SystemControl::Get<PlayerSystem>()->GetGdp() >= unlockGdp;
  MaskGo->SetActive(!isUnlock);
  MaskMsg->SetText(stage.Name + ":" + Localization::Get("ArenaUnlockGdp", unlockGdp.TokenCountText()));
  // Copies the finished text, so CoinBonus has to be set first.
  MaskCoinBonus->SetText(CoinBonus->Text());
  StartChallengeBtn->SetInteractable(isUnlock);
  StartChallengeBtn->node->SetActive(isUnlock);
  // The listener holds a reference to the table row, which must outlive the button's use.
  UIUtils::ButtonAddListener(StartChallengeBtn, [&stage] { StartRun(stage); });
}
