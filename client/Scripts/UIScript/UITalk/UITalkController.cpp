/*
 * Steps through the talk at the front of the queue and ends it when no line is left or the player
 * skips. The index isn't raised here: the form does that when a line is complete, so a step during
 * the typing hands over the same line again, which completes it.
 */
#include "client/Scripts/UIScript/UITalk/UITalkController.h"

#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITalk/UITalkView.h"
#include "engine/base/Time.h"

void UITalkModel::SetTalkIndex(size_t value) {
  MyLog::Log("Plot Current TalkIndex:{0}", _talkIndex);
  _talkIndex = value;
}

void UITalkController::Play(UITalkModel::TalkData talk, std::function<void()> onEnd) {
  model.AddTalkData(std::move(talk));
  talkEndCallBack = std::move(onEnd);
  UIManager::Instance().ShowUIForms("UITalkView");
}

void UITalkController::OpenViewStartPlotTalk() {
  model.TalkIndexReset();
  OpenViewGoNextTalkStep();
}

void UITalkController::OpenViewGoNextTalkStep() {
  if (!IsTalking || !view) return;
  if (engine::Time::Now() <= view->nextClickTime) {
    // A skip that is refused here isn't lost: `IsSkip` stays set, and the next accepted step ends
    // the talk.
    return MyLog::LogColor("TalkPlotView未到下次点击时间", DebugColorType::Green);
  }
  view->ResetTime();
  const UITalkModel::TalkData* talk = model.GetTalkData();
  if (!talk || IsSkip || model.TalkIndex() >= talk->topic_front.size()) return EndTalk();
  ShowLine(*talk);
}

void UITalkController::ShowLine(const UITalkModel::TalkData& talk) {
  // Equal sizes make the index valid for both lists; a missing name only leaves the name empty.
  if (talk.topic_front.size() != talk.peopleID_front.size()) {
    return MyLog::LogError("openViewPlotCfg Topic 和 Heads 数量不匹配 请检查~");
  }
  const size_t index = model.TalkIndex();
  const QuenmarkConfig::KeyInt_ValueString& line = talk.topic_front[index];
  const std::string name = index < talk.names_front.size() ? talk.names_front[index] : "";
  view->TalkLogic(line.Int_Key, name, line.String_Value, talk.peopleID_front[index]);
}

void UITalkController::EndTalk() {
  IsSkip = false;
  UIManager::Instance().CloseUIForms("UITalkView");
  IsTalking = false;
  // The finished talk leaves the queue before the callback runs, or a talk played by the callback
  // would find the old one still in front.
  if (model.GetTalkData()) model.RemoveTalkData();
  RunOnce(talkEndCallBack);
  UIShowRewardsController::Instance().ShowForm(false);  // those that came during the talk
}
