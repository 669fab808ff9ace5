#include "engine/base/Time.h"
#include "tests/client/Scripts/Network/Network.h"

class LostRequests : public Network {
 protected:
  int64_t TimesLogged(const std::string& text) {
    HasLogged(text);
    return std::ranges::count_if(log, [&](const std::string& line) { return line.find(text) != std::string::npos; });
  }
};

// Each request that reaches the server is refused, and so leaves one line in the log.
TEST_F(LostRequests, WithoutAConnectionOnlyRepeatableOnesAreSentLaterAndOnce) {
  int failures = 0;
  const NetWorkRespond::Failure failure(ProtoBufType::SetNickName, [&] { ++failures; });
  server->Refuse(ProtoBufType::GetNickName, protoDef::training);
  server->Refuse(ProtoBufType::SetNickName, protoDef::eggHatched);
  for (int time = 0; time < 3; ++time) {
    NetWorkRequest::GetNickName();
    NetWorkRequest::SetNickName("阿明");
  }
  ASSERT_TRUE(LogIn());
  ASSERT_TRUE(Until([&] { return network.IsIdle(); }));
  EXPECT_EQ(TimesLogged("错误类型:Training"), 1);
  EXPECT_EQ(TimesLogged("错误类型:EggHatched"), 0);
  EXPECT_EQ(failures, 1);
}

TEST_F(LostRequests, AnUnansweredHeartbeatEndsTheConnection) {
  ASSERT_TRUE(LogIn());
  server->Swallow(ProtoBufType::HeartBeat);
  NetWorkRequest::ReqHeartBeat();
  Run(14);
  EXPECT_FALSE(HasLogged("gone silent"));
  Run(2);
  EXPECT_TRUE(HasLogged("gone silent"));
}

TEST_F(LostRequests, ALoginThatIsCutOffIsTriedAgainAfterAPause) {
  server->DropAt(ProtoBufType::Login, false);
  const double start = engine::Time::Now();
  ASSERT_TRUE(LogIn());
  EXPECT_GE(engine::Time::Now() - start, 2);
}
