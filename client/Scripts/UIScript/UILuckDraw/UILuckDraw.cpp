#include "client/Scripts/UIScript/UILuckDraw/UILuckDraw.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UILuckDraw.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"

COMPONENT(UILuckDraw, UIBase, FIELD(startBtn), FIELD(closeBtn), FIELD(playAdsBtn), FIELD(endBtn), FIELD(luckItemLst),
          FIELD(selectBG), FIELD(MiddlePos), FIELD(raffleImg), FIELD(bgImage), FIELD(raffleTxt), FIELD(countDownTxt),
          FIELD(endTxt))

static LuckDrawController& Wheel() { return LuckDrawController::Instance(); }
static float AngleOfCell(int32_t cell) { return static_cast<float>((5 - cell) * 45); }

void UILuckDraw::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(startBtn, [this] { ClickLuckDraw(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(playAdsBtn, [this] { ClickPlayAdsBtn(); });
  UIUtils::ButtonAddListener(endBtn, [this] { ClickEndLuckDrawBtn(); });
  Wheel().luckDrawModel.InitLuckDrawData();
  EventCenter::AddListener<EventMsgType::RaffleChanged, &UILuckDraw::OnTicketsChanged>(this);
  EventCenter::AddListener<EventMsgType::LuckDrawInterval, &UILuckDraw::RefreshCountDownTime>(this);
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UILuckDraw::OnLuckyDrawAdPlayFailed>(this);
}

void UILuckDraw::SetViewToControl() { Wheel().uiLuckDraw = this; }

void UILuckDraw::Refresh() {
  BackGroundController::Instance().IsMain = false;
  background = quor::Loaded<engine::Sprite>(ConstDefine::UILuckDrawViewBG);
  bgImage->SetSprite(background.asset);
  InitLuckDrawView();
}

// During a spin the pointer runs a cell ahead of the highlight; then it swings back onto the prize.
void UILuckDraw::Update() {
  LuckDrawController& wheel = Wheel();
  if (wheel.isStart) wheel.StartLuckDraw();
  if (!selectBG->ActiveSelf()) return;
  const float angle = wheel.isStart ? AngleOfCell(wheel.index) - 5 : AngleOfCell(wheel.luckDrawModel.luckDrawPos);
  engine::Tween::RotateShortWay(MiddlePos->node, angle, 0.22f);
}

void UILuckDraw::OnClosed() {
  Wheel().LuckDrawEnd();  // a story talk closes all pop-ups, and a hidden wheel would never reach its prize
  UIBase::OnClosed();
  bgImage->SetSprite(nullptr);
  background = {};
  BackGroundController::Instance().IsMain = true;
}

void UILuckDraw::InitLuckDrawView() {
  MiddlePos->SetAnimation(0, "idle", true);
  engine::Tween::KillAll(MiddlePos->node);
  MiddlePos->node->SetRotation(0);
  SetViewBtnState(true);
  RefreshRaffleProps();
  SelectBGSetParent(0);
  endBtn->SetInteractable(true);
  UIUtils::SetActive(false, {endBtn->node, selectBG});
  RefreshLuckyNum();
}

void UILuckDraw::RefreshRaffleProps() {
  raffleImg->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(static_cast<int32_t>(Wheel().adsCfg->Arg1)));
  raffleTxt->SetText(std::to_string(NetWorkRespond::CachePlayerData()->RaffleNum));
}

// A spin shows the tickets of before it.
void UILuckDraw::OnTicketsChanged() {
  if (!Wheel().isStart) RefreshRaffleProps();
}

void UILuckDraw::RefreshLuckyNum() { SetPlayAdsBtnState(Wheel().luckDrawModel.luckDarwADCount > 0); }

void UILuckDraw::SetViewBtnState(bool isActive) {
  for (const auto& button : {startBtn, playAdsBtn, closeBtn}) button->SetInteractable(isActive);
}

void UILuckDraw::SetPlayAdsBtnState(bool isSetActive) {
  playAdsBtn->SetInteractable(isSetActive && startBtn->Interactable());  // a spin keeps both locked
  endTxt->node->SetActive(Wheel().luckDrawModel.luckDarwADCount < 1);
  countDownTxt->SetText(isSetActive ? Localization::Get("LuckDrawOneMore") : "");
  countDownTxt->node->SetActive(isSetActive);
}

void UILuckDraw::SelectBGSetParent(int32_t index) {
  selectBG->SetParent(luckItemLst.at(index)->node);
  selectBG->SetAnchoredPosition({});
  selectBG->SetAsFirstSibling();
}

void UILuckDraw::ClickLuckDraw() {
  if (NetWorkRespond::CachePlayerData()->RaffleNum <= 0) return UIManager::Instance().ShowUIForms("UIStoreView");
  PlayShortSound("LuckDrawYes");
  NetWorkRequest::LuckDraw();
}

void UILuckDraw::StartLuckDraw() {
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::LuckyDraw);
  SetViewBtnState(false);
  Wheel().curRound = 0;
  Wheel().isStart = true;
  MiddlePos->node->SetRotation(AngleOfCell(0));
  selectBG->SetOpacity(1);
  selectBG->SetActive(true);
  Timer::Register(this, 0.5f, [this] { endBtn->node->SetActive(true); });
}

void UILuckDraw::ClickEndLuckDrawBtn() {
  endBtn->SetInteractable(false);
  SelectBGSetParent(Wheel().luckDrawModel.luckDrawPos);
  Wheel().LuckDrawEnd();
}

void UILuckDraw::ClickPlayAdsBtn() {
  playAdsBtn->PauseClick();
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::LuckDrawGetRaffle, [this] {
    playAdsBtn->AllowClick();
    SDKTool::OnAdsClickedEvent(16);
    NetWorkRequest::LuckDrawAD();
    MyLog::Log("看广告获得抽奖券");
  });
}

void UILuckDraw::RefreshCountDownTime(int32_t time) {
  countDownTxt->node->SetActive(true);
  countDownTxt->SetText(TimeUtil::ConvertToMS(time));
}

void UILuckDraw::OnLuckyDrawAdPlayFailed(AdsType adsType) {
  MyLog::Log("抽奖增加次数广告失败回调， 广告类型：{0}", QuenmarkConfig::NameOf(adsType));
  if (adsType != AdsType::LuckDrawGetRaffle) return;
  playAdsBtn->AllowClick();
  SetPlayAdsBtnState(true);
}
