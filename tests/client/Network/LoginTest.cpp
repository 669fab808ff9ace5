/*
 * Connects, logs in and expects no gold at first, then 1200 after a run of 61.
 */
#include "tests/client/Network/Play.h"

TEST_F(Play, LogsInAndExchangesHeartbeats) {
  network.ConnectToServer();
  ASSERT_TRUE(Until([&] { return IsLoggedIn(); }));
  EXPECT_FALSE(network.IsFirstFocus);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->goldNum, TokenNum(0));
  Run(61);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->goldNum, TokenNum(1200));
}
