#include <asio.hpp>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/LocalServer.h"
#include "engine/base/Files.h"
#include "tests/client/Scripts/Network/Network.h"

TEST_F(Network, LogsInAndExchangesHeartbeats) {
  network.ConnectToServer();
  while (!network.SetPlayerDataSuccess) {
    NetWorkRequest::GetPlayerGDP();  // before onConnect and login nothing leaves
    Run(0.03f);
  }
  EXPECT_FALSE(network.IsFirstFocus);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->baseIncome, 1);
  ASSERT_EQ(NetWorkRespond::LastLogin().Items.size(), 1);
  EXPECT_EQ(NetWorkRespond::LastLogin().Items[0].number(), 1200u);
  NetWorkRespond::CachePlayerData()->goldNum = 0;
  Run(59);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->goldNum, TokenNum(0));
  Run(2);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->goldNum, TokenNum(1200));
  EXPECT_FALSE(HasLogged("错误类型"));
}

// The first connection can break before its login is answered; the second one is then the first login all the same.
TEST_F(Network, StartsTheHeartbeatWithWhicheverLoginIsAnsweredFirst) {
  server->Swallow(ProtoBufType::Login);
  network.ConnectToServer();
  ASSERT_TRUE(Until([&] { return network.IsConnected(); }));
  server->Drop();
  ASSERT_TRUE(Until([&] { return !network.IsConnected(); }));
  server->AnswerAgain(ProtoBufType::Login);
  ASSERT_TRUE(Until([&] { return network.SetPlayerDataSuccess; }));
  EXPECT_FALSE(network.IsFirstFocus);
  EXPECT_FALSE(IsShown("UILoadingView"));
  Run(61);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->goldNum, TokenNum(1200));
}

TEST_F(Network, TellsItsListenersOfConnectionsAndMessages) {
  struct Listener : engine::Object {
    std::string heard;
    void Login(const google::protobuf::Message& message) {
      heard += message.GetDescriptor()->name() + " ";
      EventCenter::RemoveListener<&Listener::Login>(ProtoBufType::ResLogin, this);
    }
  } listener;
  EventCenter::AddListener<&Listener::Login>(ProtoBufType::ResLogin, &listener);
  network.OnConnectFail.Add(&listener, [&] { listener.heard += "failed "; });
  network.OnConnectSuccess.Add(&listener, [&] { listener.heard += "connected "; });
  network.OnDisConnectToServer.Add(&listener, [&] { listener.heard += "lost "; });
  network.OnReConnectSuccess.Add(&listener, [&] { listener.heard += "back"; });

  const std::string host = std::exchange(Deployment::Current().host, "");
  network.ConnectToServer();
  ASSERT_TRUE(Until([&] { return !listener.heard.empty(); }));
  Deployment::Current().host = host;
  ASSERT_TRUE(LogIn());
  server->Drop();
  ASSERT_TRUE(Until([&] { return network.IsReConnect && network.IsIdle(); }));
  EXPECT_EQ(listener.heard, "failed connected resLogin lost back");
}

TEST_F(Network, TrustsOnlyItsOwnServer) {
  const Deployment right = Deployment::Current();
  const auto refuses = [&](Deployment where) {
    Deployment::Current() = where;
    network.ConnectToServer();
    const bool refused = Until([&] { return HasLogged("连接服务器失败!"); });
    log.clear();
    return refused && !network.IsConnected();
  };

  Deployment otherName = right;
  otherName.host = "127.0.0.1";  // the certificate is for "localhost"
  EXPECT_TRUE(refuses(otherName));

  server::Options options;
  options.folder = game.folder / "stranger";
  const server::Server stranger(tables, options);
  Deployment otherAuthority = right;
  otherAuthority.port = stranger.Port();
  EXPECT_TRUE(refuses(otherAuthority));

  Deployment wrongPassword = right;
  wrongPassword.pfxKey = "d3Jvbmc=";
  EXPECT_TRUE(refuses(wrongPassword));

  Deployment nobody = right;
  nobody.clientCertificate.clear();
  EXPECT_TRUE(refuses(nobody));

  Deployment noName = right;
  noName.host = "";
  EXPECT_TRUE(refuses(noName));

  Deployment::Current() = right;
  EXPECT_TRUE(LogIn());
}

// Somebody listens but never says a word.
TEST_F(Network, GoesOnWhileNobodyAnswers) {
  asio::io_context context;
  asio::ip::tcp::acceptor silent(context, {asio::ip::address_v4::loopback(), 0});
  Deployment::Current().port = silent.local_endpoint().port();
  const auto start = std::chrono::steady_clock::now();
  network.ConnectToServer();
  for (int frame = 0; frame < 100; ++frame) engine::App::Step();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
  EXPECT_FALSE(HasLogged("连接服务器失败!"));
  EXPECT_TRUE(Until([&] { return HasLogged("连接服务器失败!"); })) << "an attempt doesn't last for ever";
}

// Over a slow line an attempt takes longer than the player's patience.
TEST_F(Network, AskingAgainKeepsTheAttemptThatIsUnderWay) {
  asio::io_context context;
  asio::ip::tcp::acceptor silent(context, {asio::ip::address_v4::loopback(), 0});
  Deployment::Current().port = silent.local_endpoint().port();
  network.ReConnectToServer();
  const asio::ip::tcp::socket attempt = silent.accept();
  for (int press = 0; press < 3; ++press) {
    for (int frame = 0; frame < 70; ++frame) engine::App::Step();
    EXPECT_TRUE(IsShown("UIReconnection"));
    network.ReConnectToServer();
  }
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  silent.non_blocking(true);
  std::error_code nobody;
  silent.accept(nobody);
  EXPECT_EQ(nobody, asio::error::would_block);
}

// However slow the machine is, the same frames bring the same answers.
TEST_F(Network, AnswersOfTheLocalServerGoByGameTime) {
  engine::WriteFile(game.folder / "content" / "Table.bytes", QuenmarkConfig::WriteTableFile(tables));
  std::filesystem::create_directory(game.folder / "content" / "Bundles");
  const LocalServer local(game.folder / "local", game.folder / "content");
  network.ConnectToServer();
  Run(0.2f);
  ASSERT_TRUE(network.SetPlayerDataSuccess);

  local.server->Delay(2);
  const auto start = std::chrono::steady_clock::now();
  NetWorkRequest::SetNickName("阿明");
  Run(1.9f);
  EXPECT_EQ(Name(), "");
  Run(0.3f);
  EXPECT_EQ(Name(), "阿明");
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2)) << "frames waited for nothing";
}
