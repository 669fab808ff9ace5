#include "client/Scripts/UIScript/UILive/UILivePage/UILiveProps.h"

#include <array>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/Request/UILive.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/UILive.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UILiveProps, engine::Component, FIELD(btn), FIELD(specialtyImage), FIELD(specialtyPrice), FIELD(num))

void UILiveProps::Awake() {
  UIUtils::ButtonAddListener(btn, [this] { OnButtonClicked(); });
  EventCenter::AddListener<EventMsgType::LivePropsChange, &UILiveProps::RefreshNum>(this);
}

void UILiveProps::SetDefine(const QuenmarkConfig::ItemDefine& define) {
  const auto* row = ConfigHelper::tableConfig->GetLivePropsByItemID(define.Id);
  if (!row) return MyLog::LogError("GetLivePropsByItemID failed, ItemID: {0}", define.Id);
  itemDefine = &define;
  curRisk = row->ReduceRisk;
  effect = quor::Loaded<engine::Template>(row->effectSpine);
  specialtyImage->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(define.Id));
  specialtyPrice->SetText(Localization::Get("LivePropsRisk", FloatTools::StandardizedPercentValue(curRisk)));
  RefreshNum();
}

void UILiveProps::RefreshNum() {
  if (itemDefine) num->SetText(std::to_string(SystemControl::Get<PlayerSystem>()->GetItemNumById(itemDefine->Id)));
}

void UILiveProps::OnButtonClicked() {
  if (!itemDefine) return;
  LiveController& live = LiveController::Instance();
  engine::Settings::SetInt(UILive::handSetting, 0);
  live.uiLive->ShowHand();
  if (live.liveModel->CurRiskValue >= 1) return Message::PushKey("LiveIsCertain");
  if (!Ledger().ConsumeItem(itemDefine->Id, 1)) return Message::PushKey("EComPropTips");
  NetWorkRequest::EcomGiveGift(itemDefine->Id);
  SDKTool::OnPropConsumeEvent(itemDefine->Id, "直播带货送礼道具消耗");
  live.uiLive->SendGift(itemDefine->Description);
  live.uiLive->FlyReduceRiskValue(curRisk);
  ShowGiftEffect();
}

// One that still plays is left alone.
void UILiveProps::ShowGiftEffect() {
  if (livePropObj || !effect) return;
  livePropObj = effect->Instantiate(LiveController::Instance().uiLive->spineParent);
  auto* figure = livePropObj->GetInChildren<engine::Figure>();
  if (figure && livePropObj->name == "RedHeartSpine") {
    constexpr std::array redHeartStartAnimation{"idle", "idle_2", "idle_3"};
    figure->startClip = RandomUtil::Pick(redHeartStartAnimation);
    figure->Initialize(true);
  }
  Timer::Register(livePropObj, 3, [played = livePropObj] { played->Destroy(); });
}

void UILiveProps::CloseUI() {
  if (livePropObj) livePropObj->Destroy();
  effect = {};
}
