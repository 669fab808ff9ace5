#include <sys/resource.h>

#include <asio.hpp>
#include <nlohmann/json.hpp>

#include "server/files/Files.h"
#include "tests/client/Scripts/Network/Network.h"

// The server with a disk, a file or a port that fails it.
class ServerFaults : public Network {
 protected:
  std::filesystem::path PlayerFile() const { return *std::filesystem::directory_iterator(home / "players"); }

  std::string NameAfter(void (*request)()) {
    request();
    EXPECT_TRUE(Until([&] { return network.IsIdle(); }));
    return Name();
  }

  const std::filesystem::path home = game.folder / "server";
};

TEST_F(ServerFaults, AFullDiskRefusesAndKeepsWhatWasAnswered) {
  ASSERT_TRUE(LogIn());
  ASSERT_EQ(NameAfter([] { NetWorkRequest::SetNickName("阿明"); }), "阿明");
  const std::string file = PlayerFile();
  const std::string saved = server::ReadFile(file);

  std::filesystem::create_symlink("/dev/full", file + ".new");
  EXPECT_EQ(NameAfter([] { NetWorkRequest::SetNickName("小红"); }), "阿明");
  EXPECT_TRUE(HasLogged(file));
  EXPECT_EQ(NameAfter(NetWorkRequest::GetNickName), "阿明");

  std::filesystem::create_symlink("/dev/full", file + ".new");
  server.reset();  // the end of a connection is saved too
  ASSERT_FALSE(std::filesystem::is_symlink(file));
  EXPECT_EQ(server::ReadFile(file), saved);
}

TEST_F(ServerFaults, ADamagedFileRefusesTheLoginAndStaysAsItIs) {
  ASSERT_TRUE(LogIn());
  const std::string file = PlayerFile();
  nlohmann::json otherShape = nlohmann::json::parse(server::ReadFile(file));
  otherShape["egg"] = {{"days", "seven"}};
  for (const std::string& damaged : {otherShape.dump(), otherShape.dump().substr(0, 40)}) {
    server.reset();
    server::WriteFile(file, damaged);
    StartServer();
    game.TakeLog();
    log.clear();
    network.ConnectToServer();
    EXPECT_TRUE(Until([&] { return HasLogged("无法登录，请稍后再试。" + file); }));
    server.reset();
    EXPECT_EQ(server::ReadFile(file), damaged);
  }
  EXPECT_TRUE(engine::App::Quitting());
}

TEST_F(ServerFaults, ASecondStartEndsAndLeavesTheFirstAlone) {
  EXPECT_THROW(server::Server(tables, {.folder = home}), std::runtime_error);
  Deployment::Current() = Deployment::Read(server->ClientSettings());
  EXPECT_TRUE(LogIn());
}

TEST_F(ServerFaults, AFolderKeepsItsPortsWhileTheyAreFree) {
  const auto start = [&](const std::filesystem::path& folder) {
    return std::make_unique<server::Server>(tables, server::Options{.folder = folder, .content = game.folder});
  };
  auto first = start(game.folder / "first");
  const Deployment before = Deployment::Read(first->ClientSettings());
  first.reset();
  first = start(game.folder / "first");
  const Deployment after = Deployment::Read(first->ClientSettings());
  EXPECT_EQ(after.port, before.port);
  EXPECT_EQ(after.contentAddress, before.contentAddress);

  std::filesystem::copy(game.folder / "first", game.folder / "copy");
  const Deployment beside = Deployment::Read(start(game.folder / "copy")->ClientSettings());
  EXPECT_NE(beside.port, before.port);
  EXPECT_NE(beside.contentAddress, before.contentAddress);
}

TEST_F(ServerFaults, ItAcceptsAgainAfterRunningOutOfFiles) {
  asio::io_context context;
  asio::ip::tcp::socket caller(context, asio::ip::tcp::v4());
  server->NewestTraffic();  // its thread is running
  rlimit usual{};
  getrlimit(RLIMIT_NOFILE, &usual);
  const rlimit none{0, usual.rlim_max};
  setrlimit(RLIMIT_NOFILE, &none);
  caller.connect({asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)});
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  setrlimit(RLIMIT_NOFILE, &usual);
  EXPECT_TRUE(LogIn());
}
