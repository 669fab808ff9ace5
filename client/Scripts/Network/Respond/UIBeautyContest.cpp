#include "client/Scripts/Network/Request/UIBeautyContest.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Participate/UIBeautyParticipateView.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/PresentController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Present/UIPresentView.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/BeautyStageController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIBeautyStageView.h"
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIHiddenSpvsr.h"
#include "protocol/beautyContest.pb.h"
#include "tables/ServiceTables.h"

namespace NetWorkRespond {

static BeautyContestController& Contest() { return BeautyContestController::Instance(); }

static void RedrawEntryButtons() {
  if (Contest().participateView) Contest().participateView->RefreshBtnState();
}

static void RspBeautyContestTimes(const protoDef::ResGetBeautyContestTimes& answer) {
  Contest().beautyModel->SetContestTime(static_cast<int32_t>(answer.times()));
  RedrawEntryButtons();
}

static void RspGetBeautyAd(const protoDef::resGetBeautyAd& answer) {
  Contest().beautyModel->AdTime = static_cast<int32_t>(answer.adtimes());
  RedrawEntryButtons();
}

static void RspBeautyAd(const protoDef::resBeautyAd& answer) {
  ReceiveMsg();
  Contest().beautyModel->AdTime = static_cast<int32_t>(answer.adtimes());
  Contest().beautyModel->ContestTime = static_cast<int32_t>(answer.times());
  if (Contest().participateView) Contest().participateView->BeautyAdCallBack();
}

static void RspStartBeautyContest(const protoDef::resStartBeautyContest&) {
  ReceiveMsg();
  if (Contest().participateView) Contest().participateView->BeginContest();
}

static void RspBeautySendGift(const protoDef::resBeautySendGift& answer) {
  PresentController::Instance().BeautySendGiftCallBack(static_cast<int32_t>(answer.itemid()));
}

static void RspBeautyIncreasePopularity(const protoDef::resBeautyIncreasePopularity&) {
  Ledger().ConsumeDiamond(DiamondPrice(QuenmarkConfig::AdsInfoType::BeautyContest), true);
}

static void RspSettleBeautyContest(const protoDef::resSettleBeautyContest& answer) {
  ReceiveMsg();
  Contest().beautyModel->BeautyIndex = static_cast<int32_t>(answer.piecesindex());
  Contest().EndBeautyContestCallBack();
}

static void RspGetBeautyHide(const protoDef::resGetBeautyHide& answer) {
  UIBeautyStageView* stages = BeautyStageController::Instance().StageView;
  if (stages) stages->SetHiddenSpvsrBtn(static_cast<int32_t>(answer.wintimes()), answer.reward());
}

static void RspBeautyHideReward(const protoDef::resBeautyHideReward&) {
  ReceiveMsg();
  if (Contest().HiddenSpvsrCallBack) Contest().HiddenSpvsrCallBack();
}

static const Handlers contestHandlers{RspBeautyContestTimes,  RspGetBeautyAd,    RspBeautyAd,
                                      RspStartBeautyContest,  RspBeautySendGift, RspBeautyIncreasePopularity,
                                      RspSettleBeautyContest, RspGetBeautyHide,  RspBeautyHideReward};

static void EntryFailed() {
  RedrawEntryButtons();
  NetWorkRequest::GetBeautyContestTimes();
}

static void GiftFailed() {
  if (UIPresentView* gifts = PresentController::Instance().presentView) gifts->ShowPresents();
}

static void HiddenRewardFailed() {
  if (UIBeautyStageView* stages = BeautyStageController::Instance().StageView) stages->spvsrInfo->Hide();
  NetWorkRequest::GetBeautyHide();
}

static const Failure contestFailures[] = {
    {{ProtoBufType::StartBeautyContest, ProtoBufType::BeautyAd}, EntryFailed},
    {ProtoBufType::StartBeautyContest, [] { Contest().OnStartFailed(); }},
    {ProtoBufType::BeautySendGift, GiftFailed},
};
static const Loss hiddenRewardLoss(ProtoBufType::BeautyHideReward, HiddenRewardFailed);

static const Refusal settlementRefusal(ProtoBufType::SettleBeautyContest, [] { Contest().OnSettlementRefused(); });

}  // namespace NetWorkRespond
