#pragma once

#include <functional>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UITalk/UITalkModel.h"
#include "engine/base/Object.h"

class UITalkView;

// The dialogue player: shows a talk line by line, above all other pop-ups.
//
//   UITalkController::Instance().Play({row.topic_front, row.names_front, row.names_front_ID}, [] { StartFight(); });
//
// To show a talk later, add it to the model now; then set `talkEndCallBack` and open "UITalkView". No story talk starts
// while one is queued.
class UITalkController : public BaseController<UITalkController> {
 public:
  engine::Ref<UITalkView> view;
  UITalkModel model;
  std::function<void()> talkEndCallBack;  // one for all talks; runs once, after the form has been closed
  bool IsSkip = false;                    // the player has asked to skip the rest
  bool IsTalking = false;                 // a talk is on the screen; reward pop-ups wait

  void Init() { model = {}; }
  void Play(UITalkModel::TalkData talk, std::function<void()> onEnd);

  // Called by the form: show the first line; complete the line, show the next one or end the talk.
  void OpenViewStartPlotTalk();
  void OpenViewGoNextTalkStep();

 private:
  void ShowLine(const UITalkModel::TalkData& talk);
  void EndTalk();
};
