/*
 * Carries a building from the press on its sign to the moment it is shown. A press that passes the
 * check sets MakingBuild and pendingSign, hides the sign and sends the request. The answer arrives
 * in NewBuilding, which hands it to the controller or puts the sign back, and CheckPendingSign
 * settles a press whose answer was lost. PlayNewBuilding clears MakingBuild when its smoke is
 * over. ShowHand reads this state, so it is called again after MakingBuild changes and on the gold
 * and guide events.
 */
#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"

// How new buildings come to the city view: hand, sign, request, answer, smoke.

void UIBackGround::OnNewBuildBtnClicked(BuildButton* buildButton,
                                        const QuenmarkConfig::BuildingInitInfoDefine& initInfoDefine) {
  const int32_t id = initInfoDefine.ID;
  auto* pressClip = buildButton->node->Get<engine::ClipPlayer>();
  if (pressClip) pressClip->Play();
  // Tested before MakingBuild, so the details of a sign that can't be built yet open even while
  // another building is under way. Nothing has been changed at this point.
  if (!Buildings().NewOrUpgradeBuild(id, 0, false, 0)) {
    MyLog::Log("木牌升级条件查看");
    return UIManager::Instance().ShowUIForms("UIBuildingDetails", id);
  }
  if (MakingBuild) return MyLog::LogWarning("建筑正在建造过程中 不能建造其他的建筑");

  // Has to be set before ShowHand, which takes the hand away because of it.
  MakingBuild = true;
  pendingSign = buildButton;
  ShowHand();
  PlayShortSound("building_start");
  buildButton->buildBtn->SetInteractable(false);
  // Waits for the press clip to play out; without a clip the delay is 0. The handle is kept for
  // PutSignBack.
  hideSignTimer = Timer::Register(buildButton, pressClip ? pressClip->DefaultLength() : 0,
                                  [buildButton] { buildButton->buildBtn->node->SetActive(false); });
  NetWorkRequest::UpgradeBuilding(Buildings().GetBuildTypeIdById(id));
}

void UIBackGround::NewBuilding(int32_t buildingTypeID, int32_t buildingLevel, uint32_t coinRate) {
  if (!BackGroundController::Instance().NewBuild(buildingTypeID + buildingLevel, coinRate)) return PutSignBack();
  // Cleared only after NewBuild, because PlayNewBuilding compares this sign with the guide's
  // button. MakingBuild stays true until the smoke has gone.
  pendingSign = nullptr;
}

void UIBackGround::PutSignBack() {
  if (!pendingSign) return;
  // The answer can come before the press clip ends. The timer would then hide the sign again just
  // after it was put back.
  Timer::Cancel(hideSignTimer);
  pendingSign->buildBtn->node->SetActive(true);
  pendingSign->buildBtn->SetInteractable(true);
  pendingSign = nullptr;
  MakingBuild = false;
  ShowHand();
}

// A refusal doesn't tell which building it means, so the answer to the last request decides. If only that was lost, the
// new login lists the building.
void UIBackGround::CheckPendingSign() {
  if (!pendingSign || NetWorkMgr::IsAwaiting(ProtoBufType::UpgradeBuilding)) return;
  const int32_t typeId = Buildings().GetBuildTypeIdById(pendingSign->buildId);
  for (const protoDef::building& building : NetWorkRespond::LastLogin().Buildings) {
    // A building listed at level 0 doesn't stand yet, so it counts as not built and the sign goes
    // back.
    if (static_cast<int32_t>(building.buildingid()) != typeId || building.level() == 0) continue;
    return NewBuilding(typeId, 1, building.coinrate());
  }
  PutSignBack();
}

void UIBackGround::PlayNewBuilding(engine::Node* cache, engine::Vector2 pos) {
  smook->SetAnchoredPosition(pos);
  smook->SetActive(true);
  const auto* smoke = smook->Get<engine::Animator>();
  // The building's GDP may begin another chain before the smoke has cleared.
  const TutorialController& guide = TutorialController::Instance();
  // The step is read now and reported when the smoke ends; it is 0 if the guide wasn't pointing at
  // this sign.
  const int32_t guideStep = pendingSign && guide.tmpMybutton == pendingSign->buildBtn ? guide.CurID() : 0;
  // Without an animator the smoke lasts 0 seconds. The Ref is tested only in the callback, which
  // also covers a null `cache`.
  Timer::Register(this, smoke ? smoke->CurrentLength() : 0, [this, guideStep, view = engine::Ref<engine::Node>(cache)] {
    smook->SetActive(false);
    if (view) view->SetActive(true);
    ShowVillagers();
    // Must come before ShowHand, or the hand would stay hidden.
    MakingBuild = false;
    ShowHand();
    TutorialController::Instance().ReportStep(guideStep);
  });
}

void UIBackGround::TutorialListener() {
  EventCenter::AddListener<EventMsgType::GoldChange, &UIBackGround::ShowHand>(this);
  EventCenter::AddListener<EventMsgType::TutorialStatus, &UIBackGround::TutorialShowHand>(this);
}

void UIBackGround::TutorialShowHand(bool isTutor) {
  _showHand = isTutor;
  ShowHand();
}

void UIBackGround::ShowHand() {
  if (handIsDone) return;  // still called by the broadcast in which it stopped to listen
  const BuildingController& buildings = Buildings();
  // Once all production buildings are unlocked the hand is finished for good, and both listeners
  // from TutorialListener are removed.
  if (buildings.GetCurUnlockPbNum() >= buildings.GetPbCount()) {
    handIsDone = true;
    handObj->SetActive(false);
    EventCenter::RemoveListener<EventMsgType::GoldChange, &UIBackGround::ShowHand>(this);
    EventCenter::RemoveListener<EventMsgType::TutorialStatus, &UIBackGround::TutorialShowHand>(this);
    return;
  }
  const BuildButton* sign = _showHand || MakingBuild ? nullptr : NextSign();
  if (sign && buildings.NewOrUpgradeBuild(sign->buildId, 0, false, 0)) {
    // The sign's own position counts from its parent, so the place's position is used.
    AddHand(sign->node->Parent()->AnchoredPosition());
  } else {
    handObj->SetActive(false);
  }
}

BuildButton* UIBackGround::NextSign() const {
  const BackGroundController& city = BackGroundController::Instance();
  // Stops at the first place whose building isn't owned. If that one is shielded the result is
  // null, and no later place is tried: with 0 and 1 built and 2 shielded, the hand stays away even
  // if 3 is free.
  for (size_t i = 0; i < buildBtnList.size(); ++i) {
    const int32_t typeId = city.GetPbTypeIdByLoadOrder(static_cast<int32_t>(i));
    if (Buildings().FindPbModel(typeId)) continue;
    const auto& shielded = ConfigHelper::General(QuenmarkConfig::GeneralType::ShieldBuildTypeID).intList_Arg0;
    const bool isShielded = std::ranges::count(shielded, typeId) > 0;
    return isShielded ? nullptr : buildBtnList[i].get();
  }
  return nullptr;
}

void UIBackGround::AddHand(engine::Vector2 position) {
  handObj->SetActive(true);
  // A place at (100, 20) gets its hand at (150, 10).
  handObj->SetAnchoredPosition(position + engine::Vector2{50, -10});
}
