/*
 * Runs the contest's entry form: it sorts the available supervisors, pages them as cards, and
 * offers either to join or to buy an entry. Refresh settles the list and the choice before the
 * pages are drawn, because each card compares itself with the contest's chosen ID. The buttons
 * follow the model's counters through RefreshBtnState, which also frees them after a request.
 * Joining and buying both wait for the server, whose answers arrive in BeginContest and
 * BeautyAdCallBack.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Participate/UIBeautyParticipateView.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Participate/UIBeautyCharacter.h"
#include "client/Scripts/UIScript/UICommon/PageDots.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/scene/Type.h"
#include "tables/ServiceTables.h"

COMPONENT(UIBeautyParticipateView, UIBase, FIELD(joinBtn), FIELD(adsBtn), FIELD(backBtn), FIELD(ConsumeDiamondTxt),
          FIELD(countZeroView), FIELD(countDownText), FIELD(totalUnlock), FIELD(loopListView), FIELD(group),
          FIELD(pageDots))

void UIBeautyParticipateView::Awake() {
  using View = UIBeautyParticipateView;
  UIBase::Awake();
  // Read once, so the label, the check in AdReward and the payment in BeautyAdCallBack all use the
  // same price.
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::BeautyContestCount);
  ConsumeDiamondTxt->SetText(ToText(consumeDiamond));
  UIUtils::ButtonAddListener(backBtn, [this] { Close(); });
  UIUtils::ButtonAddListener(joinBtn, [this] { CheckTime(); });
  UIUtils::ButtonAddListener(adsBtn, [this] { AdReward(); });
  EventCenter::AddListener<EventMsgType::CounterSystemRefresh, &View::RefreshBtnState>(this);
  EventCenter::AddListener<EventMsgType::UnlockHiddenSpvsr, &View::RefreshForHiddenSpvsr>(this);
  EventCenter::AddListener<EventMsgType::SpvsrSkinChanged, &View::OnSpvsrSkinChanged>(this);
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &View::OnBeautyContestAddAdPlayFailed>(this);
}

void UIBeautyParticipateView::SetViewToControl() { BeautyContestController::Instance().participateView = this; }

void UIBeautyParticipateView::Refresh() {
  GetSpvsrList();
  BeautyContestController& contest = BeautyContestController::Instance();
  if (OwnedCount() == 0) {
    Message::PushKey("NoBeauty");
  } else if (contest.GameBeautyID == 0) {
    // The search can't come back empty here, since OwnedCount was not 0. As the list is sorted, it
    // finds the most popular supervisor the player owns. An earlier choice is kept, because only
    // an ID of 0 leads here.
    contest.SetGameBeautyID((*std::ranges::find_if(beautyList, &Supervisor::Owned))->ID);
  }
  UpdateScrollViews();
  loopListView->MoveTo(0);
}

void UIBeautyParticipateView::GetSpvsrList() {
  beautyList = SupervisorController::Instance().GetAllAvailableSupervisors();
  // Equal popularity is decided by CompareTo, and a tie there keeps the order in which the
  // supervisors were delivered. With popularities 30, 50 and 30 the 50 leads and CompareTo orders
  // the other two.
  std::ranges::stable_sort(beautyList, [](const Supervisor* a, const Supervisor* b) {
    return a->Popularity != b->Popularity ? a->Popularity > b->Popularity : a->CompareTo(*b) < 0;
  });
}

int32_t UIBeautyParticipateView::OwnedCount() const {
  return static_cast<int32_t>(std::ranges::count_if(beautyList, &Supervisor::Owned));
}

void UIBeautyParticipateView::UpdateScrollViews() {
  RefreshBtnState();
  totalUnlock->SetText(FormatText("{0}/{1}", OwnedCount(), beautyList.size()));
  const int totalPageCount = CountPages(beautyList.size(), ConstDefine::pageSize);
  // The page callback is handed over only once, at Init. Later calls change the page count and
  // refill the pages on show, which is how a new choice or a new supervisor reaches cards that
  // already exist.
  if (loopListView->Initialised()) {
    loopListView->SetCount(totalPageCount, false);
    loopListView->RefreshShown();
  } else {
    loopListView->Init(totalPageCount,
                       [this](engine::ListView& list, int page) { return OnGetItemByIndex(list, page); });
  }
  pageDots->Follow(*loopListView);
}

engine::ListItem* UIBeautyParticipateView::OnGetItemByIndex(engine::ListView& list, int pageIndex) {
  engine::ListItem* page = list.NewItem("BeautyNode");
  const auto& cards = page->node->Get<ListBeautyChar>()->charList;
  // Only logs that the last page has cards to spare. With four cards and ten supervisors, page
  // index 2 gives 3 * 4 = 12 > 10, so two cards have nobody to show.
  if ((pageIndex + 1) * cards.size() > beautyList.size()) MyLog::Log("村花分页多余不显示部分");
  FillPage(cards, pageIndex, beautyList, [this](UIBeautyCharacter& card, const Supervisor* supervisor) {
    // The card joins the group before Show sets its toggle, so the group already knows it when its
    // state changes.
    card.selfToggle->SetGroup(group);
    card.Show(*supervisor, supervisor->ID == BeautyContestController::Instance().GameBeautyID);
  });
  return page;
}

// A closed form reads everything again when it opens.
void UIBeautyParticipateView::RefreshForHiddenSpvsr() {
  if (!ActiveAndEnabled()) return;
  GetSpvsrList();
  UpdateScrollViews();
}

void UIBeautyParticipateView::OnSpvsrSkinChanged(int32_t) {
  if (ActiveAndEnabled()) loopListView->RefreshShown();
}

// Picks one of three states from the counters. With an entry left, joinBtn is shown and enabled;
// with ContestTime 0 and AdTime 2, adsBtn replaces it; with both at 0, joinBtn is shown but
// disabled and countZeroView appears. Without an owned supervisor both buttons are hidden, which
// is also the case while beautyList is still empty.
void UIBeautyParticipateView::RefreshBtnState() {
  UIBeautyContestModel& model = *BeautyContestController::Instance().beautyModel;
  const bool hasBeauty = OwnedCount() > 0;
  const bool hasEntry = model.ContestTime > 0;
  const bool sellsEntry = !hasEntry && model.AdTime > 0;
  joinBtn->node->SetActive(hasBeauty && !sellsEntry);
  joinBtn->SetInteractable(hasEntry);
  adsBtn->node->SetActive(hasBeauty && sellsEntry);
  // Lifts the pause that AdReward set, so a sold entry or a failed ad leaves the button usable if
  // it is still on show.
  if (adsBtn->node->ActiveInHierarchy()) adsBtn->AllowClick();
  countZeroView->SetActive(!hasEntry && !sellsEntry);
  if (hasEntry) model.CheckDot();
}

void UIBeautyParticipateView::RefreshCountDownTime(int32_t timeLeft) {
  countDownText->SetText(TimeUtil::ConvertToHMS(timeLeft));
}

void UIBeautyParticipateView::CheckTime() {
  // Switched off before the request, so that a second tap can't join twice. RefreshBtnState
  // switches it on again while entries are left.
  joinBtn->SetInteractable(false);
  BeautyContestController& contest = BeautyContestController::Instance();
  if (contest.beautyModel->ContestTime > 0) contest.Join();
}

void UIBeautyParticipateView::BeginContest() {
  Close();
  BeautyContestController::Instance().BeginContest();
}

void UIBeautyParticipateView::AdReward() {
  // The check with false comes before the request, and the same call with true follows in
  // BeautyAdCallBack once the server has sold the entry. A failed request therefore never reaches
  // the payment.
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  adsBtn->PauseClick();
  NetWorkRequest::BeautyAd();
}

void UIBeautyParticipateView::BeautyAdCallBack() {
  Ledger().ConsumeDiamond(consumeDiamond, true);
  SDKTool::OnAdsClickedEvent(4);
  MyLog::Log("村花大赛看广告，加1次！");
  RefreshBtnState();
}

void UIBeautyParticipateView::OnBeautyContestAddAdPlayFailed(AdsType adsType) {
  MyLog::Log("村花大赛增加次数失败回调， 广告类型：" + QuenmarkConfig::NameOf(adsType));
  // The event reports failures of other ad types too; only this form's own type concerns its
  // buttons.
  if (adsType == AdsType::BeautyAddCount) RefreshBtnState();
}

void UIBeautyParticipateView::Close() {
  MyLog::Log("参赛页面关闭!");
  CloseUIBase();
}
