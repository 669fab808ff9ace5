#include "protocol/flashAd.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Tasks.h"
#include "tables/GeneralTables.h"
#include "tests/server/Rules.h"

namespace {

class DragonRules : public Rules {
 protected:
  uint32_t Offer() { return Ask<protoDef::resGetFlashAD>(protoDef::getFlashAD()).index(); }
  std::optional<protoDef::errCode> Claim(uint32_t index) {
    protoDef::flashADReward request;
    request.set_index(index);
    return Refusal(request);
  }
};

TEST_F(DragonRules, HePaysHisOfferOnceAndThenRests) {
  EXPECT_EQ(Claim(0), protoDef::flashADVerifyError);
  const uint32_t offer = Offer();
  Restart();
  for (int i = 0; i < 8; ++i) EXPECT_EQ(Offer(), offer);
  EXPECT_EQ(Claim(offer ^ 1), protoDef::flashADVerifyError);
  EXPECT_EQ(Claim(offer), Granted);
  const int32_t rest = context().General(QuenmarkConfig::GeneralType::AdsRewards).Int_Arg0;
  Wait(rest);
  EXPECT_EQ(Claim(offer), protoDef::flashADVerifyError);
  EXPECT_EQ(Claim(Offer()), Granted);
  Wait(rest - 1);
  EXPECT_EQ(Claim(Offer()), protoDef::flashADVerifyError);
  Wait(1);
  EXPECT_EQ(Claim(Offer()), Granted);
}

TEST_F(DragonRules, TheRuneMultipliesByItsWholePart) {
  Begin(Village::Late);
  for (auto& row : tables.General) {
    if (row.General_Type == QuenmarkConfig::GeneralType::AdsRewards) row.RewardList_Arg0 = {{Player::Diamond, 10}};
  }
  for (auto& row : tables.Rune) row.Reward = 2.5f;
  protoDef::runeComplete rune;
  rune.set_order(static_cast<uint32_t>(server::RuneType::TimeGift));
  ASSERT_EQ(Refusal(rune), Granted);
  const uint64_t diamonds = player.Count(Player::Diamond);
  Claim(Offer());
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 20);
}

}  // namespace
