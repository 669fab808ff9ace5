/*
 * Shows the island page: its conditions while locked, otherwise the open island. Refresh reads the
 * bool the page was opened with and ShowLockScene picks the side. The open side hides the pop-ups,
 * fills in the figures and then offers the daily gold, with an introduction first on a new device.
 * Figures are read afresh from the model and the player's data at each update, and the events
 * registered in Awake run the same updates. The lock's picture is held by an asset request,
 * released with a delay once the open island is disabled.
 */
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentView.h"

#include <string>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/IslandBuildingView.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/IslandPanels.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPVE/DelayUnloadSprite.h"
#include "client/Scripts/UIScript/UIShowRewards/CityRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/Settings.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Slider.h"
#include "tables/FloatTools.h"
#include "tables/TableConfig.h"

COMPONENT(UIIslandDevelopmentView, UIBase, FIELD(CloseBtn), FIELD(LockScene), FIELD(LockTipsWindow), FIELD(Mask),
          FIELD(UnlockScene), FIELD(SceneLevel), FIELD(ExpSlider), FIELD(ExpText), FIELD(EarningsText),
          FIELD(PropNumText), FIELD(FragmentNumText), FIELD(Buildings), FIELD(getRewardBtn), FIELD(Smook),
          FIELD(Effect), FIELD(BuildingTipsWindow), FIELD(upgradeTitleText), FIELD(upgradeCost), FIELD(upgradeHint),
          FIELD(CloseBuildingTipsWindowBtn), FIELD(SceneUpgradeTipsWindow), FIELD(number), FIELD(number2),
          FIELD(CloseUpgradeWindow), FIELD(IslandInfoBtn), FIELD(IslandInfoPanel))

namespace {

constexpr const char* introductionSeen = "IslandFirst";
// The sun god's lines appear after 2.5 seconds, which leaves 6.5 to read them.
constexpr float sunGodSeconds = 9;

UIIslandDevelopmentModel& IslandModel() { return UIIslandDevelopmentController::Instance().model; }

template <class PopUp>
void ShowDailyGift(RewardItemList gift, ShowRewardsItemType place) {
  ShowRewardPopUp<PopUp>(std::move(gift), place, ClaimButtons());
}

}  // namespace

void UIIslandDevelopmentView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseLockTipsWindow(); });
  UIUtils::ButtonAddListener(CloseBuildingTipsWindowBtn, [this] { BuildingTipsWindow->SetActive(false); });
  UIUtils::ButtonAddListener(getRewardBtn, [this] { OnGetRewardBtnClick(); });
  UIUtils::ButtonAddListener(IslandInfoBtn, [this] { IslandInfoPanel->SetActive(IslandModel().Level > 0); });
  UIUtils::ButtonAddListener(CloseUpgradeWindow, [this] { SceneUpgradeTipsWindow->SetActive(false); });
  using View = UIIslandDevelopmentView;
  EventCenter::AddListener<EventMsgType::IslandProp, &View::UpdateUIInfo>(this);
  EventCenter::AddListener<EventMsgType::IslandFragment, &View::UpdateUIInfo>(this);
  EventCenter::AddListener<EventMsgType::IslandUpgrade, &View::ShowSceneUpgradeTipsWindow>(this);
  EventCenter::AddListener<EventMsgType::IslandBuildUpgrade, &View::UpdateBuildingInfo>(this);
  EventCenter::AddListener<EventMsgType::IslandBuildUpgrade, &View::UpdateUIInfo>(this);
}

void UIIslandDevelopmentView::OnDisable() {
  // Until the island has been shown open, the lock's picture stays loaded for the next opening.
  if (!isRefresh) return;
  Mask->SetSprite(nullptr);
  // The callback runs later, when this view may be gone, so it tests its reference first. The
  // timer is kept so that ShowLockScene can pause it.
  unloadSpriteTimer = DelayUnloadSprite::UnloadSprite(unloadSpriteTimer, [view = engine::Ref(this)] {
    if (view) view->ReleaseAssetRequest();
  });
}

void UIIslandDevelopmentView::SetViewToControl() { UIIslandDevelopmentController::Instance().view = this; }

void UIIslandDevelopmentView::Refresh() {
  // Without data the page counts as locked.
  const bool* isUnlock = Data<bool>();
  ShowLockScene(isUnlock && *isUnlock);
}

void UIIslandDevelopmentView::ShowLockScene(bool isUnLock) {
  LockScene->SetActive(!isUnLock);
  UnlockScene->SetActive(isUnLock);
  if (!isUnLock) return ShowLockTipsWindow();
  isRefresh = true;
  // A release still pending from the last OnDisable must not run while the page is open again.
  if (unloadSpriteTimer) unloadSpriteTimer->Pause();
  OnReset();
  ShowPropReward();
}

void UIIslandDevelopmentView::ShowLockTipsWindow() {
  LockTipsWindow->Init(IslandModel());
  // A held request means the picture has been loaded already. A second load would overwrite the
  // handle through which ReleaseAssetRequest lets it go.
  if (maskAssetRequest) return;
  Mask->SetSprite(quor::Assets::LoadAsset<engine::Sprite>(ConstDefine::IslandMask, maskAssetRequest));
}

// The menu has switched the city off for this page.
void UIIslandDevelopmentView::CloseLockTipsWindow() {
  CloseUIBase();
  if (UIMenu* menu = MenuController::Instance().menuView) menu->OnBuildingClicked();
}

void UIIslandDevelopmentView::ReleaseAssetRequest() {
  // The member is emptied as it is read, so a repeated call releases nothing twice and a later
  // lock page loads the picture again. Unused assets are swept only after the release.
  if (const auto request = std::exchange(maskAssetRequest, nullptr)) request->Release();
  quor::Assets::RemoveUnusedAssets();
}

void UIIslandDevelopmentView::OnReset() {
  UIUtils::SetActive(false, {SceneUpgradeTipsWindow, IslandInfoPanel, BuildingTipsWindow});
  UpdateUIInfo();
  UpdateBuildingInfo();
  UpdateProductBuildingInfo();
}

void UIIslandDevelopmentView::UpdateUIInfo() {
  const UIIslandDevelopmentModel& model = IslandModel();
  const PlayerData& player = *SystemControl::Get<PlayerSystem>()->Player();
  SceneLevel->SetText(std::to_string(model.Level));
  // The range goes in before the value, so the value is set against the current level's maximum.
  // The text then reads the value back from the slider, so that number and bar agree.
  ExpSlider->SetMax(static_cast<float>(model.CurLevelMaxExp));
  ExpSlider->SetValue(static_cast<float>(model.cumulativeConsumption));
  ExpText->SetText(std::to_string(FloatTools::ToInt32(ExpSlider->Value())) + "/" +
                   std::to_string(model.CurLevelMaxExp));
  EarningsText->SetText(FloatTools::PercentText(model.CurProfit) + "%");
  FragmentNumText->SetText(std::to_string(player.FragmentNum));
  PropNumText->SetText(std::to_string(player.IslandProp));
}

// Before the first information every building would look unbuilt.
void UIIslandDevelopmentView::UpdateBuildingInfo() {
  if (IslandModel().Level == 0) return;
  const auto& rows = ConfigHelper::tableConfig->IslandBuildingInitInfo;
  // Cells and table rows are paired by position, and the shorter list ends the loop: with five
  // cells and four rows the fifth cell is left as it was.
  for (size_t i = 0; i < Buildings.size() && i < rows.size(); ++i)
    Buildings[i]->UIInit(*this, IslandModel(), rows[i].ID);
}

void UIIslandDevelopmentView::UpdateProductBuildingInfo() {
  getRewardBtn->node->SetActive(IslandModel().Level > 0 && !IslandModel().isGetSkinFragments);
}

// The order of the checks matters: the introduction comes before the gold and calls this method
// again when it ends, and by then its setting lets the call through to the claim.
void UIIslandDevelopmentView::ShowPropReward() {
  if (IslandModel().Level == 0) return;
  if (engine::Settings::GetInt(introductionSeen) == 0) return PlayIntroduction();
  if (IslandModel().isGetGold) return;
  // The pop-up waits for the server's grant, and the rewards are read only then. The callback
  // captures nothing, so it does not depend on this view still being there.
  IslandModel().GetReceiveIslandGold(
      [] { ShowDailyGift<IslandGoldBarShowReward>(IslandModel().GetRrwards(), ShowRewardsItemType::BottomReward); });
}

// Only the first level has a talk, and a player on a new device may be past it.
void UIIslandDevelopmentView::PlayIntroduction() {
  // Marked as seen before anything plays; otherwise the ShowPropReward at the end would start the
  // introduction over again.
  engine::Settings::SetInt(introductionSeen, 1);
  const auto* row = IslandModel().GetCurIslandLevelDefine();
  const bool hasTalk = row && !row->topic_front.empty();
  if (hasTalk)
    UITalkController::Instance().model.AddTalkData({row->topic_front, row->names_front, row->names_front_ID});
  UIManager::Instance().ShowUIForms("UIIslandGodSun");
  Timer::Register(this, sunGodSeconds, [this, hasTalk] {
    UIManager::Instance().CloseUIForms("UIIslandGodSun");
    if (!hasTalk) return ShowPropReward();
    // Set before the talk opens, so that it is in place however soon the talk ends. Without a talk
    // the gold follows straight after the sun god.
    UITalkController::Instance().talkEndCallBack = [this] { ShowPropReward(); };
    UIManager::Instance().ShowUIForms("UITalkView");
  });
}

void UIIslandDevelopmentView::OnGetRewardBtnClick() {
  IslandModel().GetReceiveSkinFragments([this] {
    ShowDailyGift<IslandShowRewardProp>(IslandModel().GetPiecesRrwards(), ShowRewardsItemType::MiddleReward);
    UpdateProductBuildingInfo();
  });
}

void UIIslandDevelopmentView::ShowBuildingTipsWindow(int32_t cost, bool isUnlock) {
  upgradeTitleText->SetText(Localization::Get(isUnlock ? "IslandBuild" : "IslandUpgrade"));
  upgradeCost->SetText(std::to_string(cost));
  // Exactly enough is enough: 50 bars against a cost of 50 give the second text.
  upgradeHint->SetText(Localization::Get(IslandModel().GoldBars() < cost ? "IslandBarsLacked" : "IslandBarsEnough"));
  BuildingTipsWindow->SetActive(true);
}

void UIIslandDevelopmentView::ShowSceneUpgradeTipsWindow() {
  const auto* row = IslandModel().GetCurIslandLevelDefine();
  if (!row) return;
  number->SetText(FloatTools::PercentText(IslandModel().CurProfit) + "% ");
  number2->SetText(DailyFragmentsText(*row));
  SceneUpgradeTipsWindow->SetActive(true);
}

// Three steps of 0.2 seconds swell the bar to 1.3, shrink it to 0.8 and bring it back to 1.0, so
// it ends at its normal size.
void UIIslandDevelopmentView::ShowSliderAni() {
  auto pulse = engine::Tween::Sequence(this);
  for (const float scale : {1.3f, 0.8f, 1.0f})
    pulse.Append(engine::Tween::Scale(ExpSlider->node, {scale, scale}, 0.2f));
}
