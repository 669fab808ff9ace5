#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIPK/PKItemCell.h"
#include "client/Scripts/UIScript/UIPK/PKTimeCtrl.h"
#include "client/Scripts/UIScript/UIPK/UIPKView.h"

namespace {

constexpr size_t maxPairs = 4;  // the other fighters wait

void Assign(const UIPKView::Cells& cells, const UIPKModel::Side& units) {
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->SetData(i < units.size() ? units[i] : nullptr, i < maxPairs);
}

void MatchPairs(const UIPKView& view, size_t pairs) {
  for (size_t i = 0; i < pairs; ++i) {
    view.OtherObjList[i]->SetBeAttack(view.PlayerObjList[i]);
    view.PlayerObjList[i]->SetBeAttack(view.OtherObjList[i]);
  }
}

void PlayPhase(const UIPKView& view, size_t pairs, void (PKItemCell::*phase)()) {
  for (size_t i = 0; i < pairs; ++i) {
    (*view.OtherObjList[i].*phase)();
    (*view.PlayerObjList[i].*phase)();
  }
}

}  // namespace

void UIPKContorller::Init() {
  model = {};
  BoomList.clear();
}

void UIPKContorller::OnStart(float selfAddition, uint32_t power, PKType pkType, std::function<void(bool)> onEnd) {
  tmpPKType = pkType;
  endCallBack = std::move(onEnd);
  roundCount = 0;
  model.SetOtherData(power);
  model.SetSelfData(selfAddition);
  UIManager::Instance().ShowUIForms("UIPKView");
}

engine::Job UIPKContorller::StartPK() {
  using engine::Seconds;
  RefreshView();
  co_await Seconds(PKTimeCtrl::Instance->ReadyTime);
  view->PKEffect->SetActive(false);
  while (BothSidesStand()) {
    ++roundCount;
    ShowRoundBanner();
    RefreshView();
    co_await Seconds(PKTimeCtrl::Instance->RoundTextTime);
    view->RoundText->SetActive(false);

    const size_t pairs = std::min({model.OtherList.size(), model.PlayerList.size(), maxPairs});
    MatchPairs(*view, pairs);
    PlayPhase(*view, pairs, &PKItemCell::OnReady);
    co_await Seconds(PKTimeCtrl::Instance->PetReadyTime);
    PlayShortSound("pk_charge");
    PlayPhase(*view, pairs, &PKItemCell::StartMove);
    co_await Seconds(PKTimeCtrl::Instance->MoveTime);
    PlayPhase(*view, pairs, &PKItemCell::AttactAni);
    co_await Seconds(PKTimeCtrl::Instance->AttackTime);
    PlayPhase(*view, pairs, &PKItemCell::Attack);
    view->ShowImpact();
    co_await Seconds(PKTimeCtrl::Instance->HurtTime);
    PlayPhase(*view, pairs, &PKItemCell::AttackBack);
    co_await Seconds(PKTimeCtrl::Instance->AttackFlyTime);
    PlayPhase(*view, pairs, &PKItemCell::EndMove);
    co_await Seconds(PKTimeCtrl::Instance->BackTime);  // the walk back
    co_await Seconds(PKTimeCtrl::Instance->BackTime);  // and a rest as long
  }
  RefreshView();
}

bool UIPKContorller::IsFighting() const { return view && view->PKJob.Running(); }

bool UIPKContorller::BothSidesStand() const { return !model.OtherList.empty() && !model.PlayerList.empty(); }

void UIPKContorller::ShowRoundBanner() {
  view->RoundText->SetActive(true);
  view->RoundTextBG->SetActive(roundCount > 1);
  for (engine::Label* label : view->RoundText->GetAllInChildren<engine::Label>()) {
    label->SetText(Localization::Get("PKRound", roundCount));
  }
}

// The survivors move up into the leading cells; without any on one side the fight ends.
void UIPKContorller::RefreshView() {
  view->RoundCount->node->SetActive(roundCount > 0);
  if (!BothSidesStand()) {
    MyLog::Log("--------------->PKEnd");
    return EndPK();
  }
  view->RoundCount->SetText(Localization::Get("PKRound", roundCount));
  Assign(view->PlayerObjList, model.PlayerList);
  Assign(view->OtherObjList, model.OtherList);
}

void UIPKContorller::EndPK() {
  for (const auto& boom : std::exchange(BoomList, {})) {
    if (boom) boom->Destroy();
  }
  roundCount = 0;
  view->PKJob.Stop();
  view->CloseBase();
  RunOnce(endCallBack, model.SelfPower >= model.OtherPower);
}

void UIPKContorller::PlayerHP(int32_t hurt) {
  view->PlayerCurHP -= hurt;
  view->ShowTotals();
}

void UIPKContorller::OtherHP(int32_t hurt) {
  view->OtherCurHP -= hurt;
  view->ShowTotals();
}
