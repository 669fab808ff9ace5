#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "protocol/building.pb.h"
#include "protocol/supervisor.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UISupervisor.h"
#include "tables/SupervisorTables.h"
#include "tests/server/Rules.h"

namespace {

struct SupervisorRules : Rules {
  static constexpr uint32_t farm = 11000, fragments = 8002;

  static protoDef::upgradeSupervisor Upgrade(uint32_t id) {
    protoDef::upgradeSupervisor request;
    request.set_id(id);
    return request;
  }
  template <class Request>
  static Request ForSkin(uint32_t id, uint32_t skinID) {
    Request request;
    request.set_id(id);
    request.set_skintypeid(skinID);
    return request;
  }
  static auto Buy(uint32_t id, uint32_t skinID) { return ForSkin<protoDef::unlockSupervisorSkin>(id, skinID); }
  static auto Wear(uint32_t id, uint32_t skinID) { return ForSkin<protoDef::setSupervisorSkin>(id, skinID); }
  static protoDef::buildingOnDuty Duty(uint32_t building, uint32_t id) {
    protoDef::buildingOnDuty request;
    request.set_buildingid(building);
    request.set_supervisorid(id);
    return request;
  }

  uint32_t FarmRate() { return player.Get<server::City>().Find(farm)->coinRate; }
};

}  // namespace

TEST_F(SupervisorRules, ALevelCostsPiecesAndPaysItsReward) {
  const uint64_t diamonds = player.Count(Player::Diamond);
  server::Give(context(), 2001, 17);
  EXPECT_FALSE(server::OwnsSupervisor(context(), 1)) << "pieces raise no level by themselves";
  EXPECT_EQ(Restart().supervisors_size(), 0);

  EXPECT_EQ(Ask<protoDef::resUpgradeSupervisor>(Upgrade(1)).fragmentnum(), 7u);
  tables.SupervisorLevel[1].Rewards.push_back({2001, 1});
  const auto answer = Ask<protoDef::resUpgradeSupervisor>(Upgrade(1));
  EXPECT_EQ(answer.level(), 2u);
  EXPECT_EQ(answer.fragmentnum(), 2u) << "the client adds the reward's piece when it is claimed";
  EXPECT_EQ(player.Count(2001), 3u);
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 20);
}

TEST_F(SupervisorRules, RefusesWhatIsNotAllowed) {
  Begin(Village::Early);
  server::SetSupervisorLevel(context(), 4, 10);
  player.items[2001] = 9;
  player.items[2004] = player.items[2101] = 99;
  player.items[fragments] = 39;
  player.items[Player::Diamond] = 299;
  const auto refuses = [&](const google::protobuf::Message& request, protoDef::errCode code) {
    const auto items = player.items;
    EXPECT_EQ(Refusal(request), code) << request.GetTypeName() << " " << request.ShortDebugString();
    EXPECT_EQ(player.items, items);
  };
  refuses(Upgrade(77), protoDef::supervisorNotExist);
  refuses(Upgrade(101), protoDef::supervisorNotExist);
  refuses(Upgrade(4), protoDef::supervisorMaxLevel);
  refuses(Upgrade(1), protoDef::supervisorFragmentNotEnough);
  refuses(protoDef::GiftSupervisor(), protoDef::supervisorGiftReceived);
  refuses(Buy(1, 12), protoDef::supervisorNotExist);
  refuses(Buy(2, 42), protoDef::paramError);
  refuses(Buy(2, 21), protoDef::supervisorSkinUnlocked);
  refuses(Buy(2, 22), protoDef::itemNotEnough);
  refuses(Buy(2, 23), protoDef::itemNotEnough);
  refuses(Wear(1, 11), protoDef::supervisorNotExist);
  refuses(Wear(2, 41), protoDef::paramError);
  refuses(Wear(2, 22), protoDef::supervisorSkinLocked);
  refuses(Duty(server::City::committee, 2), protoDef::paramError);
  refuses(Duty(12345, 2), protoDef::paramError);
  refuses(Duty(farm, 1), protoDef::supervisorNotExist);
}

TEST_F(SupervisorRules, AGiftIsGivenOnceAndTakesNoPieces) {
  player.items[2002] = 12;
  const uint64_t diamonds = player.Count(Player::Diamond);
  const Reply reply = Send(protoDef::GiftSupervisor());
  ASSERT_TRUE(reply.Find<protoDef::resUpgradeSupervisor>());
  EXPECT_EQ(reply.messages.front().get(), reply.Find<protoDef::ResGiftSupervisor>());
  EXPECT_EQ(reply.Find<protoDef::resUpgradeSupervisor>()->ShortDebugString(), "ID: 2 level: 1 fragmentNum: 12");

  EXPECT_FALSE(server::GiveSupervisor(context(), 2));
  EXPECT_THAT(Sent().messages, testing::IsEmpty());
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 10);
}

TEST_F(SupervisorRules, ABoughtOrGivenSkinCountsOnceItIsWorn) {
  Begin(Village::Early);
  player.items[fragments] = 41;
  EXPECT_EQ(Ask<protoDef::resUnlockSupervisorSkin>(Buy(2, 22)).supervisor().skinid(), 22u);
  EXPECT_EQ(player.Count(fragments), 1u);
  EXPECT_EQ(Restart().supervisors(0).skinid(), 21u);
  EXPECT_FLOAT_EQ(server::BonusesOf(context(), 2).production, 0.12f);

  server::Give(context(), 50023, 1);
  EXPECT_EQ(Refusal(Wear(2, 23)), Granted);
  EXPECT_EQ(Restart().supervisors(0).ShortDebugString(),
            "ID: 2 level: 1 skinID: 23 skins: 21 skins: 22 skins: 23 buildingID: 11000");
  const server::SupervisorBonuses bonuses = server::BonusesOf(context(), 2);
  EXPECT_FLOAT_EQ(bonuses.production, 0.144f);
  EXPECT_FLOAT_EQ(bonuses.risk, 0.024f);
  EXPECT_FLOAT_EQ(bonuses.power, 0.048f);
  EXPECT_EQ(bonuses.popularity, 120);
  EXPECT_EQ(server::BonusesOf(context(), 1).production, 0);
}

TEST_F(SupervisorRules, DutyLevelAndSkinRaiseTheRateAndTheCollectedGold) {
  Begin(Village::Middle);
  player.totalIncome = 100;
  Send(Duty(farm, 0));
  const double plain = FarmRate();
  player.totalIncome = 150;
  EXPECT_EQ(Ask<protoDef::resBuildingOnDuty>(Duty(farm, 2)).coinrate(), std::round(plain * 1.62));
  Send(Upgrade(2));
  EXPECT_NEAR(FarmRate(), plain * 1.65, 0.501);
  Send(Buy(2, 23));
  Send(Wear(2, 23));
  EXPECT_NEAR(FarmRate(), plain * 1.68, 0.501);

  protoDef::collectCoins collect;
  collect.set_buildingid(farm);
  Send(collect);
  Wait(10);
  EXPECT_EQ(Ask<protoDef::resCollectCoins>(collect).collectcoins(), 10 * FarmRate());
}

// Roster and wardrobe rely on this, and the tables' own rules can't say it.
TEST_F(SupervisorRules, RowsAndTheirThreeSkinsAreInOrder) {
  EXPECT_TRUE(std::ranges::is_sorted(tables.Supervisor, {}, &QuenmarkConfig::SupervisorDefine::Id));
  for (const auto& supervisor : tables.Supervisor) {
    std::string skins;
    for (const auto& skin : tables.SupervisorSkin) {
      if (skin.Id == supervisor.Id)
        skins += std::string(QuenmarkConfig::NameOf(skin.SkinType)) + ":" + skin.skinName + " ";
    }
    EXPECT_EQ(skins, "normal:normal swim:swimsuit suit:suit ") << supervisor.Id;
  }
}
