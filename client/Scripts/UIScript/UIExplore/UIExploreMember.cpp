#include "client/Scripts/UIScript/UIExplore/UIExploreMember.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerCell.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/ExploreTables.h"

COMPONENT(ExplorerScrollView, MyScrollView)
COMPONENT(UIExploreMember, UIBase, FIELD(CloseBtn), FIELD(HireBtn), FIELD(hireText), FIELD(explorerScrollView),
          FIELD(Camp))

static int32_t HireTickets() { return SystemControl::Get<PlayerSystem>()->GetHireNum(); }

void ExplorerScrollView::Awake() {
  CreatData(Explorers().FreeExplorerList, Localization::Get("ExplorersFree"));
  CreatData(Explorers().IsWorkingExplorerList, Localization::Get("ExplorersWorking"));
  SetDataAction = [this](engine::Node* cell, int section, int index) { FillCell(cell, section, index); };
}

void ExplorerScrollView::FillCell(engine::Node* cell, int section, int index) {
  ExplorerCell* card = cell->Get<ExplorerCell>();
  const auto* explorer = Item(section, index);
  card->SetData(explorer ? *explorer : nullptr);
  card->onClick = [card] { UIManager::Instance().ShowUIForms("UIExploreMemberdetail", card->Explorer); };
}

void UIExploreMember::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(HireBtn, [this] { ClickHireBtn(); });
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  onEnteredAction = [] { TutorialController::Instance().SetStateMachine(); };
  EventCenter::AddListener<EventMsgType::HireChange, &UIExploreMember::ShowHireNum>(this);
}

void UIExploreMember::SetViewToControl() { ExploreController::Instance().UIExploreMember = this; }

void UIExploreMember::Refresh() {
  // The grid shows the two lists that these sort.
  Explorers().GetFreeExplorers();
  Explorers().GetIsWorkingExplorer();
  ShowHireNum();
  explorerScrollView->Refresh();
  const float room = explorerScrollView->Viewport()->Size().y - explorerScrollView->content->Size().y;
  Camp->SetActive(room >= Camp->Size().y);
}

void UIExploreMember::ShowHireNum() { hireText->SetText(FormatText("x{0}", HireTickets())); }

void UIExploreMember::ClickHireBtn() {
  if (Explorers().AllExplorerDic.size() >= QuenmarkConfig::explorerLimit) return Message::PushKey("ExplorersTooMany");
  if (HireTickets() <= 0) {
    Message::PushKey("ExplorerTickeLacked");
    UIManager::Instance().ShowUIForms("UIStoreView");
    return;
  }
  Explorers().HireExplorer([](const auto& explorer) { UIManager::Instance().ShowUIForms("UIHireSuccess", explorer); });
  Refresh();
}
