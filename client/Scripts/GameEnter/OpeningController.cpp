#include "client/Scripts/GameEnter/OpeningController.h"

#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/GameEnter/GameEnterController.h"

COMPONENT(OpeningController, engine::Component, FIELD(skipBtn), FIELD(nextBtn), FIELD(timeline), FIELD(readingTime))

void OpeningController::Awake() {
  timeline->onMoment.Add(this, [this](const std::string& moment) { OnMoment(moment); });
  skipBtn->onClick.Add(this, [this] { OnSkipBtnClicked(); });
  nextBtn->onClick.Add(this, [this] { ResumeTimeline(); });
}

void OpeningController::OnMoment(const std::string& moment) {
  if (moment == "pause") PauseTimeline();
  if (moment == "end") node->SetActive(false);
}

void OpeningController::PauseTimeline() {
  timeline->speed = 0;
  reading = Timer::Register(this, readingTime, [this] { ResumeTimeline(); });
}

void OpeningController::ResumeTimeline() {
  Timer::Cancel(reading);
  timeline->speed = 1;
}

void OpeningController::OnSkipBtnClicked() { node->SetActive(false); }

void OpeningController::OnDisable() {
  if (GameEnterController* start = GameEnterController::Instance()) start->MovieEndCallBack();
}
