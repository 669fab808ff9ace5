/*
 * Checks that advert callbacks, item counts from the server and gold booked after a repeated login
 * arrive where they belong.
 */
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "tests/client/Scripts/System/Systems.h"

TEST_F(Systems, AnAdvertRewardsAtOnceAlsoFromWithinAnother) {
  AdsSystem& adverts = *SystemControl::Get<AdsSystem>();
  std::string seen;
  const std::string first = "first ";
  // The callback holds its own copy of the text and reads it after the nested ShowAds, so it must
  // outlive that call.
  adverts.ShowAds(AdsType::StoreAD, [&seen, &adverts, first] {
    adverts.ShowAds(AdsType::LiveCommerce, [&seen] { seen += "second "; });
    seen += first;
  });
  EXPECT_EQ(seen, "second first ");
  // Two more calls add a single "second ", so the pending callback runs once and is then spent.
  adverts.DoCallBack();
  adverts.DoCallBack();
  EXPECT_EQ(seen, "second first second ");
}

TEST_F(Systems, TheServersCountsReachThePlayer) {
  protoDef::resItem item;
  item.set_id(Raffle);
  item.set_number(6);
  NetWorkRespond::Dispatch(item);
  EXPECT_EQ(player.RaffleNum, 6);
}

TEST_F(Systems, ASecondLoginKeepsTheLedgerOnTheSameRecord) {
  NetWorkRespond::Dispatch(protoDef::resLogin());
  ledger.AddGold(5);
  EXPECT_EQ(SystemControl::Get<PlayerSystem>()->GetGold(), TokenNum(5));
}
