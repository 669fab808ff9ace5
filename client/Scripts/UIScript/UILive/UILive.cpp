#include "client/Scripts/UIScript/UILive/UILive.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/Tools/Carousel.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/Tools/SpineTools.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/UILivePage/UILiveBarrage.h"
#include "client/Scripts/UIScript/UILive/UILivePage/UILiveProps.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/StoryTables.h"

using engine::Tween;

COMPONENT(UILive, UIBase, FIELD(BGImage_1), FIELD(skeletonGraphic), FIELD(UiTimeTxt), FIELD(finalCountTxt),
          FIELD(peopleNumTxt), FIELD(dialogueAni), FIELD(dialogueTxt), FIELD(dialogueSpeed), FIELD(dialogueEase),
          FIELD(scrollRect), FIELD(spawnPool), FIELD(contentNode), FIELD(uiLiveEnter), FIELD(riskValueTxt),
          FIELD(curRiskAnimation), FIELD(riskTxtPool), FIELD(reduceRiskTxt), FIELD(endPosRect), FIELD(livePropsList),
          FIELD(spineParent), FIELD(Hand), FIELD(adsBtn), FIELD(uiLiveCarousel), FIELD(uiliveSpecialtyPrefab))

static LiveModel& RunningShow() { return *LiveController::Instance().liveModel; }

void UILive::Awake() {
  UIBase::Awake();
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &UILive::OnSpvsrSkinChanged>(this);
  UIUtils::ButtonAddListener(adsBtn, [] {
    RunningShow().TimerPause();
    UIManager::Instance().ShowUIForms("UILiveAds");
  });
}

void UILive::SetViewToControl() { LiveController::Instance().uiLive = this; }

void UILive::Refresh() {
  const LiveModel& show = RunningShow();
  UIRoot::Instance()->EnablePageCanvas(false);
  background = quor::Loaded<engine::Sprite>(ConstDefine::UILiveBg);
  BGImage_1->SetSprite(background.asset);
  RefreshTime(show.liveTime);
  finalCountTxt->SetText("");
  RefreshPeopleNumber(0, show.viewers);
  if (!show.superList.empty()) RefreshDialogueTxt(*show.superList.front());
  LoadLiveProps();
  riskValueTxt->SetText(FloatTools::StandardizedPercentValue(show.CurRiskValue));
  RefreshLiveSpecialtyList();
  ShowHost();
  adsBtn->node->SetActive(true);
  ShowHand();
}

void UILive::OnExit() {
  UIRoot::Instance()->EnablePageCanvas(true);
  UIBase::OnExit();
}

void UILive::OnClosing() {
  if (AudioManager* audio = AudioManager::Instance()) audio->AudioClipSource->Stop();
}

void UILive::OnClosed() {
  uiLiveEnter->KillDoTweeen();
  spawnPool->DespawnAll();
  uiLiveCarousel->node->ClearChildren();
  _curValue = 0;
  for (UILiveProps* gift : livePropsList) gift->CloseUI();
  if (assetRequest) assetRequest->Release();
  UIBase::OnClosed();
  BGImage_1->SetSprite(nullptr);
  background = {};
}

void UILive::LoadLiveProps() {
  const auto gifts = ConfigTool::Instance().GetItemDefinesByType(QuenmarkConfig::ItemType::LiveProp);
  if (gifts.size() != livePropsList.size()) return MyLog::LogError("请检查配置表和预设体数量是否一致！直播界面");
  for (size_t i = 0; i < gifts.size(); ++i) livePropsList[i]->SetDefine(*gifts[i]);
}

void UILive::RefreshLiveSpecialtyList() {
  const LiveModel::Lines lines = RandomUtil::RandomSortList(RunningShow().LiveSpecLines);
  size_t count = 0;
  for (const Specialty& stock : EComController::Instance().ecomModel->SpecilatyDic) {
    engine::Node* row = uiliveSpecialtyPrefab->Clone(node);
    uiLiveCarousel->AddChild(row);
    row->SetActive(true);
    row->Get<UILiveSpecialty>()->SetSpecialty(stock, lines.empty() ? "" : lines[count++ % lines.size()]->LineEntry);
  }
}

void UILive::ShowHost() {
  const Supervisor* host = LiveController::Instance().GetSupervisor();
  const auto* figure = host ? host->aniPrefab->GetInChildren<engine::Figure>() : nullptr;
  if (figure) SpineTools::CopySkeletonGraphic(*skeletonGraphic, *figure);
}

void UILive::OnSpvsrSkinChanged(int32_t spvsrID) {
  const Supervisor* host = LiveController::Instance().GetSupervisor();
  if (!host) return;
  if (spvsrID == host->ID) return SpineAnimationTool::ChangeSkin(*skeletonGraphic, host->CurSkinId);
  MyLog::LogColor(FormatText("UILive:换装主管ID与刷新不符！换装主管id:{0}, 刷新页面主管ID:{1}", spvsrID, host->ID),
                  DebugColorType::Yellow);
}

void UILive::ShowHand() { Hand->SetActive(!engine::Settings::Has(handSetting)); }

void UILive::RefreshTime(int32_t time) { UiTimeTxt->SetText(Localization::Get("Seconds", time)); }

void UILive::ShowFinalCount(int32_t time) {
  finalCountTxt->SetText(std::to_string(time));
  finalCountTxt->node->Get<engine::ClipPlayer>()->Play();
}

void UILive::RefreshPeopleNumber(int32_t curValue, int32_t targetValue) {
  Tween::To<int>(
      peopleNumTxt, [curValue] { return curValue; },
      [this](int value) { peopleNumTxt->SetText(Localization::Get("LivePeopleNum", value)); }, targetValue, 0.3f);
}

void UILive::RefreshDialogueTxt(const QuenmarkConfig::LinesDefine& line) {
  dialogueAni->Play();
  dialogueTxt->SetText("");
  Tween::Type(dialogueTxt, line.LineEntry, dialogueSpeed).SetEase(dialogueEase).OnComplete([this] {
    StartJob(PlayExitAni());
  });
}

engine::Job UILive::PlayExitAni() {
  co_await engine::Seconds(RunningShow().LiveLinesWaitTime);
  dialogueAni->Play("LiveDialogue_Exit");
}

UILiveBarrage* UILive::LoadBarrage() {
  engine::Node* line = spawnPool->Spawn(contentNode);
  StartJob(RefreshScrollRect());
  return line->Get<UILiveBarrage>();
}

// The layout takes a frame to make room for the new line.
engine::Job UILive::RefreshScrollRect() {
  co_await engine::NextFrame();
  Tween::To<float>(
      scrollRect, [this] { return scrollRect->VerticalPosition(); },
      [this](float value) { scrollRect->SetVerticalPosition(value); }, 0, 0.2f);
}

void UILive::SendBarrage(const std::string& usrName, const std::string& contentTxt, const std::string& usrNameColor) {
  LoadBarrage()->SendNormalTextView(usrName, contentTxt, usrNameColor);
}

void UILive::SendGift(const std::string& giftName) { LoadBarrage()->SendGift(giftName); }

void UILive::EnterLive(const std::string& usrName) {
  uiLiveEnter->EnterLive(Localization::Get("EnterLiveRoom", usrName));
}

void UILive::FlyReduceRiskValue(float value) {
  engine::Node* gain = riskTxtPool->Spawn("ReduceRiskTxt");
  gain->SetWorldPosition(reduceRiskTxt->WorldPosition());
  gain->Get<engine::Label>()->SetText("+ " + FloatTools::StandardizedPercentValue(value));
  Tween::MoveWorld(gain, endPosRect->WorldPosition(), 1).OnComplete([this, gain] {
    riskTxtPool->Despawn(gain);
    RefreshRisk();
  });
}

// The host blows a kiss when the count has arrived.
void UILive::RefreshRisk() {
  if (!node->ActiveSelf()) return;
  curRiskAnimation->Play();
  const auto show = [this](float value) {
    _curValue = value;
    riskValueTxt->SetText(FloatTools::StandardizedPercentValue(value));
  };
  const auto shown = [this] { return _curValue; };
  Tween::To<float>(riskValueTxt, shown, show, RunningShow().CurRiskValue, 0.3f).OnComplete([this] {
    skeletonGraphic->SetAnimation(0, "kiss", false);
    skeletonGraphic->AddAnimation(0, "idle", true);
  });
}

void UILive::DiamondCallBack() {
  RefreshRisk();
  RunningShow().TimerResume();
  adsBtn->node->SetActive(false);
}

void UILive::AdsCallBack() {
  constexpr int32_t liveBoostTarget = 44;
  SDKTool::OnAdsClickedEvent(liveBoostTarget);
  DiamondCallBack();
}
