/*
 * Looks at the offline offer with a very large sum, 888,888,000,000.
 */
#include "server/player/Feature.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIOfflineRevenue) {
  EnterGame(Village::Late, [](server::Context& context) { context.player.earnedAway = 8888'8800'0000; });
  RunUntilShown("UIOfflineRevenue");
  Look("offer");
}
