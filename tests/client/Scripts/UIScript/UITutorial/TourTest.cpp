#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UITutorial) {
  MeetGuide();
  EnterGame();
  RunUntilShown("UITalkView");
  Run(1.5);
  Look("talk-left");
  Press("nextBtn");
  Run(1.5);
  Look("talk-right");
  guided::SkipTalk(*this);
  for (const int32_t step : {1001, 1002, 1003, 1004}) {
    guided::AwaitStep(*this, step);
    Look("step-" + std::to_string(step));
    guided::Follow(*this, step);
  }
}
