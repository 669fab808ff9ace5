#include "protocol/guide.pb.h"
#include "tables/StoryTables.h"
#include "tests/server/Rules.h"

namespace {

struct Save {
  uint32_t talk;
  uint32_t step;
  bool finish = false;
};

class GuideRules : public Rules {
 protected:
  GuideRules() { player = {}; }  // the prepared ones have done the guide

  static protoDef::setGuide Request(Save save) {
    protoDef::setGuide request;
    request.set_scencetalkid(save.talk);
    request.set_guideid(save.step);
    request.set_finish(save.finish);
    return request;
  }
  protoDef::resGetGuide Stored() { return Ask<protoDef::resGetGuide>(protoDef::getGuide()); }
};

TEST_F(GuideRules, EachTalkAndRewardBoxIsPaidOnce) {
  const struct {
    const char* what;
    uint64_t gdp;
    Save save;
    std::optional<protoDef::errCode> refusal;
    uint64_t gold, diamonds;  // in all, so far
    uint32_t storedTalk;
  } saves[] = {
      {"nothing heard yet", 0, {0, 0}, Granted, 0, 0, 0},
      {"an unknown talk", 0, {99, 1001}, protoDef::paramError, 0, 0, 0},
      {"an unknown step", 0, {2, 3004}, protoDef::paramError, 0, 0, 0},
      {"two talks at once", 250, {3, 2005}, Granted, 0, 0, 3},
      {"back to the recovery step", 250, {3, 2004}, Granted, 0, 0, 3},
      {"past the reward box", 250, {3, 2006}, Granted, 0, 10, 3},
      {"at the box again", 250, {3, 2005}, Granted, 0, 10, 3},
      {"and past it again", 250, {3, 2006}, Granted, 0, 10, 3},
      {"a talk below its mark", 599, {4, 4001}, protoDef::GDPNotEnough, 0, 10, 3},
      {"the second of two below its mark", 600, {5, 7001}, protoDef::GDPNotEnough, 0, 10, 3},
      {"a talk at its mark", 600, {4, 4001}, Granted, 3000, 10, 4},
      {"the same save again", 600, {4, 4001}, Granted, 3000, 10, 4},
      {"an earlier save", 600, {3, 2006}, Granted, 3000, 10, 4},
      {"the end, too early", 499'999, {15, 15001, true}, protoDef::GDPNotEnough, 3000, 10, 4},
      {"the end", 500'000, {15, 15001, true}, Granted, 318'000, 10, 15},
      {"back from the end", 500'000, {15, 16004}, Granted, 318'000, 10, 15},
      {"the end again", 500'000, {15, 15001, true}, Granted, 318'000, 10, 15},
  };
  for (const auto& row : saves) {
    SCOPED_TRACE(row.what);
    player.items[Player::GDP] = row.gdp;
    EXPECT_EQ(Refusal(Request(row.save)), row.refusal);
    EXPECT_EQ(player.Count(Player::Gold), row.gold);
    EXPECT_EQ(player.Count(Player::Diamond), row.diamonds);
    EXPECT_EQ(Stored().scencetalkid(), row.storedTalk);
  }
  Restart();
  EXPECT_TRUE(Stored().finish());
  EXPECT_EQ(Stored().guideid(), 15001u);
}

TEST_F(GuideRules, TheGoldIsToldAfterAPayment) {
  player.items[Player::GDP] = 600;
  EXPECT_FALSE(Send(Request({3, 2001})).Find<protoDef::resCoin>());
  EXPECT_TRUE(Send(Request({4, 4001})).Find<protoDef::resCoin>());
}

}  // namespace
