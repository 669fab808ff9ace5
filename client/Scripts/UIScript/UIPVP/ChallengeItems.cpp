/*
 * Fills two kinds of rows for the challenge window, a rival on offer and an entry of the battle
 * log, from the server's messages. Both hand their button to BindFight, passing the text to show
 * without a supervisor and the request to send. A rival's fight goes out as a PKID broadcast,
 * which PVPChallengeController listens for, while a revenge calls that controller directly.
 */
#include "client/Scripts/UIScript/UIPVP/ChallengeItems.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "engine/scene/Type.h"
#include "tables/Utf8.h"

COMPONENT(PVPChallengePlayer, engine::Component, FIELD(headImg), FIELD(nameTxt), FIELD(powerTxt), FIELD(integralTxt),
          FIELD(pkBtn))
COMPONENT(PVPRecordItem, engine::Component, FIELD(headImg), FIELD(nameTxt), FIELD(timeTxt), FIELD(integralTxt),
          FIELD(victoryImg), FIELD(defeateImg), FIELD(challengeBtn))

// The button starts one fight, if the player has a challenge left and a supervisor to lead it.
static void BindFight(MyButton* button, const char* noSupervisorKey, std::function<void()> request) {
  // Worked out when the row is filled, so a later change of the challenge count needs the row
  // filled again.
  button->AllowClickIf(Season().ChallengesLeft() > 0);
  UIUtils::ButtonAddListener(button, [=] {
    if (LiveController::Instance().GetSupervisorId() == 0) return Message::PushKey(noSupervisorKey);
    // Comes after the supervisor check, so a tap that only brings up the message doesn't pause the
    // button.
    button->PauseClick();
    request();
  });
}

// In this list the rivals have one face, whatever their own.
void PVPChallengePlayer::InitData(const protoDef::pvpTarget& target) {
  // Avatar 0 makes LadderCard fall back to supervisor 2; the fight itself uses the target's own
  // avatar.
  LadderCard(target.id(), target.nickname(), 0).Show(*headImg, *nameTxt);
  powerTxt->SetText(Localization::Get("PVPPlayerPower", target.power()));
  integralTxt->SetText(Localization::Get("PVPPlayerIntegral", target.integral()));
  BindFight(pkBtn, "PVPNoSupervisor", [target] { EventCenter::Broadcast<EventMsgType::PKID>(target); });
}

void PVPRecordItem::Init(const protoDef::pvpLog& entry) {
  const PlayerCard rival = LadderCard(entry.id(), entry.nickname(), entry.avatar());
  rival.Show(*headImg, *nameTxt);
  timeTxt->SetText(RepairUtf8(entry.time()));
  integralTxt->SetText(ToText(entry.integral()));
  integralTxt->SetColor(entry.integral() < 0 ? UIUtils::lossColor : UIUtils::gainColor);

  // If the challenger won (true) and the player was the one attacked (true), the two are equal and
  // the player has lost.
  const bool hasWon = entry.victory() != entry.passive();  // `victory` is the challenger's
  const bool canAvenge = entry.passive() && !hasWon && !entry.revenge();
  victoryImg->SetActive(hasWon);
  // One of the three shows: the victory sign, the revenge button for an unavenged defeat as
  // defender, or the defeat sign.
  defeateImg->SetActive(!hasWon && !canAvenge);
  challengeBtn->node->SetActive(canAvenge);
  BindFight(challengeBtn, "PVPRevengeNoSupervisor",
            [rival] { PVPChallengeController::Instance().RevengeRequest(rival); });
}
