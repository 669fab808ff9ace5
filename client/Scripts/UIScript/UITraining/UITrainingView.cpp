#include "client/Scripts/UIScript/UITraining/UITrainingView.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIArena.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/BattleTables.h"
#include "tables/GeneralTables.h"

COMPONENT(UITrainingView, UIBase, FIELD(PVEBtn), FIELD(HandBookBtn), FIELD(ArenaBtn), FIELD(ArenaLock),
          FIELD(ArenaLockText), FIELD(PetCell), FIELD(TrainingGroundList), FIELD(Scene), FIELD(SpineParent),
          FIELD(Hand), FIELD(hintText))

namespace {

constexpr const char* handRetired = "TrainingHand";

bool IsArenaReached() {
  const auto& arenas = ConfigHelper::tableConfig->Arena;
  return !arenas.empty() && SystemControl::Get<PlayerSystem>()->GetGdp() >= arenas.front().Unlock;
}

void OpenArena() {
  UIManager::Instance().ShowUIForms("UIArena");
  NetWorkRequest::ArenaMaxTimes();
}

}  // namespace

void UITrainingView::Awake() {
  UIBase::Awake();
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::Training);
  talkIntervalTime = settings.Int_Arg2;
  talkDailyTime = settings.Int_Arg3;
  UIUtils::ButtonAddListener(PVEBtn, [] { UIManager::Instance().ShowUIForms("UIPVEView"); });
  UIUtils::ButtonAddListener(ArenaBtn, OpenArena);
  UIUtils::ButtonAddListener(HandBookBtn, [] { UIManager::Instance().ShowUIForms("UIHeadBookView"); });
  onEnteredAction = [] {
    TutorialController& guide = TutorialController::Instance();
    // The lesson waits for the end of a training, and only the first ones are short.
    const bool isLessonLate = guide.IsAt(GuideStep::VisitMeadow) && UITrainingController::Instance().model.HasTrained();
    isLessonLate ? guide.GoTo(GuideStep::OpenMap) : guide.SetStateMachine();
  };
  if (!IsArenaReached()) LockArena();
}

void UITrainingView::SetViewToControl() { UITrainingController::Instance().view = this; }

void UITrainingView::LockArena() {
  ArenaBtn->SetInteractable(false);
  ArenaLock->SetActive(true);
  const auto& arenas = ConfigHelper::tableConfig->Arena;
  if (arenas.empty()) return;
  ArenaLockText->SetText(Localization::Get("TrainingArenaLocked", TokenNum(arenas.front().Unlock).TokenCountText()));
  EventCenter::AddListener<EventMsgType::GDPChange, &UITrainingView::UnlockArena>(this);
}

void UITrainingView::UnlockArena() {
  if (!IsArenaReached()) return;
  ArenaBtn->SetInteractable(true);
  ArenaLock->SetActive(false);
  UIPVEController::Instance().model->CheckArenaDot();
  EventCenter::RemoveListener<EventMsgType::GDPChange, &UITrainingView::UnlockArena>(this);
}

void UITrainingView::Refresh() {
  MakePets();
  PlaceTrainings();
  ShowHint();
  Timer::Cancel(talkTimer);
  talkTimer = Timer::RegisterInterval(this, Timer::Endless, nullptr, static_cast<float>(talkIntervalTime),
                                      [this] { LetSomePetTalk(); });
}

void UITrainingView::MakePets() {
  SpineParent->ClearChildren();
  BuildPetList.clear();
  for (const auto& info : UITrainingController::Instance().model.PetInfoList) {
    engine::Node* copy = PetCell->node->Clone(SpineParent);
    copy->name = FormatText("Pet{0}", info->BuildType);
    copy->SetActive(true);
    BuildPetList.emplace_back(copy->Get<BuildPetCtrl>())->SetData(info);
  }
}

void UITrainingView::PlaceTrainings() {
  for (TrainingGround* ground : TrainingGroundList) ground->ReSet();
  for (const auto& [id, training] : UITrainingController::Instance().model.TrainingInfoDic) {
    TrainingGround* ground = FindGround(id);
    BuildPetCtrl* pet = FindPet(training.BuildingTypeID);
    if (ground && pet) {
      ground->SetData(*pet, training.TimeLeft);
    } else {
      MyLog::LogError("Can't show the training of building {0} on ground {1}", training.BuildingTypeID, id);
    }
  }
}

void UITrainingView::ShowHint() {
  const bool isAnyLeft = std::ranges::any_of(BuildPetList, [](const auto& pet) { return !pet->isMaxLevel; });
  hintText->SetText(Localization::Get(isAnyLeft ? "TrainingHint" : "TrainingAllAtTop"));
}

void UITrainingView::LetSomePetTalk() {
  for (BuildPetCtrl* pet : RandomUtil::GetListItems(BuildPetList, 1)) pet->SetTalk(talkDailyTime);
}

// Pets further down the meadow are drawn in front, and the one that is dragged in front of all.
void UITrainingView::LateUpdate() {
  std::vector<BuildPetCtrl*> pets(BuildPetList.begin(), BuildPetList.end());
  std::ranges::stable_sort(
      pets, {}, [](const BuildPetCtrl* pet) { return std::pair(pet->IsDragged(), -pet->node->LocalPosition().y); });
  for (int index = 0; index < std::ssize(pets); ++index) {
    if (SpineParent->Child(index) != pets[index]->node) pets[index]->node->SetSiblingIndex(index);
  }
}

void UITrainingView::OnDisable() {
  Timer::Cancel(talkTimer);
  // These steps wait for something on the meadow: the guide can't go on elsewhere.
  TutorialController& guide = TutorialController::Instance();
  if (!guide.IsAt(GuideStep::StartTraining) && !guide.IsAt(GuideStep::AwaitTraining) && !guide.IsAt(GuideStep::OpenMap))
    return;
  guide.DefeatDone();
  RetireTutorialHand();
}

void UITrainingView::RetireTutorialHand() {
  engine::Settings::SetInt(handRetired, 1);
  ShowTutorialHand();
}

void UITrainingView::ShowTutorialHand() { Hand->SetActive(engine::Settings::GetInt(handRetired) <= 0); }

TrainingGround* UITrainingView::FindGround(int32_t id) const {
  return id >= 1 && id <= std::ssize(TrainingGroundList) ? TrainingGroundList[id - 1].get() : nullptr;
}

BuildPetCtrl* UITrainingView::FindPet(int32_t buildType) const {
  const auto found =
      std::ranges::find(BuildPetList, buildType, [](const auto& pet) { return pet->BuildingInfo->BuildType; });
  return found == BuildPetList.end() ? nullptr : found->get();
}
