/*
 * Sends requests as a logged-in player and checks both the client's cached player data and the
 * calls it makes to the rest of the game. Those calls go through the callbacks of NetWorkNeeds,
 * which the tests replace with lambdas that record their arguments. Requests return before their
 * answers are in, so a test runs for a moment or waits for a condition before it looks at the
 * results.
 */
#include <nlohmann/json.hpp>

#include "client/FrameWork/Localization/Localization.h"
#include "engine/Files.h"
#include "protocol/player.pb.h"
#include "tests/client/Network/Network.h"

// What the client shows after an answer, and what the server keeps.
class NetworkAnswers : public Network {
 protected:
  NetworkAnswers() { EXPECT_TRUE(LogIn()); }
  static PlayerData& Player() { return *NetWorkRespond::CachePlayerData(); }
};

TEST_F(NetworkAnswers, RenamingAsksTheServer) {
  std::vector<std::string> toasts;
  int changes = 0;
  NetWorkNeeds::Instance().pushMessage = [&](const std::string& text) { toasts.push_back(text); };
  NetWorkNeeds::Instance().nameChanged = [&] { ++changes; };
  Localization::Load("SensitiveWord=sensitive|NicknameLimit=limit");

  // One name is refused for its words, one for being empty and one for its 13 characters. The name
  // of 12 below is accepted, which pins the limit from both sides.
  for (const char* name : {"管理员小王", "", "一二三四五六七八九十一二三"}) {
    NetWorkRequest::SetNickName(name);
    EXPECT_TRUE(IsShown("UILoadingView"));
    Run(0.1f);
    EXPECT_FALSE(IsShown("UILoadingView"));
  }
  EXPECT_EQ(toasts, (std::vector<std::string>{"sensitive", "limit", "limit"}));
  EXPECT_EQ(Player().PlayerName, "");

  NetWorkRequest::SetNickName("一二三四五六七八九十一二");
  Run(0.1f);
  EXPECT_EQ(Player().PlayerName, "一二三四五六七八九十一二");
  EXPECT_EQ(changes, 1);
}

// Items 1001 and 1003 land in the player's balances and must not reach updateItem, while the
// others do. There the count is 32 bits wide, so 3,000,000,000 of item 7001 arrives as INT32_MAX,
// 2,147,483,647, instead of wrapping to a negative number.
TEST_F(NetworkAnswers, AmountsComeWhole) {
  std::map<int32_t, int32_t> ledger;
  NetWorkNeeds::Instance().updateItem = [&](int32_t item, int32_t count) { ledger[item] = count; };
  protoDef::resItems counts;
  for (const auto& [id, number] : std::map<uint32_t, uint64_t>{
           {1001, 3'000'000'000}, {1002, 250}, {1003, 5'000'000'000'000}, {7001, 3'000'000'000}}) {
    protoDef::resItem& item = *counts.add_items();
    item.set_id(id);
    item.set_number(number);
  }
  NetWorkRespond::Dispatch(counts);
  EXPECT_EQ(Player().goldNum, TokenNum("3000000000"));
  EXPECT_EQ(Player().gdpNum, TokenNum("5000000000000"));
  EXPECT_EQ(ledger, (std::map<int32_t, int32_t>{{1002, 250}, {7001, INT32_MAX}}));
}

TEST_F(NetworkAnswers, OneBrokenHandlerHoldsUpNoOther) {
  // The answer about the item runs into this exception; the renaming sent after it must still be
  // handled.
  NetWorkNeeds::Instance().updateItem = [](int32_t, int32_t) { throw std::runtime_error("no such item"); };
  NetWorkRequest::GetPlayerItem(42);
  NetWorkRequest::SetNickName("阿明");
  Run(0.1f);
  EXPECT_EQ(Player().PlayerName, "阿明");
}

TEST_F(NetworkAnswers, TimeAwayIsPaidOnceAndDoubledByAnAdvert) {
  std::vector<uint64_t> offered;
  uint64_t added = 0;
  NetWorkNeeds::Instance().showForm = [&](const std::string& form, const std::any& data) {
    if (form == "UIOfflineRevenue") offered.push_back(std::any_cast<uint64_t>(data));
  };
  NetWorkNeeds::Instance().addGold = [&](uint64_t gold) { added += gold; };

  // The server is stopped while its file is edited, and the new one starts from the edited values.
  server.reset();
  const std::filesystem::path file = *std::filesystem::directory_iterator(game.folder / "server" / "players");
  auto saved = nlohmann::json::parse(*engine::ReadFile(file));
  saved["coinRate"] = 5;
  saved["lastSeen"] = 1'000'000'000;
  engine::WriteFile(file, saved.dump());
  StartServer();
  server->SetTime(1'000'000'000 + 3600);
  ASSERT_TRUE(Until([&] { return !offered.empty(); }));
  // An hour away at a rate of 5 makes 3600 * 5 = 18000.
  EXPECT_EQ(offered, std::vector<uint64_t>{18000});

  // One claim and two adverts are sent, but the second advert must pay nothing: the balance is
  // 1200 + 36000 = 37200. The addGold callback gets only 18000 of that.
  NetWorkRequest::ReqReceiveOfflineIncome(false);
  NetWorkRequest::ReceiveAdRewards();
  NetWorkRequest::ReceiveAdRewards();
  NetWorkRequest::ReqOfflineIncome();
  NetWorkRequest::GetPlayerCoin();
  Run(0.2f);
  EXPECT_EQ(added, 18000u);
  EXPECT_EQ(Player().goldNum, TokenNum(1200 + 2 * 18000));
  EXPECT_EQ(offered.size(), 1u) << "nothing is left to claim";
}
