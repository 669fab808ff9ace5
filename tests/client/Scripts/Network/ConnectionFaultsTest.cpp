#include <asio.hpp>

#include "client/Scripts/UIScript/UIReconnection/UIReconnection.h"
#include "protocol/Frames.h"
#include "protocol/player.pb.h"
#include "tests/client/Scripts/Network/Network.h"

// Whatever happens to the connection, the player gets on: by himself, or with the button of the dialog that shows.
class NetworkFault : public Network, public testing::WithParamInterface<struct Case> {
 public:
  void PressReconnect() {
    engine::Scene::Root().FindDeep("UIReconnection")->Get<UIReconnection>()->ReConnectBtn->clickAction();
  }

  // With the loading view, which only the answer, an error or a loss takes away.
  void Rename(const char* name) { NetWorkRequest::SetNickName(name); }

  void Restart() {
    server.reset();
    StartServer();
  }

  void PushInPieces(const std::string& bytes) {
    for (const char byte : bytes) server->PushBytes({byte});
  }

  static std::string NameFrame(const std::string& name) {
    protoDef::resSetNickName message;
    message.set_nickname(name);
    return Frames::Make(message);
  }

  // Instead of the answer that the player waits for comes what nobody can read. The next request goes its way at once.
  void AnswerWith(const std::string& frame) {
    server->Swallow(ProtoBufType::SetNickName);
    Rename("小红");
    Run(0.1f);  // until the server has read it
    server->PushBytes(frame);
    EXPECT_TRUE(Until([&] { return !IsShown("UILoadingView"); }));
    server->AnswerAgain(ProtoBufType::SetNickName);
    Rename("小兰");
    EXPECT_TRUE(Until([&] { return Name() == "小兰" && !IsShown("UILoadingView"); }));
    EXPECT_FALSE(HasLogged("gone silent"));
  }

  using Network::game;
  using Network::HasLogged;
  using Network::IsLoggedIn;
  using Network::IsShown;
  using Network::Name;
  using Network::network;
  using Network::Run;
  using Network::server;
  using Network::StartServer;
  using Network::Until;
};

struct Case {
  const char* name;
  void (*happen)(NetworkFault& player);
};

TEST_P(NetworkFault, LeavesThePlayerFree) {
  ASSERT_TRUE(LogIn());
  GetParam().happen(*this);
  if (HasFailure()) return;
  const auto isFree = [&] {
    if (IsShown("UIReconnection")) PressReconnect();
    return IsLoggedIn() && !IsShown("UILoadingView");
  };
  ASSERT_TRUE(Until(isFree));
  const auto isRenamed = [&] {
    if (Name() != "阿明" && !IsShown("UILoadingView")) Rename("阿明");  // again, if the loss has taken the request
    return isFree() && Name() == "阿明";
  };
  EXPECT_TRUE(Until(isRenamed));
  EXPECT_FALSE(IsShown("UIReconnection"));
  EXPECT_FALSE(HasLogged("错误类型")) << "the server refused something";
}

static const Case cases[] = {
    {"ServerRestarts", [](NetworkFault& player) { player.Restart(); }},
    {"ServerIsGoneForAWhile",
     [](NetworkFault& player) {
       player.server.reset();
       ASSERT_TRUE(player.Until([&] { return player.IsShown("UIReconnection"); }));
       EXPECT_FALSE(player.IsShown("UILoadingView"));
       player.PressReconnect();
       player.Run(3);
       EXPECT_TRUE(player.IsShown("UIReconnection")) << "the next try has failed too";
       player.StartServer();
     }},
    {"ConnectionIsLostTwice",
     [](NetworkFault& player) {
       player.server->Drop();
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
       player.network.DisConnectToServer();
       player.network.ReConnectToServer();
     }},
    {"AnswerIsLate",
     [](NetworkFault& player) {
       player.Run(16);
       player.server->Delay(3);
       player.Rename("小红");
       player.Run(0.5f);
       EXPECT_TRUE(player.IsShown("UILoadingView"));
       EXPECT_TRUE(player.Until([&] { return player.Name() == "小红"; }));
       EXPECT_FALSE(player.HasLogged("gone silent"));
       player.server->Delay(0);
     }},
    {"AnswerNeverComes",
     [](NetworkFault& player) {
       player.server->Swallow(ProtoBufType::SetNickName);
       player.Rename("小红");
       player.Run(10);
       EXPECT_TRUE(player.IsShown("UILoadingView"));
       player.Run(6);
       player.server->AnswerAgain(ProtoBufType::SetNickName);
     }},
    {"LoginIsNeverAnsweredAgain",
     [](NetworkFault& player) {
       player.server->Swallow(ProtoBufType::Login);
       player.server->Drop();
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
       ASSERT_TRUE(player.Until([&] { return player.network.IsConnected(); }));
       player.Run(14);
       EXPECT_FALSE(player.IsShown("UIReconnection"));
       player.Run(2);
       EXPECT_TRUE(player.IsShown("UIReconnection"));
       EXPECT_FALSE(player.IsShown("UILoadingView"));
       player.server->AnswerAgain(ProtoBufType::Login);
     }},
    {"LoginIsAnsweredLateAgain",
     [](NetworkFault& player) {
       player.server->Delay(3);
       player.server->Drop();
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
       ASSERT_TRUE(player.Until([&] { return player.network.IsConnected(); }));
       UIManager::Instance().ShowUIForms("UIReconnection");  // as after a connection that took its time
       player.PressReconnect();
       player.Run(0.5f);
       EXPECT_TRUE(player.IsShown("UILoadingView")) << "what is asked for now waits for the login, unseen";
       player.server->Delay(0);
     }},
    {"HalfAFrame",
     [](NetworkFault& player) {
       player.server->PushBytes(player.NameFrame("小红").substr(0, 5));
       player.server->Drop();
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
     }},
    {"FramesInPiecesOfOneByte",
     [](NetworkFault& player) {
       player.PushInPieces(player.NameFrame("小红") + player.NameFrame("小兰"));
       EXPECT_TRUE(player.Until([&] { return player.Name() == "小兰"; }));
     }},
    {"LongestFrame",
     [](NetworkFault& player) {
       const std::string name(65500 - 4, 'x');  // the field's number and length take the rest
       player.server->PushBytes(player.NameFrame(name));
       EXPECT_TRUE(player.Until([&] { return player.Name() == name; }));
       player.network.SendToServer(
           [&] {
             protoDef::setNickName tooLong;
             tooLong.set_nickname(name + "x");
             return tooLong;
           }(),
           {.isShowLoading = true});
       EXPECT_FALSE(player.IsShown("UILoadingView"));
       EXPECT_TRUE(player.HasLogged("包体长度大于最大值"));
     }},
    {"UnknownMessage",
     [](NetworkFault& player) {
       player.AnswerWith({2, 0, 0x77, 0x77});
     }},
    {"BrokenMessage",  // a text that is longer than its message
     [](NetworkFault& player) {
       player.AnswerWith({4, 0, 0x13, 0x10, 0x0A, 0x7F});
     }},
    {"FrameWithoutAnId",
     [](NetworkFault& player) {
       player.server->PushBytes(player.NameFrame("小红") + std::string{1, 0, 7});
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
       EXPECT_EQ(player.Name(), "小红") << "what came before it counts";
     }},
    {"LossInTheBackground",
     [](NetworkFault& player) {
       engine::App::SendPause(true);
       player.server->Drop();
       ASSERT_TRUE(player.Until([&] { return !player.network.IsConnected(); }));
       player.Run(5);
       EXPECT_FALSE(player.network.IsConnected()) << "nobody looks, so nothing is tried";
       EXPECT_FALSE(player.IsShown("UIReconnection"));
       engine::App::SendPause(false);
     }},
    {"NoFormsYet",
     [](NetworkFault& player) {
       player.network.IsCanLoading = false;
       player.server.reset();
       player.Run(5);
       player.StartServer();
       EXPECT_TRUE(player.Until([&] { return player.IsLoggedIn(); }));
       player.network.IsCanLoading = true;
     }},
};

INSTANTIATE_TEST_SUITE_P(Cases, NetworkFault, testing::ValuesIn(cases),
                         [](const testing::TestParamInfo<Case>& info) { return info.param.name; });
