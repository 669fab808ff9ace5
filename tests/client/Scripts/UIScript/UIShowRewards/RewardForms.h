#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Scripts/UIScript/UIShowRewards/CityRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/app/App.h"

// One of each look that the reward pop-up has, with the buttons that can be pressed then.
struct RewardForm {
  std::string name;
  std::vector<std::string> buttons;
  std::function<void(UIShowRewardsController&)> add;
};

inline std::vector<RewardForm> AllRewardForms() {
  static const RewardItemList few = {{1002, 5}, {1001, 300}};
  static const RewardItemList many = {{1001, 12000}, {1002, 5}, {1003, 20}, {7001, 1}, {7002, 2}, {7003, 3}};
  constexpr auto middle = ShowRewardsItemType::MiddleReward;
  constexpr auto bottom = ShowRewardsItemType::BottomReward;
  const ClaimButtons claim{.ratio = 2, .normalName = "单倍领取", .doubleName = "双倍领取"};
  const auto figure = [] { return engine::Node::Make("Figure", &engine::Scene::Root()); };
  const CharmCityPKResult won{.isVictory = true, .name = "<b>小王", .rank = 12, .integral = 340, .change = 20};
  const CharmCityPKResult lost{.name = "小王", .rank = 15, .integral = 325, .change = -15};
  using Controller = UIShowRewardsController;
  return {
      {"given", {"closeButton"}, [](Controller& c) { c.AddForm<UITaskBoxShowRewards>(few); }},
      {"giving", {"closeButton"}, [](Controller& c) { c.AddForm<StoreShowRewards>(few); }},
      {"gift pack", {"closeButton"}, [](Controller& c) { c.AddForm<GiftPacksRewards>(many); }},
      {"expedition",
       {"closeButton"},
       [](Controller& c) {
         c.AddForm<ExploreShowRewards>(few, std::vector{2.0f, 1.5f});
       }},
      {"help", {"closeButton"}, [](Controller& c) { c.AddForm<HelpFriendBuildTowerRewrds>(few, "1.2万"); }},
      {"hidden task", {"normalBtn_Green"}, [](Controller& c) { c.AddForm<HideTaskRewards>(few, "领取"); }},
      {"hidden tasks done", {"closeButton"}, [](Controller& c) { c.AddForm<HideTaskFinishRewrds>(); }},
      {"draw", {"sureBtn"}, [=](Controller& c) { c.AddForm<LuckDrawShowRewards>(few, middle, claim); }},
      {"task item", {"sureBtn"}, [=](Controller& c) { c.AddForm<UITaskItemShowRewards>("任务", few, bottom, claim); }},
      {"two buttons",
       {"normalBtn_Gray", "doubleBtn"},
       [=](Controller& c) { c.AddForm<TwoButtonShowRewards>(few, bottom, claim); }},
      {"challenge won",
       {"sureBtn"},
       [=](Controller& c) { c.AddForm<UIPlotsSuccessShowRewards>("乡亲们都服气了！", few, bottom, claim); }},
      {"arena won", {"closeButton"}, [](Controller& c) { c.AddForm<UIPlotsSuccessShowRewardsOneBtn>("赢了！"); }},
      {"challenge lost",
       {"sureBtn"},
       [](Controller& c) { c.AddForm<UIPlotsFailuerShowRewards>(RewardItemList(), "先升级建筑再来", "这次没成"); }},
      {"ladder won",
       {"sureBtn"},
       [=](Controller& c) { c.AddForm<CharmCityPKShowRewards>(RewardItemList(), won, figure()); }},
      {"ladder lost",
       {"sureBtn"},
       [=](Controller& c) { c.AddForm<CharmCityPKShowRewards>(RewardItemList(), lost, figure()); }},
      {"ladder box", {"sureBtn"}, [=](Controller& c) { c.AddForm<CharmCityIntegralShowRewards>(few, middle, claim); }},
      {"season", {"sureBtn"}, [=](Controller& c) { c.AddForm<PVPEndShowRewards>(300, few, bottom, claim); }},
      {"island", {"sureBtn"}, [=](Controller& c) { c.AddForm<IslandGoldBarShowReward>(few, bottom, claim); }},
      {"production building",
       {"normalBtn_Gray", "doubleBtn"},
       [](Controller& c) { c.BuildingTransitionAction(11002); }},
      {"committee", {"normalBtn_Gray", "doubleBtn"}, [](Controller& c) { c.BuildingTransitionAction(20002); }},
      {"supervisor",
       {"sureBtn"},
       [=](Controller& c) { c.AddForm<UISpvsrUnlockRewards>(figure(), "阿福", few, bottom, claim); }},
      {"supervisor's level",
       {"sureBtn"},
       [=](Controller& c) {
         c.AddForm<UISpvsrUpgradeRewards>(figure(), "5", "25%", "10%", "阿福", few, bottom, claim);
       }},
  };
}
