/*
 * Steers the opening comic by the text moments of its clip. A pause sets the clip's speed to 0 and
 * starts a timer; the timer or a tap on nextBtn sets it back to 1. Skipping and the "end" moment
 * just switch the node off, and OnDisable then reports the end to the start.
 */
#include "client/Scripts/GameEnter/OpeningController.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/GameEnter/GameEnterController.h"

COMPONENT(OpeningController, engine::Component, FIELD(skipBtn), FIELD(nextBtn), FIELD(timeline), FIELD(readingTime))

void OpeningController::Awake() {
  timeline->onMoment.Add(this, [this](const std::string& moment) { OnMoment(moment); });
  skipBtn->onClick.Add(this, [this] { OnSkipBtnClicked(); });
  nextBtn->onClick.Add(this, [this] { ResumeTimeline(); });
}

void OpeningController::OnMoment(const std::string& moment) {
  // Splits at the first blank: "jumpToTime 2.5" gives "jumpToTime" and "2.5", while "end" gets an
  // empty argument.
  const size_t blank = moment.find(' ');
  const std::string action = moment.substr(0, blank);
  const std::string argument = blank == std::string::npos ? "" : moment.substr(blank + 1);
  // insert reports false for a name already seen, so a jump back runs through that pause.
  if (action == "pause" && pausesMade.insert(argument).second) PauseTimeline();
  if (action == "jumpTo") JumpToMarker(argument);
  if (action == "jumpToTime") timeline->SetTime(std::stof(argument));
  if (action == "end") node->SetActive(false);
}

void OpeningController::JumpToMarker(const std::string& name) {
  for (const engine::Clip::Moment& moment : timeline->clips->front().moments) {
    if (moment.name == "marker " + name) return timeline->SetTime(moment.time);
  }
  MyLog::LogError("the comic has no marker {0}", name);
}

void OpeningController::PauseTimeline() {
  timeline->speed = 0;
  reading = Timer::Register(this, readingTime, [this] { ResumeTimeline(); });
}

void OpeningController::ResumeTimeline() {
  // A tap may come before the timer ends; left running, it could cut the next pause short.
  Timer::Cancel(reading);
  timeline->speed = 1;
}

void OpeningController::OnSkipBtnClicked() { node->SetActive(false); }

void OpeningController::OnDisable() {
  if (GameEnterController* start = GameEnterController::Instance()) start->MovieEndCallBack();
}
