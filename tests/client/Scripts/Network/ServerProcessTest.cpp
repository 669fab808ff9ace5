#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstring>
#include <system_error>
#include <vector>

#include "engine/base/Files.h"
#include "tables/TableFile.h"
#include "tests/client/Scripts/Network/Network.h"

// The server's own program, with commands on its input and its first line of output read.
class ServerProgram {
 public:
  ServerProgram(const std::filesystem::path& folder, const std::filesystem::path& tables, int port) {
    int input[2];
    int output[2];
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "village-server";
    std::string arguments[] = {"village-server", "--folder",          folder, "--tables", tables,
                               "--port",         std::to_string(port)};
    std::vector<char*> texts;
    for (std::string& argument : arguments) texts.push_back(argument.data());
    texts.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, input[0], 0);
    posix_spawn_file_actions_adddup2(&files, output[1], 1);
    const int error = posix_spawn(&process, program.c_str(), &files, nullptr, texts.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error) throw std::system_error(error, std::generic_category(), program);
    close(input[0]);
    close(output[1]);
    commands = input[1];
    FILE* const lines = fdopen(output[0], "r");
    char line[4096] = "";
    if (fgets(line, sizeof line, lines)) settings = std::string(line, strcspn(line, "\n"));
    fclose(lines);
  }
  ~ServerProgram() {
    close(commands);
    int status = 0;
    waitpid(process, &status, 0);
  }
  void Tell(const std::string& command) const {
    EXPECT_EQ(write(commands, (command + "\n").data(), command.size() + 1), static_cast<ssize_t>(command.size() + 1));
  }
  void Kill() const { kill(process, SIGKILL); }

  std::filesystem::path settings;

 private:
  pid_t process = 0;
  int commands;
};

TEST_F(Network, ServerProgramKeepsPlayersEvenWhenItIsKilled) {
  server.reset();
  const auto file = game.folder / "Table.bytes";
  engine::WriteFile(file, QuenmarkConfig::WriteTableFile(tables));
  std::optional<ServerProgram> program;
  program.emplace(game.folder / "server", file, port);
  ASSERT_FALSE(program->settings.empty());
  Deployment::Current() = Deployment::Read(program->settings);
  ASSERT_TRUE(LogIn());
  program->Tell("refuse SetNickName 23");
  ASSERT_TRUE(Until([&] {
    NetWorkRequest::SetNickName("阿明");
    return HasLogged("PlayerNicknameLimit");
  }));
  program->Tell("answer SetNickName");
  ASSERT_TRUE(Until([&] {
    NetWorkRequest::SetNickName("阿明");
    return Name() == "阿明";
  }));
  program->Kill();
  ASSERT_TRUE(Until([&] { return !network.IsConnected(); }));
  NetWorkRespond::CachePlayerData()->PlayerName.clear();
  program.emplace(game.folder / "server", file, port);
  network.ReConnectToServer();
  EXPECT_TRUE(Until([&] { return Name() == "阿明"; }));
}
