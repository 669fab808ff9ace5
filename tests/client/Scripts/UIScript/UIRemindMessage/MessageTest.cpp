#include <gmock/gmock.h>

#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"
#include "engine/widgets/Pool.h"
#include "tests/client/Forms.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class MessageTest : public FormsTest {
 protected:
  static std::vector<std::string> Shown() {
    std::vector<std::string> texts;
    for (const auto* toast : engine::Scene::Root().GetAllInChildren<RemindMessage>()) {
      texts.push_back(toast->content->Text());
    }
    return texts;
  }
};

}  // namespace

TEST_F(MessageTest, EachNoticeFadesByItself) {
  Start({});
  Message::Push("钻石不足");
  const auto* toast = engine::Scene::Root().GetInChildren<RemindMessage>();
  ASSERT_TRUE(toast);
  const int frames = static_cast<int>(toast->vanishTime * 30);
  EXPECT_EQ(toast->node->Opacity(), 1);
  Steps(frames / 2);
  EXPECT_LT(toast->node->Opacity(), 1);
  Message::Push("已复制!");
  EXPECT_THAT(Shown(), ElementsAre("钻石不足", "已复制!"));
  Steps(frames / 2 + 2);
  EXPECT_THAT(Shown(), ElementsAre("已复制!"));
  Message::Push("again");
  EXPECT_EQ(toast->node->Opacity(), 1) << "the first one is used anew";
  Steps(frames + 2);
  EXPECT_THAT(Shown(), ElementsAre());
  EXPECT_EQ(engine::Pool::Find("RemindMessage")->SpawnedCount(), 0);
}

TEST_F(MessageTest, EachNoticeIsShownAtOnce) {
  Start({});
  for (const char* notice : {"owned", "owned", "too few"}) Message::Push(notice);
  EXPECT_THAT(Shown(), ElementsAre("owned", "owned", "too few"));
}

TEST_F(MessageTest, NoticesThatCantBeShownAreLogged) {
  game.TakeLog();
  Message::Push("已复制!");
  EXPECT_THAT(game.TakeLog(), Contains(HasSubstr("已复制!")));
  Start({});
  Message::Push("now");
  EXPECT_THAT(Shown(), ElementsAre("now"));
}
