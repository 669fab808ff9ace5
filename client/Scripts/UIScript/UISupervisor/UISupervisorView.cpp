/*
 * Lays the available supervisors out as cards, one list item for each page, and turns into a
 * picker when the form is opened with a purpose that has a bonus. `Refresh` settles `idType` and
 * `isOnID` first, because the sorting, the cards and the click handler read them, and then builds
 * `supervisorList`, which the counter, the page count and the cards are taken from. Later events
 * redraw the shown page, and the unlock of a hidden supervisor also collects the list again. A
 * click in a picker hands the choice to the system that the purpose stands for and closes the
 * form.
 */
#include "client/Scripts/UIScript/UISupervisor/UISupervisorView.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/UIScript/UICommon/PageDots.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISpvsrCharacter.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UISupervisorView, UIBase, FIELD(backBtn), FIELD(buyBtn), FIELD(loopListView), FIELD(pageDots),
          FIELD(totalUnlock))

namespace {

// The bonus that a picker shows on its cards and sorts them by.
struct PickerBonus {
  IdentityType purpose;
  const char* labelKey;
  // A pointer to the getter, so that the sort and the card text read the same figure.
  float (Supervisor::*value)() const;
};

// Null for the plain roster.
const PickerBonus* BonusFor(IdentityType purpose) {
  // Static, because the caller keeps a pointer to one of the rows after the return.
  static constexpr PickerBonus bonuses[] = {
      {IdentityType::Anchor, "Erisk", &Supervisor::EComRisk},
      {IdentityType::Building, "ProAddition", &Supervisor::ProductAddition},
      {IdentityType::PVE, "PveAddition", &Supervisor::GdpAddition},
      {IdentityType::Enterprise, "EntAddition", &Supervisor::EnterpriseAddition},
  };
  const auto found = std::ranges::find(bonuses, purpose, &PickerBonus::purpose);
  return found == std::end(bonuses) ? nullptr : found;
}

}  // namespace

void UISupervisorView::Awake() {
  UIBase::Awake();
  onEnteredAction = [this] { OnEntered(); };
  onClosedAction = [] { TutorialController::Instance().ReportStep(GuideStep::PickFighter); };
  UIUtils::ButtonAddListener(backBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(buyBtn, [] { UIManager::Instance().ShowUIForms("UISecretShopView"); });
  EventCenter::AddListener<EventMsgType::UnlockHiddenSpvsr, &UISupervisorView::RefreshForHiddenSpvsr>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UISupervisorView::OnSpvsrSkinChanged>(this);
  // An unlocked skin is redrawn in place, while a changed one also takes the roster back to its
  // first page.
  EventCenter::AddListener<EventMsgType::SpvsrSkinUnlocked, &UISupervisorView::UpdateScrollViews>(this);
  SkinController::Instance().Init();
}

void UISupervisorView::SetViewToControl() { SupervisorController::Instance().supervisorView = this; }

void UISupervisorView::Refresh() {
  const auto* purpose = Type<IdentityType>();
  // Opened without a purpose, the form is the plain roster.
  idType = purpose ? *purpose : IdentityType::None;
  const bool isPicker = BonusFor(idType) != nullptr;
  // The plain roster marks nobody, so the id of an earlier picker must not reach the cards.
  if (!isPicker) {
    isOnID = 0;
  } else if (const auto* id = Data<int32_t>()) {
    isOnID = *id;
  }
  buyBtn->node->SetActive(!isPicker);
  // The list comes before the counter and the pages, since both use its size.
  GetSpvsrList();
  UpdateUnlockNumber();
  loopListView->Init(CountPages(supervisorList.size(), ConstDefine::pageSize),
                     [this](auto&, int page) { return OnGetItemByIndex(page); });
  pageDots->Follow(*loopListView);
}

// The greatest bonus comes first, or in the plain roster the owned ones; then the higher rank, then the lower id.
void UISupervisorView::GetSpvsrList() {
  const PickerBonus* bonus = BonusFor(idType);
  const auto key = [bonus](const Supervisor* spvsr) -> float {
    // The float return type turns the owned flag into 1 or 0, so one comparison serves both modes:
    // 1 > 0 puts an owned supervisor before a locked one.
    return bonus ? (spvsr->*bonus->value)() : spvsr->Owned();
  };
  supervisorList = SupervisorController::Instance().GetAllAvailableSupervisors();
  std::ranges::stable_sort(supervisorList, [&](const Supervisor* a, const Supervisor* b) {
    // `CompareTo` decides only between equal keys; a negative result puts `a` first.
    return key(a) != key(b) ? key(a) > key(b) : a->CompareTo(*b) < 0;
  });
}

void UISupervisorView::UpdateUnlockNumber() {
  // Both numbers come from the listed supervisors, not from the whole table: 3 owned of 12 listed
  // gives "3/12".
  const auto owned = std::ranges::count_if(supervisorList, &Supervisor::Owned);
  totalUnlock->SetText(FormatText("{0}/{1}", owned, supervisorList.size()));
}

void UISupervisorView::UpdateScrollViews() {
  UpdateUnlockNumber();
  RefreshPage();
}

void UISupervisorView::ResetScrollViewData() {
  JumpPage(0);
  RefreshPage();
}

// The unlock can change who is listed, so the list, the page count and the dots are brought up to
// date before the redraw.
void UISupervisorView::RefreshForHiddenSpvsr() {
  GetSpvsrList();
  loopListView->SetCount(CountPages(supervisorList.size(), ConstDefine::pageSize), false);
  pageDots->Follow(*loopListView);
  UpdateScrollViews();
}

// The list view asks for whole pages; `FillPage` pairs the cards of a page with their supervisors
// and leaves each pair to `FillCard`.
engine::ListItem* UISupervisorView::OnGetItemByIndex(int pageIndex) {
  engine::ListItem* page = loopListView->NewItem("CharacterNode");
  FillPage(page->node->Get<ListSpvsrChar>()->charList, pageIndex, supervisorList,
           [this](UISpvsrCharacter& card, Supervisor* supervisor) { FillCard(card, *supervisor); });
  return page;
}

// Both modes set every one of these active states, so a card that was filled before keeps nothing
// from its last use.
void UISupervisorView::FillCard(UISpvsrCharacter& card, Supervisor& supervisor) {
  card.Show(supervisor, idType, isOnID);
  const PickerBonus* bonus = BonusFor(idType);
  card.selfbtn->node->SetActive(!bonus);
  card.property->node->Parent()->SetActive(bonus != nullptr);
  card.redDot->SetActive(!bonus && SupervisorController::Instance().HasRedDot(supervisor));
  if (bonus) {
    card.proTxt->SetText(Localization::Get(bonus->labelKey));
    // The same getter as the sort key, so the numbers on the cards fall in the order of the list.
    card.property->SetText(FloatTools::StandardizedPercentValue((supervisor.*bonus->value)()));
  }
  // The supervisor's id is copied into the handler, whereas `isOnID` is read from the form at the
  // time of the click.
  UIUtils::ButtonAddListener(card.multiFuncBtn, [this, id = supervisor.ID] { OnMultiFuncBtnClicked(isOnID, id); });
}

UISpvsrCharacter* UISupervisorView::GetUISpvsrCharacterByID(int32_t id) const {
  if (!ActiveAndEnabled()) return nullptr;
  // Searches the cards that exist under the list view, so a supervisor on a page that hasn't been
  // built isn't found.
  const auto cards = loopListView->node->GetAllInChildren<UISpvsrCharacter>();
  const auto found = std::ranges::find(cards, id, &UISpvsrCharacter::spvsrID);
  return found == cards.end() ? nullptr : *found;
}

int UISupervisorView::GetSpvsrPage(int32_t id) const {
  const auto found = std::ranges::find(supervisorList, id, &Supervisor::ID);
  // The position divided by the page size, rounded down: with four cards a page, position 5 is on
  // page 1, the second one.
  return found == supervisorList.end() ? 0 : static_cast<int>(found - supervisorList.begin()) / ConstDefine::pageSize;
}

// Only the building request uses `dataID`, as the building's type id; the other purposes need just
// the supervisor.
void UISupervisorView::OnMultiFuncBtnClicked(int32_t dataID, int32_t spvsrID) {
  switch (idType) {
    case IdentityType::Anchor: LiveController::Instance().ChangeSupervisor(spvsrID); break;
    case IdentityType::Building: NetWorkRequest::BuildingOnDuty(dataID, spvsrID); break;
    case IdentityType::PVE: UIPVEController::Instance().OnSpvsrDispatch(spvsrID); break;
    default: break;
  }
  CloseUIBase();
}

// A weak guide points at the card of the guide's gift.
void UISupervisorView::OnEntered() {
  TutorialController& guide = TutorialController::Instance();
  guide.SetStateMachine();
  if (idType != IdentityType::None || !guide.isWeakGuide) return;
  // The jump has to come first, because the card can be found only once its page is shown.
  JumpPage(GetSpvsrPage(QuenmarkConfig::giftSupervisorID));
  if (const auto* card = GetUISpvsrCharacterByID(QuenmarkConfig::giftSupervisorID)) guide.OnStart(card->selfbtn, {});
}
