#include <set>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "tables/StoryTables.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UITutorial) {
  guided::EnterAsNewcomer(*this);
  guided::SkipTalk(*this);
  for (const int32_t step : {1001, 1002, 1003, 1004}) {
    guided::AwaitStep(*this, step);
    Look("step-" + std::to_string(step));
    guided::Follow(*this, step);
  }
}

// Each speaker with his first line of the story.
TEST_F(Tour, UITalk) {
  EnterGame(Village::Middle);
  Run(1);
  std::set<int32_t> seen;
  for (const QuenmarkConfig::SceneUnlockTalkDefine& talk : ConfigHelper::tableConfig->SceneUnlockTalk) {
    for (size_t line = 0; line < talk.topic_front.size(); ++line) {
      const int32_t speaker = talk.names_front_ID[line];
      if (!seen.insert(speaker).second) continue;
      UITalkController::Instance().Play({{talk.topic_front[line]}, {talk.names_front[line]}, {speaker}}, {});
      Run(1);
      Look("speaker-" + std::to_string(speaker));
      guided::SkipTalk(*this);
      RunUntilGone("UITalkView");
    }
  }
}
