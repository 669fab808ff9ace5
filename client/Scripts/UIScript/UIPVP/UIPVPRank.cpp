/*
 * Shows the season's ranking and, on a second tab, the ladder's rules. Refresh sets the player's
 * own place and integral from Season(), opens the ranking tab and calls PVPRankController's
 * SetRankData. The list draws its rows from that controller's pvpTopData, so the entries must be
 * there before a count is set; InitLoopListView gives the list its row maker and SetLoopListView
 * then only changes the count. Events keep the player's own two labels current between refreshes.
 */
#include "client/Scripts/UIScript/UIPVP/UIPVPRank.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/PVPRankController.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/CommonTables.h"

COMPONENT(PVPRankPlayer, engine::Component, FIELD(rankTxt), FIELD(rankLableImg), FIELD(headImg), FIELD(nameTxt),
          FIELD(powerTxt), FIELD(integralTxt))
COMPONENT(UIPVPRank, UIBase, FIELD(btnRank), FIELD(btnRecord), FIELD(btnClose), FIELD(rankGo), FIELD(explainGo),
          FIELD(mySelfRankTxt), FIELD(mySelfIntegralTxt), FIELD(explainTxt), FIELD(mLoopListView))

static void ShowRankTab(MyButton& tab, const char* titleKey, bool isChosen) {
  isChosen ? tab.SelectedClick() : tab.AllowClick();
  // The title is translated first and then put into one of two texts, by whether the tab is
  // chosen.
  tab.node->GetInChildren<engine::Label>()->SetText(
      Localization::Get(isChosen ? "PVPRankColor" : "PVPRecordColorNew", Localization::Get(titleKey)));
}

void PVPRankPlayer::InitData(const protoDef::pvpTarget& player, int32_t place) {
  LadderCard(player.id(), player.nickname(), player.avatar()).Show(*headImg, *nameTxt);
  // Only places 1 to 3 look for a medal; place 4 gets null and its image is hidden. The node is
  // switched both ways, so InitData can run again on a row that showed another place.
  const auto* medal = place <= 3 ? ConfigHelper::tableConfig->GetCharmCityRankByranking(place) : nullptr;
  rankLableImg->node->SetActive(medal != nullptr);
  if (medal) rankLableImg->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(medal->RankPhoto));
  rankTxt->SetText(ToText(place));
  powerTxt->SetText(Localization::Get("PVPPlayerPower", player.power()));
  integralTxt->SetText(Localization::Get("PVPPlayerIntegral", player.integral()));
}

void UIPVPRank::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(btnRank, [this] { ChooseTab(true); });
  UIUtils::ButtonAddListener(btnRecord, [this] { ChooseTab(false); });
  UIUtils::ButtonAddListener(btnClose, [this] { CloseUIBase(); });
  EventCenter::AddListener<EventMsgType::IntegralChange, &UIPVPRank::RefreshIntegralView>(this);
  EventCenter::AddListener<EventMsgType::RankChange, &UIPVPRank::RefreshRankView>(this);
  const auto* rules =
      ConfigHelper::tableConfig->GetDescriptionByDescriptionType(QuenmarkConfig::DescriptionType::Explain);
  if (rules) explainTxt->SetText(rules->DescriptionEntry);
}

void UIPVPRank::SetViewToControl() { PVPRankController::Instance().UIPVPRank = this; }

void UIPVPRank::Refresh() {
  RefreshIntegralView(Season().PVPInfo.integral());
  RefreshRankView(Season().PVPInfo.rank());
  ChooseTab(true);
  PVPRankController::Instance().SetRankData();
}

void UIPVPRank::InitLoopListView(int32_t playerCount) {
  mLoopListView->Init(playerCount, [](engine::ListView& list, int index) -> engine::ListItem* {
    const auto& players = PVPRankController::Instance().pvpTopData;
    // The data may have changed since the count was given, so the index is checked against it.
    // Entry 0 is place 1.
    if (index >= std::ssize(players)) return nullptr;
    engine::ListItem* row = list.NewItem("PVPRankPlayer");
    row->node->Get<PVPRankPlayer>()->InitData(players[index], index + 1);
    return row;
  });
}

// The row maker from InitLoopListView stays in use, so that call must come first. RefreshShown
// renews the rows on screen, since the entries can differ even when the count doesn't.
void UIPVPRank::SetLoopListView(int32_t playerCount) {
  mLoopListView->SetCount(playerCount);
  mLoopListView->MoveTo(0);
  mLoopListView->RefreshShown();
}

void UIPVPRank::ChooseTab(bool isRanking) {
  ShowRankTab(*btnRank, "PVPRankTab", isRanking);
  ShowRankTab(*btnRecord, "PVPRulesTab", !isRanking);
  rankGo->SetActive(isRanking);
  explainGo->SetActive(!isRanking);
}

void UIPVPRank::RefreshRankView(uint32_t rank) { mySelfRankTxt->SetText(Localization::Get("PVPMyRank", rank)); }

void UIPVPRank::RefreshIntegralView(uint32_t integral) {
  mySelfIntegralTxt->SetText(Localization::Get("PVPMyIntegral", integral));
}
