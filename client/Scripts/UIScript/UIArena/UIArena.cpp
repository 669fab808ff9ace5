/*
 * Lists the arena's stages as cards and keeps the ticket count and best streak up to date. Refresh
 * rebuilds the cards from the table, while the events WinMaxTimes and ArenaChanged update their
 * labels on their own. The cards live only while the form is open: OnClosed clears them, and the
 * next Refresh makes them again from the template loaded in Awake.
 */
#include "client/Scripts/UIScript/UIArena/UIArena.h"

#include <algorithm>
#include <vector>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIArena/ArenaStage.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Layout.h"
#include "tables/BattleTables.h"

COMPONENT(UIArena, UIBase, FIELD(ContentTrans), FIELD(CloseBtn), FIELD(ArenaTicket), FIELD(WinCount))

void UIArena::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] {
    if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
    CloseUIBase();
  });
  EventCenter::AddListener<EventMsgType::WinMaxTimes, &UIArena::UpdateMaxTimes>(this);
  EventCenter::AddListener<EventMsgType::ArenaChanged, &UIArena::UpdateArenaTicket>(this);
  onEnteredAction = [] { TutorialController::Instance().SetStateMachine(); };
  cardTemplate = quor::Loaded<engine::Template>(ConstDefine::ArenaStagePrefabPath);
}

void UIArena::SetViewToControl() { ArenaController::Instance().UIArena = this; }

void UIArena::Refresh() {
  SetArenaStageView();
  UpdateArenaTicket();
}

void UIArena::OnClosed() {
  UIBase::OnClosed();
  ContentTrans->ClearChildren();
}

void UIArena::SetArenaStageView() {
  // Refresh can run again on an open form; without this the cards would double.
  ContentTrans->ClearChildren();
  if (!cardTemplate) return;
  std::vector<ArenaStage*> cards;
  for (const auto& stage : ConfigHelper::tableConfig->Arena) {
    cards.push_back(cardTemplate->Instantiate(ContentTrans)->Get<ArenaStage>());
    cards.back()->InitStageData(stage);
  }
  // False sorts before true, so locked cards come first, and the stable sort keeps the table's
  // order within each group. With stages 1 to 3 open and 4 and 5 locked this gives 4, 5, 1, 2, 3;
  // moving the last card to the front then makes 3, 4, 5, 1, 2.
  std::ranges::stable_sort(cards, {}, &ArenaStage::isUnlock);
  // Sending each card to the end in turn leaves the nodes in the order of the vector.
  for (const ArenaStage* card : cards) card->node->SetAsLastSibling();
  if (!cards.empty()) cards.back()->node->SetAsFirstSibling();
  // Placed only now, because the layout has to see the final order.
  ContentTrans->Get<engine::Layout>()->Place();
  ContentTrans->SetAnchoredPosition({});
}

void UIArena::UpdateArenaTicket() {
  ArenaTicket->SetText("X" + ToText(SystemControl::Get<PlayerSystem>()->Player()->ArenaNum));
}

void UIArena::UpdateMaxTimes(int32_t maxTimes) { WinCount->SetText(Localization::Get("ArenaWinMaxTimes", maxTimes)); }
