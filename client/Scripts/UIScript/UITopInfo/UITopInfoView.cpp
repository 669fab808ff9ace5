/*
 * Puts values into the bar's labels and pictures, and turns presses of its buttons into forms,
 * server requests or events. Awake subscribes to GDP changes, binds the buttons and then lets
 * TopInfoController do its own setup. The plain setters show what a caller hands them, while the
 * total income and the tower's lock are worked out here from the buildings, the config and the
 * player's GDP. The lock opens once and is then kept in a flag, so later GDP events skip that
 * work.
 */
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIFriend.h"
#include "client/Scripts/Network/Request/UITask.h"
#include "client/Scripts/RedDotOptimized/ReddotUI.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"

COMPONENT(UITopInfoView, UIBase, FIELD(villageInfoBtn), FIELD(plotsInfoBtn), FIELD(luckDrawBtn), FIELD(policyBtn),
          FIELD(buildTowerBtn), FIELD(spvsrBtn), FIELD(UITask_RuneBtn), FIELD(SignBtn), FIELD(StoreBtn),
          FIELD(StoreBtn2), FIELD(dragonBtn), FIELD(CommitteeIcon), FIELD(VillageImage), FIELD(villageTipName),
          FIELD(tokenObj), FIELD(gdpImage), FIELD(goldImage), FIELD(diamondImage), FIELD(gdpText), FIELD(goldText),
          FIELD(diamondText), FIELD(TotalIncome), FIELD(plotsInfoObj), FIELD(taskTipstext), FIELD(plotSuccessAni),
          FIELD(effect), FIELD(boom))

void UITopInfoView::Awake() {
  UIBase::Awake();
  // The controller has listened for longer, so the counters change first.
  EventCenter::AddListener<EventMsgType::GDPChange, &UITopInfoView::SetBuildTowerBtnActive>(this);
  EventCenter::AddListener<EventMsgType::GDPChange, &UITopInfoView::UpdateTotalIncome>(this);
  // Some buttons open a form at once; others go through a method because they first need data from
  // the server or change the bar itself.
  BindButtons();
  // Without a committee building the icon keeps the sprite that it has.
  if (const auto& committee = Buildings().committeeModel) SetCommitteeIcon(committee->buildid);
  // The listener above runs only on a change, so the GDP that the player already has must be
  // tested once by hand.
  SetBuildTowerBtnActive();
  TopInfoController::Instance().InitTopInfoView();
}

void UITopInfoView::BindButtons() {
  // The lambda keeps the pointer and not a copy of the name, so the name must live as long as the
  // button. String literals do.
  const auto open = [](MyButton* button, const char* form) {
    UIUtils::ButtonAddListener(button, [form] { UIManager::Instance().ShowUIForms(form); });
  };
  UIUtils::ButtonAddListener(villageInfoBtn, [this] { VillageInfoClick(); });
  UIUtils::ButtonAddListener(plotsInfoBtn, [this] { PlotsInfoClick(); });
  UIUtils::ButtonAddListener(luckDrawBtn, [] { UIManager::Instance().ShowUIForms("UILuckDraw"); });
  open(policyBtn, "UIPolicyView");
  UIUtils::ButtonAddListener(buildTowerBtn, [this] { OnBuildTowerBtnClicked(); });
  open(spvsrBtn, "UISupervisorView");
  UIUtils::ButtonAddListener(UITask_RuneBtn, [this] { OnUITask_RuneBtnClicked(); });
  UIUtils::ButtonAddListener(SignBtn, [] { UIManager::Instance().ShowUIForms("UISignInView"); });
  open(StoreBtn, "UIStoreView");
  open(StoreBtn2, "UIStoreView");
  UIUtils::ButtonAddListener(dragonBtn, [this] { OnDragonIconBtnClicked(); });
}

// The form is hidden and shown again after its wake, which ends what was playing.
void UITopInfoView::Start() {
  // A height of 0 folds the tip's frame away. tipsState has to say the same, so the two are set
  // together.
  taskTipstext->node->Parent()->SetScale({0, 1});
  tipsState = false;
  ShowPlotInfoObj();
  TopInfoController::Instance().JudgePlot();
}

void UITopInfoView::SetViewToControl() { TopInfoController::Instance().UITopInfoView = this; }

void UITopInfoView::Refresh() {
  TopInfoController::Instance().TopInfoFormRefresh();
  UpdateTotalIncome();
}

// An id without a row in the table leaves the present icon in place.
void UITopInfoView::SetCommitteeIcon(int32_t committeeID) {
  const auto* row = ConfigHelper::tableConfig->GetCommitteeById(committeeID);
  if (row) CommitteeIcon->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row->CommitteeIcon));
}

// The income is computed anew from the buildings on each call, so no caller has to pass it. Awake
// ties this to GDPChange, and Refresh calls it as well.
void UITopInfoView::UpdateTotalIncome() {
  TotalIncome->SetText(Localization::Get("GoldOutPut", Buildings().GetCurPBGold(1).TokenCountText()));
  // The clip is optional: if the parent has no player, only the text changes.
  if (auto* beat = TotalIncome->node->Parent()->Get<engine::ClipPlayer>()) beat->Play();
}

void UITopInfoView::RefreshGoldText(const TokenNum& gold) { goldText->SetText(gold.TokenCountText()); }

void UITopInfoView::RefreshGdpText(const TokenNum& gdp) { gdpText->SetText(gdp.TokenCountText()); }

void UITopInfoView::RefreshDiamondText(int32_t diamond) { diamondText->SetText(std::to_string(diamond)); }

void UITopInfoView::RefreshVillageName(const std::string& str) { villageTipName->SetText(str); }

void UITopInfoView::RefreshVillageImage(std::shared_ptr<const engine::Sprite> sprite) {
  VillageImage->SetSprite(std::move(sprite));
}

void UITopInfoView::SetDragonIconDisplay(bool state) { dragonBtn->node->SetActive(state); }

// Once unlocked, it stays so.
void UITopInfoView::SetBuildTowerBtnActive() {
  // From the unlocking on, each GDP event ends here. That also keeps the friend request below from
  // being sent again, and a later fall of the GDP can't lock the button.
  if (isTowerUnlocked) return;
  const int32_t unlockedFrom = ConfigHelper::General(QuenmarkConfig::GeneralType::BuildTower).Int_Arg2;
  // The limit itself is enough: with Int_Arg2 at 500, a GDP of 499 keeps the lock and 500 opens
  // it.
  isTowerUnlocked = SystemControl::Get<PlayerSystem>()->GetGdp() >= unlockedFrom;
  // A locked button isn't hidden, it only takes no presses; its red dot is held back with it.
  buildTowerBtn->SetInteractable(isTowerUnlocked);
  ReddotUI::Allow(*buildTowerBtn->node, isTowerUnlocked);
  if (isTowerUnlocked) NetWorkRequest::GetFriendApplies();
}

// The panel opens with the answer.
void UITopInfoView::VillageInfoClick() { NetWorkRequest::GetGDPRank(); }

// Opens nothing itself. SelfRequest asks for the player's own tower.
void UITopInfoView::OnBuildTowerBtnClicked() {
  MyLog::LogColor("盖楼，好友按钮点击事件，请求数据", DebugColorType::Red);
  BuildTowerController::Instance().BuildTowerRequest(RequestState::SelfRequest);
}

// Frees what lies unused, but not again with each press.
void UITopInfoView::OnUITask_RuneBtnClicked() {
  NetWorkRequest::GetDailyTask();  // the form opens with the answer
  // Must be tested before the timer is replaced below. Each press starts the 30 seconds again, so
  // presses at 0, 20 and 45 seconds unload only at 0: the second moves the end from 30 to 50, and
  // the third comes before that.
  if (!_unLoadTimer || _unLoadTimer->isDone()) quor::Assets::RemoveAndUnloadUnused();
  Timer::Cancel(_unLoadTimer);
  // It has neither an owner nor a callback, because it serves only as a clock for the next press.
  _unLoadTimer = Timer::Register(nullptr, 30, nullptr);
}

void UITopInfoView::OnDragonIconBtnClicked() {
  // Hidden before the event goes out, so listeners find the icon already gone.
  SetDragonIconDisplay(false);
  EventCenter::Broadcast<EventMsgType::DragonIcon>();
}
