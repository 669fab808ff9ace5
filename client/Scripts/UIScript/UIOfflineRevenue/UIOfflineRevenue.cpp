#include "client/Scripts/UIScript/UIOfflineRevenue/UIOfflineRevenue.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"
#include "tables/ServiceTables.h"

COMPONENT(UIOfflineRevenue, UIBase, FIELD(titleTxt), FIELD(villageContentTxt), FIELD(consumeDiamondTxt),
          FIELD(goldItem), FIELD(diamondBtn), FIELD(adsReceiveBtn), FIELD(normalBtn), FIELD(villageImage),
          FIELD(bgImage), FIELD(doubleRootGo))

void UIOfflineRevenue::ClaimFailed() {
  if (!current) return NetWorkRequest::ReqOfflineIncome();
  current->asksAgain = true;
}

void UIOfflineRevenue::Awake() {
  UIBase::Awake();
  current = this;
  titleTxt->SetText(Localization::Get("OfflineRevenueTitle"));
  UIUtils::ButtonAddListener(diamondBtn, [this] { OnDiamondBtnClicked(); });
  UIUtils::ButtonAddListener(adsReceiveBtn, [this] { OnAdsReceiveBtnClicked(); });
  UIUtils::ButtonAddListener(normalBtn, [this] { OnNormalBtnClicked(); });
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIOfflineRevenue::OnOfflineRevenueAdsPlayFailed>(this);
}

void UIOfflineRevenue::Refresh() {
  if (doubleRootGo->ActiveSelf()) return;  // a reconnection while the badge shows: the form is about to close
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::Offline);
  consumeDiamondTxt->SetText(std::to_string(consumeDiamond));
  if (!background) background = quor::Loaded<engine::Sprite>(ConstDefine::UIOfflineRevenueBG);
  bgImage->SetSprite(background.asset);
  TutorialController::Instance().isOfflineWait = true;
  // A step that was tapped already goes on below this form.
  if (TutorialController::Instance().isTutorialing) TutorialController::Instance().OnForceClose();
  SetButtonsInteractable(true);
  goldItem->ItemSetReward({ConstDefine::Coin, 0}, AmountText());
  const auto* info = ConfigHelper::tableConfig->GetOfflineInfoByID(RandomUtil::RandomInt(1, 3));
  villageImage->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(info->Image));
  villageContentTxt->SetText(info->Content);
}

void UIOfflineRevenue::OnClosing() { TutorialController::Instance().isOfflineWait = false; }

void UIOfflineRevenue::OnClosed() {
  UIBase::OnClosed();
  bgImage->SetSprite(nullptr);
  background = {};
  if (assetRequest) assetRequest->Release();
  if (asksAgain) NetWorkRequest::ReqOfflineIncome();
  DestroySelf();
}

std::string UIOfflineRevenue::AmountText() const {
  const auto* gold = Data<uint64_t>();
  return ConvertTokenTools::UlongConverToTokenNum(gold ? *gold : 0).TokenCountText();
}

void UIOfflineRevenue::OnNormalBtnClicked() {
  Claim(false);
  SetDoubleRootStage(RootStage::Normal);
}

void UIOfflineRevenue::OnAdsReceiveBtnClicked() {
  Claim(false, "广告双倍");
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::OfflineRevenue, [this] {
    NetWorkRequest::ReceiveAdRewards();
    SetDoubleRootStage(RootStage::Double);
    SDKTool::OnAdsClickedEvent(18);
    SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::OfflineRevenue);
  });
}

void UIOfflineRevenue::OnDiamondBtnClicked() {
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  Claim(true);
  SetDoubleRootStage(RootStage::Triple);
}

void UIOfflineRevenue::Claim(bool forDiamonds, const std::string& way) {
  SetBtnStage();
  NetWorkRequest::ReqReceiveOfflineIncome(forDiamonds);
  SDKTool::OnCurrencyOutPutEvent(AmountText(), "领取离线收益获得金币", way, ConstDefine::Coin);
}

void UIOfflineRevenue::SetBtnStage() {
  SetButtonsInteractable(false);
  Timer::Register(this, 3, [this] { SetButtonsInteractable(true); });
}

void UIOfflineRevenue::SetButtonsInteractable(bool value) {
  for (const auto& button : {adsReceiveBtn, diamondBtn, normalBtn}) button->SetInteractable(value);
}

void UIOfflineRevenue::SetDoubleRootStage(RootStage rootStage) {
  if (rootStage == RootStage::Normal) return CloseUI();
  doubleRootGo->Child(1)->Get<engine::Label>()->SetText(rootStage == RootStage::Double ? "X2" : "X3");
  doubleRootGo->SetActive(true);
  Timer::Register(this, 1, [this] {
    NetWorkRequest::GetPlayerCoin();
    doubleRootGo->SetActive(false);
    CloseUI();
  });
}

void UIOfflineRevenue::CloseUI() {
  if (FXManager* effects = FXManager::Instance()) effects->DoFlyGold(goldItem->node->WorldPosition());
  CloseUIBase();
  SceneUnlockTalkController::Instance().CheckTutorial();
}

void UIOfflineRevenue::OnOfflineRevenueAdsPlayFailed(AdsType adsType) {
  MyLog::Log("离线收益广告失败回调， 广告类型：{0}", QuenmarkConfig::NameOf(adsType));
  if (adsType == AdsType::OfflineRevenue) SetButtonsInteractable(true);
}
