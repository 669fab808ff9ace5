/*
 * Sends requests to a test server, or hands answers straight to NetWorkRespond, and checks the
 * player data and the forms that follow. The fixture logs in first and then loads the tables and
 * systems, so each test begins with a player in the game. Requests are answered only while time
 * runs, which is why a Run or Until stands between a request and the check of its result.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIRemindMessage/RemindMessage.h"
#include "client/Scripts/UIScript/UIVillageInfo/UIVillageInfoController.h"
#include "engine/base/Files.h"
#include "protocol/player.pb.h"
#include "tests/client/Scripts/Network/Network.h"

// What the client shows after an answer, and what the server keeps.
class NetworkAnswers : public Network {
 protected:
  NetworkAnswers() {
    EXPECT_TRUE(LogIn());
    ConfigHelper::Init();
    SystemControl::SystemInit();
  }
  static PlayerData& Player() { return *NetWorkRespond::CachePlayerData(); }
};

TEST_F(NetworkAnswers, RenamingAsksTheServer) {
  int changes = 0;
  UIVillageInfoController::Instance().ChangeNameCallBack = [&] { ++changes; };
  // Short texts take the place of the real messages, so that the toasts can be told apart.
  Localization::Load("SensitiveWord=sensitive|NicknameLimit=limit");

  // The first name holds a forbidden word, the second is empty and the third has 13 characters,
  // one more than the 12 that pass below.
  for (const char* name : {"管理员小王", "", "一二三四五六七八九十一二三"}) {
    NetWorkRequest::SetNickName(name);
    // The loading view covers the wait from the request on, and a refusal must take it away as
    // well.
    EXPECT_TRUE(IsShown("UILoadingView"));
    Run(0.1f);
    EXPECT_FALSE(IsShown("UILoadingView"));
  }
  std::vector<std::string> toasts;
  for (const auto* toast : engine::Scene::Root().GetAllInChildren<RemindMessage>()) {
    toasts.push_back(toast->content->Text());
  }
  EXPECT_THAT(toasts, testing::UnorderedElementsAre("sensitive", "limit", "limit"));
  EXPECT_EQ(Player().PlayerName, "");

  NetWorkRequest::SetNickName("一二三四五六七八九十一二");
  Run(0.1f);
  EXPECT_EQ(Player().PlayerName, "一二三四五六七八九十一二");
  EXPECT_EQ(changes, 1);
}

TEST_F(NetworkAnswers, AmountsComeWhole) {
  protoDef::resItems counts;
  // The ids stand for gold, diamonds, gdpNum and RaffleNum, in this order. Only the last is too
  // large for its 32 bits and is held to INT32_MAX; the TokenNum fields keep all digits.
  for (const auto& [id, number] : std::map<uint32_t, uint64_t>{
           {1001, 3'000'000'000}, {1002, 250}, {1003, 5'000'000'000'000}, {7001, 3'000'000'000}}) {
    protoDef::resItem& item = *counts.add_items();
    item.set_id(id);
    item.set_number(number);
  }
  NetWorkRespond::Dispatch(counts);
  EXPECT_EQ(Player().goldNum, TokenNum("3000000000"));
  EXPECT_EQ(Player().gdpNum, TokenNum("5000000000000"));
  EXPECT_EQ(Player().diamond, 250);
  EXPECT_EQ(Player().RaffleNum, INT32_MAX);
}

TEST_F(NetworkAnswers, ARefusedBalanceIsAskedForAgainAfterTheNextHeartbeat) {
  server->Refuse(ProtoBufType::Items, protoDef::unknownError);
  Balances::Start();
  // A count that the server doesn't have. As long as it stays, no balance has been taken over; the
  // 0 at the end shows that the server was asked again.
  Player().diamond = 207;
  Balances::ReadAgain();
  Run(50);
  server->AnswerAgain(ProtoBufType::Items);
  EXPECT_EQ(Player().diamond, 207);
  Run(12);
  EXPECT_EQ(Player().diamond, 0);
}

// A named function, as AddListener takes the handler as a template argument.
static void Break() { throw std::runtime_error("broken"); }

TEST_F(NetworkAnswers, OneBrokenHandlerHoldsUpNoOther) {
  EventCenter::AddListener<EventMsgType::GoldChange, Break>();
  NetWorkRequest::GetPlayerCoin();
  // Asked for after the coins, whose answer sets off the broken listener; the new name must still
  // arrive.
  NetWorkRequest::SetNickName("阿明");
  Run(0.1f);
  EXPECT_TRUE(HasLogged("broken"));
  EXPECT_EQ(Player().PlayerName, "阿明");
}

TEST_F(NetworkAnswers, TimeAwayIsPaidOnceAndDoubledByAnAdvert) {
  // The server must be gone before its file is edited, so that it can't write over the change; the
  // next one starts from the edited file.
  server.reset();
  // Takes the first entry of the folder, which relies on the one player who logged in.
  const std::filesystem::path file = *std::filesystem::directory_iterator(game.folder / "server" / "players");
  auto saved = nlohmann::json::parse(*engine::ReadFile(file));
  // 5 coins a second for the 3600 seconds set below make 18000.
  saved["coinRate"] = 5;
  saved["lastSeen"] = 1'000'000'000;
  engine::WriteFile(file, saved.dump());
  StartServer();
  server->SetTime(1'000'000'000 + 3600);
  ASSERT_TRUE(Until([&] { return HasLogged("UIOfflineRevenue"); }));

  Player().goldNum = 0;
  NetWorkRequest::ReqReceiveOfflineIncome(false);
  Run(0.1f);
  EXPECT_EQ(Player().goldNum, TokenNum(18000));

  // Clears the earlier UIOfflineRevenue line, which the last check would otherwise find.
  log.clear();
  NetWorkRequest::ReceiveAdRewards();
  NetWorkRequest::ReceiveAdRewards();
  NetWorkRequest::ReqOfflineIncome();
  NetWorkRequest::GetPlayerCoin();
  Run(0.2f);
  // The server had 1200 of its own and adds 18000 for the claim and 18000 for the advert, 37200 in
  // all. A second reward for the advert would have made it 55200.
  EXPECT_EQ(Player().goldNum, TokenNum(1200 + 2 * 18000));
  EXPECT_FALSE(HasLogged("UIOfflineRevenue")) << "nothing is left to claim";
}
