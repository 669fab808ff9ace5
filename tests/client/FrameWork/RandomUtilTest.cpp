/*
 * Checks random picks by their limits and, over thousands of draws, by their frequencies, with a
 * margin of 200 for chance.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"

using testing::IsSubsetOf;
using testing::SizeIs;
using testing::UnorderedElementsAre;

TEST(RandomUtil, TakesEachElementOnceAtMost) {
  const std::vector<int> list{1, 2, 3};
  EXPECT_THAT(RandomUtil::GetListItems(list, 5), UnorderedElementsAre(1, 2, 3));
  // A negative count gives an empty list, and one beyond the size gives the whole list.
  EXPECT_THAT(RandomUtil::GetListItems(list, -1), SizeIs(0));
  EXPECT_THAT(RandomUtil::RandomSortList(std::vector<int>()), SizeIs(0));
  std::map<int, int> firsts;
  for (int i = 0; i < 3000; ++i) {
    const auto taken = RandomUtil::GetListItems(list, 2);
    ASSERT_THAT(taken, testing::AllOf(SizeIs(2), IsSubsetOf(list)));
    ASSERT_NE(taken[0], taken[1]);
    ++firsts[taken[0]];
  }
  // Three elements share 3000 first places, so about 1000 fall to each.
  for (const int one : list) EXPECT_NEAR(firsts[one], 1000, 200);
}

TEST(WeightedRandomizer, DrawsByWeight) {
  std::map<int, int32_t> weights{{0, 0}, {1, 1}, {2, 3}};
  const auto randomizer = RandomUtil::From(weights);
  std::map<int, int> drawn;
  for (int i = 0; i < 4000; ++i) ++drawn[randomizer.TakeOne()];
  EXPECT_EQ(drawn[0], 0);
  // Weight 1 of a total of 4 gets about 1000 of 4000 draws.
  EXPECT_NEAR(drawn[1], 1000, 200);

  weights = {{7, 5}, {8, 0}};
  EXPECT_EQ(randomizer.TakeOne(), 7) << "the map itself counts, not a copy";
  weights = {{7, 0}};
  // A total weight of zero still yields an element; an empty map throws.
  EXPECT_EQ(randomizer.TakeOne(), 7);
  weights.clear();
  EXPECT_THROW(randomizer.TakeOne(), std::logic_error);
}
