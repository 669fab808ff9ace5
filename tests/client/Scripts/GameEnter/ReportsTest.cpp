/*
 * Checks two reporters by the log lines they leave: SDKTool for the steps of the guide, and
 * IosPushNotification for the answers of the push server.
 */
#include <gtest/gtest.h>

#include "client/Scripts/IOSPushNotification/IosPushNotification.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "protocol/guide.pb.h"
#include "tests/client/FrameWork/Game.h"

TEST(SDKToolTest, LogsEachStepOfTheGuideOnce) {
  Game game;
  // Gives the newest line without its first word, or nothing when the call logged none. A line
  // without a space stays whole, as npos + 1 is 0.
  const auto logged = [&](int step) {
    SDKTool::OnNewUserGuideEvent(step, "步骤");
    const auto lines = game.TakeLog();
    return lines.empty() ? std::string() : lines.back().substr(lines.back().find(' ') + 1);
  };
  EXPECT_EQ(logged(0), "");
  EXPECT_EQ(logged(2), "新手引导:2   步骤") << "also while there is no record";
  TutorialModel& guide = TutorialController::Instance().model;
  // Recorded before Init reads the list back, so step 3 counts as told though it was never logged
  // here.
  guide.AddKeyToDic(3, 3);
  guide.Init(std::make_shared<protoDef::resGetGuide>());  // reads the list from its file
  game.TakeLog();
  EXPECT_EQ(logged(2), "新手引导:2   步骤");
  EXPECT_EQ(logged(2), "");
  EXPECT_EQ(logged(3), "");
  // Step 1 isn't put into the record, which is why it is logged again and is absent from stepDic
  // below.
  EXPECT_EQ(logged(1), "新手引导:1   步骤");
  EXPECT_EQ(logged(1), "新手引导:1   步骤") << "the entry is told every time";
  EXPECT_EQ(guide.StepDic.stepDic, (std::map<int, int>{{2, 2}, {3, 3}}));
}

TEST(IosPushNotificationTest, ReadsWhatThePushServerSays) {
  Game game;
  // The length is given because the first byte is zero and would end a plain literal.
  EXPECT_EQ(IosPushNotification::ByteArrayToHexString(std::string("\0\x0A\xFF", 3)), "000aff");
  const IosPushNotification notices;
  for (const char* answer : {"", "no json", "[]", "{}", R"({"code": 0})", R"({"code": "1"})"}) {
    notices.IosNotificationCallBack(answer);
  }
  EXPECT_EQ(game.TakeLog().size(), 0u);
  notices.IosNotificationCallBack(R"({"code": 1, "msg": "ok"})");
  EXPECT_EQ(game.TakeLog().size(), 1u);
}
