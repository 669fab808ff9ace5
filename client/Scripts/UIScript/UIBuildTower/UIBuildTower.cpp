#include "client/Scripts/UIScript/UIBuildTower/UIBuildTower.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIBuildTower/TowerItems.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIFriend/UIFriend.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Type.h"
#include "engine/widgets/ListView.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

COMPONENT(UIBuildTower, UIBase, FIELD(closeBtn), FIELD(explainBtn), FIELD(friendBtn), FIELD(buildTowerBtn),
          FIELD(friendTowerBtn), FIELD(selfTowerBtn), FIELD(helpBtn), FIELD(txtTowerTitle), FIELD(txtTowerCount),
          FIELD(txtFriendTowerCount), FIELD(txtCurEarningMsg), FIELD(helpNumTxt), FIELD(mLoopListView),
          FIELD(mLoopListViewBG), FIELD(maskImg), FIELD(topSelfGo), FIELD(bottomSelfGo), FIELD(topFriendGo),
          FIELD(bottomFriendGo), FIELD(topFriendContent), FIELD(buildTowerEffectStartTrans),
          FIELD(buildTowerEffectEndTrans), FIELD(earningTrans))

namespace {

constexpr int32_t floorsInView = 5;  // without scrolling
constexpr float floorHeight = 145;
constexpr float secondsBetweenSounds = 8;

BuildTowerModel& TowerModel() { return BuildTowerController::Instance().buildTowerModel; }

void RequestTowers(RequestState state) { BuildTowerController::Instance().BuildTowerRequest(state); }

}  // namespace

void UIBuildTower::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(explainBtn, [] {
    UIManager::Instance().ShowUIForms("UIDescription", QuenmarkConfig::DescriptionType::BuildTower);
  });
  UIUtils::ButtonAddListener(friendBtn, [this] { ClickFriendBtn(); });
  UIUtils::ButtonAddListener(friendTowerBtn, [] {
    // The friend window would take the answer while it fades.
    if (UIFriend* window = FriendController::Instance().uiFriend) window->FinishClosing();
    RequestTowers(RequestState::FriendData);
  });
  UIUtils::ButtonAddListener(selfTowerBtn, [this] { ClickSelfTowerBtn(); });
  UIUtils::ButtonAddListener(buildTowerBtn, [this] { ClickBuildTowerBtn(); });
  onEnteredAction = [] { TutorialController::Instance().ReportStep(GuideStep::OpenTower); };
}

void UIBuildTower::SetViewToControl() { BuildTowerController::Instance().uiBuildTower = this; }

void UIBuildTower::Refresh() {
  Timer::Cancel(soundTimer);
  soundTimer = Timer::RegisterInterval(this, Timer::Endless, nullptr, secondsBetweenSounds,
                                       [] { PlayShortSound("sound_construction"); });
  SetTopActive(true);
  txtTowerTitle->SetText("");
}

// The background is a cell shorter than the tower, so it passes a little more slowly.
void UIBuildTower::Update() {
  if (TowerModel().isDraw) mLoopListViewBG->SetVerticalPosition(mLoopListView->VerticalPosition());
}

void UIBuildTower::OnDisable() { Timer::Cancel(soundTimer); }

void UIBuildTower::OnClosed() {
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
  _assetRequestTower = {};
  TowerModel().UnloadFriendAsset();
  UIBase::OnClosed();
}

void UIBuildTower::ClickFriendBtn() {
  UIManager::Instance().ShowUIForms("UIFriend");
  RequestTowers(RequestState::FriendData);
}

void UIBuildTower::ClickSelfTowerBtn() {
  RequestTowers(RequestState::SelfRequest);
  txtTowerTitle->SetText("");
}

void UIBuildTower::ClickBuildTowerBtn() {
  BuildTowerController::Instance().BuildSelfTowerRequest();
  SetBuildBtnActive(false);
}

void UIBuildTower::SetTopActive(bool isActive) {
  UIUtils::SetActive(isActive, {topSelfGo, bottomSelfGo, friendBtn->node});
  UIUtils::SetActive(!isActive, {topFriendGo, bottomFriendGo});
}

void UIBuildTower::SetLoopListView() {
  const BuildTowerModel& model = TowerModel();
  mLoopListView->Init(static_cast<int>(model.towerLst.size()),
                      [this](engine::ListView&, int index) { return OnGetItemByIndex(index); });
  mLoopListViewBG->Init(static_cast<int>(model.towerBGLst.size()),
                        [this](engine::ListView&, int index) { return OnGetItemBGByIndex(index); });
  // The friends' panel covers a little more of the sky.
  if (model.tower > floorsInView - model.isFriend) RefreshTower();
  maskImg->node->SetActive(!model.isDraw);
}

void UIBuildTower::RefreshTower() {
  mLoopListView->MoveTo(mLoopListView->Count());
  mLoopListViewBG->MoveTo(mLoopListViewBG->Count());
}

engine::ListItem* UIBuildTower::OnGetItemByIndex(int index) {
  engine::ListItem* item = mLoopListView->NewItem("louImage");
  SetTowerData(*item->node, index);
  return item;
}

engine::ListItem* UIBuildTower::OnGetItemBGByIndex(int index) {
  engine::ListItem* item = mLoopListViewBG->NewItem("bgImage");
  item->node->Get<engine::Image>()->SetSprite(TowerModel().towerBGLst.at(index).sprite);
  return item;
}

// Only finished floors draw their picture; the other cells just take its size.
void UIBuildTower::SetTowerData(engine::Node& itemTower, int towerIndex) {
  const BuildTowerModel& model = TowerModel();
  const TowerData& entry = model.towerLst.at(towerIndex);
  engine::Image& image = *itemTower.Get<engine::Image>();
  image.SetEnabled(entry.towerState == TowerState::Normal);
  image.SetSprite(entry.sprite);
  image.SetNativeSize();

  BuildTowerItem& cell = *itemTower.Get<BuildTowerItem>();
  const bool isUnderConstruction = entry.towerState == TowerState::Spine;
  cell.SetCurNum("");
  cell.SetScheduleGoActive(isUnderConstruction);
  cell.SetSchedule(static_cast<float>(model.curHelpNum), static_cast<float>(model.allHelpNum));
  if (cell.construction) cell.construction->Destroy();
  if (isUnderConstruction) cell.construction = MakeConstruction(itemTower);

  const bool isNew =
      !model.isFriend && towerIndex == model.tower && model.tower > SystemControl::Get<PlayerSystem>()->GetTowerNum();
  if (isNew) itemTower.Get<engine::ClipPlayer>()->Play();

  // A higher floor is drawn over a lower one, whichever way the list moves.
  towerIndex < cacheIndex ? itemTower.SetAsFirstSibling() : itemTower.SetAsLastSibling();
  cacheIndex = towerIndex;
}

void UIBuildTower::ShowBuild() {
  const engine::ListItem* floor = mLoopListView->Shown(TowerModel().tower + 1);
  if (floor) floor->node->Get<engine::ClipPlayer>()->Play();
}

engine::Node* UIBuildTower::MakeConstruction(engine::Node& itemTower) {
  if (!_assetRequestTower) _assetRequestTower = quor::Loaded<engine::Template>(BuildTowerModel::Settings().String_Arg3);
  if (!_assetRequestTower) return nullptr;
  engine::Node* construction = _assetRequestTower->Instantiate(&itemTower);
  construction->SetAnchoredPosition({0, -85});
  construction->SetAsFirstSibling();  // behind the progress bar
  return construction;
}

void UIBuildTower::RefreshTowerCount(int32_t tower) {
  txtTowerCount->SetText(Localization::Get("CurrentTowerCount", tower));
}

void UIBuildTower::SetCurAddition() {
  txtCurEarningMsg->SetText(FormatText("{0}%", SystemControl::Get<PlayerSystem>()->Player()->towerAddition));
}

void UIBuildTower::SetBuildBtnActive(bool isActive) {
  buildTowerBtn->AllowClickIf(isActive);
  buildTowerBtn->node->GetInChildren<engine::Label>()->SetText(
      Localization::Get(isActive ? "BuildTower" : "TowerTomorrow"));
}

void UIBuildTower::SetBuildTowerEffectData() {
  const int32_t tower = TowerModel().tower;
  const int32_t cells = tower <= floorsInView ? tower + 2 : floorsInView;
  buildTowerEffectStartTrans->SetAnchoredPosition({0, static_cast<float>(cells) * floorHeight});
  buildTowerEffectStartTrans->GetInChildren<engine::Particles>()->Play();
  PlayShortSound("sound_fireworks");
  FXManager* effects = FXManager::Instance();
  if (!effects) return;
  effects->DoFlyBuildTowerEffect(buildTowerEffectStartTrans->WorldPosition(), buildTowerEffectEndTrans->WorldPosition(),
                                 [screen = engine::Ref<UIBuildTower>(this)] {
                                   if (screen) screen->BuildTowerShake();
                                 });
}

void UIBuildTower::BuildTowerShake() {
  if (FXManager* effects = FXManager::Instance()) effects->Shake(earningTrans);
  SetCurAddition();
}

void UIBuildTower::SetFriendData(engine::Node& friendGo, const TowerFriend& data, int32_t index) {
  FriendTowerItem& head = *friendGo.Get<FriendTowerItem>();
  head.SetMaskActive(!data.buildingFlag);
  head.SetPlayer(data.player);
  UIUtils::ButtonAddListener(friendGo.Get<MyButton>(), [index] { TowerModel().SelectFriend(index); });
}

void UIBuildTower::InitFriendData(const TowerFriend& data, int32_t index) {
  for (int i = 0; i < topFriendContent->ChildCount(); ++i) {
    topFriendContent->Child(i)->Get<FriendTowerItem>()->SetSelectGoActive(i == index);
  }
  txtTowerTitle->SetText(Localization::Get("FriendTowerTitle", data.player.Name()));
  txtFriendTowerCount->SetText(Localization::Get("CurrentTowerCount", data.building.floor));
  SetHelpBtnActive(data.buildingFlag);
  UIUtils::ButtonAddListener(helpBtn, [this, id = data.player.id] {
    SetHelpBtnActive(false);
    BuildTowerController::Instance().HelpFriendRequest(id);
  });
}

void UIBuildTower::ScrollToFirstHead() { topFriendContent->GetInParents<engine::ScrollView>()->SetOffset({}); }

void UIBuildTower::SetHelpNum(int32_t helpNum) { helpNumTxt->SetText(Localization::Get("HelpFriendNum", helpNum)); }

void UIBuildTower::SetHelpBtnActive(bool isActive) { helpBtn->AllowClickIf(isActive); }
