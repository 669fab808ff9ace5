#include "client/Scripts/UIScript/UISignIn/UISignInView.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UISignIn/UISignInController.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(UISignInView, UIBase, FIELD(weekOne), FIELD(weekTwo), FIELD(signItems), FIELD(weekBtns), FIELD(closeBtn),
          FIELD(dialogue))

void UISignInView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  for (int32_t week = 0; week < std::ssize(weekBtns); ++week) {
    UIUtils::ButtonAddListener(weekBtns[week],
                               [week] { UISignInController::Instance().model.ClickWeekBtnRefreshData(week); });
  }
  EventCenter::AddListener<EventMsgType::SignIn, &UISignInView::RefreshCurrentDay>(this);
  EventCenter::AddListener<EventMsgType::NextDayNotify, &UISignInView::NextDayAction>(this);
}

void UISignInView::SetViewToControl() { UISignInController::Instance().view = this; }

void UISignInView::Refresh() { UISignInController::Instance().model.RefreshData(); }

void UISignInView::OnClosed() {
  UIBase::OnClosed();
  Timer::Cancel(talkTimer);
  HideDialogue();
}

void UISignInView::RefreshCurrentDay() {
  const UISignInController& controller = UISignInController::Instance();
  const UISignInModel& model = controller.model;
  for (int32_t week = 0; week < std::ssize(weekBtns); ++week) {
    week == model.selectWeek ? weekBtns[week]->SelectedClick() : weekBtns[week]->AllowClick();
  }
  weekOne->SetActive(model.selectWeek == 0);
  weekTwo->SetActive(model.selectWeek == 1);
  Timer::Cancel(talkTimer);
  if (weekOne->ActiveInHierarchy()) ScheduleTalk(0.5f);

  for (size_t i = 0; i < model.CurSignInDefines.size(); ++i) {
    const auto& row = *model.CurSignInDefines[i];
    const auto day = static_cast<int32_t>(row.Day);
    const bool isOpen = day == model.signInDay && !controller.isSignIn;
    signItems.at(i)->SignInItemInit(row);
    signItems[i]->SetState(day <= model.signInDay && !isOpen, isOpen);
  }
}

void UISignInView::NextDayAction() { MyLog::Log("签到模块跨天响应 刷新可签到的模块"); }

void UISignInView::ScheduleTalk(float seconds) {
  talkTimer = Timer::Register(this, seconds, [this] { ShowDialogue(); });
}

void UISignInView::ShowDialogue() {
  const auto& row = ConfigHelper::General(QuenmarkConfig::GeneralType::SignIn);
  const float duration =
      RandomUtil::RandomFloat(static_cast<float>(row.RangeInt_Arg0.Min), static_cast<float>(row.RangeInt_Arg0.Max));
  dialogue->SetText(UISignInController::Instance().GetSaberLine());
  dialogue->node->Parent()->SetActive(true);
  Timer::Register(this, duration, [this] { HideDialogue(); });
  ScheduleTalk(duration + RandomUtil::RandomFloat(row.RangeFloat_Arg0.Min, row.RangeFloat_Arg0.Max));
}

void UISignInView::HideDialogue() { dialogue->node->Parent()->SetActive(false); }
