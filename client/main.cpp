#include <charconv>
#include <iostream>
#include <map>
#include <optional>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Screen.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/LocalServer.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/widgets/Pointer.h"

namespace {

namespace fs = std::filesystem;

constexpr char usage[] =
    "village --folder DIR [options]\n"
    "\n"
    "DIR holds the packed content, the player's data and the local server's.\n"
    "  --headless          open no window\n"
    "  --fast              let frames follow one another without waiting, each a thirtieth of a second of game time\n"
    "  --frames N          stop after N frames\n"
    "  --shot FILE.png     save the last frame\n"
    "  --tap NODE          wait until a node can be pressed, by name or path, and press it; any number, in order\n"
    "  --fresh             begin as a new player with new settings\n"
    "  --seed N            let chance repeat itself\n"
    "  --server HOST:PORT  play on another server\n";

struct CommandLine {
  fs::path folder;
  bool headless = false;
  bool fast = false;
  bool fresh = false;
  uint64_t frames = 0;
  uint64_t seed = 0;
  fs::path shot;
  std::vector<std::string> taps;
  std::string server;
};

uint64_t ReadNumber(const std::string& text) {
  uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) throw std::invalid_argument("no number: " + text);
  return number;
}

CommandLine Read(int count, char** arguments) {
  CommandLine line;
  const std::map<std::string, bool*> switches = {
      {"--headless", &line.headless}, {"--fast", &line.fast}, {"--fresh", &line.fresh}};
  const std::map<std::string, std::function<void(const std::string&)>> options = {
      {"--folder", [&](const std::string& value) { line.folder = value; }},
      {"--frames", [&](const std::string& value) { line.frames = ReadNumber(value); }},
      {"--seed", [&](const std::string& value) { line.seed = ReadNumber(value); }},
      {"--shot", [&](const std::string& value) { line.shot = value; }},
      {"--tap", [&](const std::string& value) { line.taps.push_back(value); }},
      {"--server", [&](const std::string& value) { line.server = value; }},
  };
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (const auto found = switches.find(name); found != switches.end()) {
      *found->second = true;
    } else if (const auto option = options.find(name); option != options.end() && i + 1 < count) {
      option->second(arguments[++i]);
    } else {
      throw std::invalid_argument("not understood: " + name);
    }
  }
  if (line.folder.empty()) throw std::invalid_argument("--folder is missing");
  return line;
}

void ChooseServer(Deployment& deployment, const std::string& address) {
  const size_t colon = address.rfind(':');
  if (colon == std::string::npos) throw std::invalid_argument("--server needs HOST:PORT");
  deployment.host = address.substr(0, colon);
  deployment.port = static_cast<int32_t>(ReadNumber(address.substr(colon + 1)));
  deployment.contentAddress.clear();
}

void StartApp(const CommandLine& line) {
  engine::AppOptions options;
  options.title = "暖风小村";
  options.identifier = "village";
  options.dataFolder = line.folder / "data";
  options.packageFolder = line.folder / "content";
  options.headless = line.headless;
  options.fast = line.fast;
  options.seed = line.seed;
  if (!fs::exists(options.packageFolder)) {
    throw std::runtime_error(options.packageFolder.string() + ": no packed content; ./play makes it");
  }
  if (line.fresh) fs::remove_all(options.dataFolder);
  engine::App::Start(options);
}

// What the command line asks for while the game runs. Called once a frame.
class Orders {
 public:
  explicit Orders(const CommandLine& line) : line(line) {}

  void Follow() {
    const bool isLast = line.frames && engine::Time::Frame() >= line.frames;
    if (!line.taps.empty()) Tap(isLast);
    if (isLast) engine::App::Quit();
    if (engine::App::Quitting() && !line.shot.empty()) engine::App::SaveScreenshot(line.shot);
  }
  std::string failure;

 private:
  void Tap(bool isLast) {
    constexpr double patience = 60;
    if (const engine::Node* node = Screen::FindPressable(line.taps.front())) {
      engine::Pointer::Tap(*node);
      line.taps.erase(line.taps.begin());
      since = engine::Time::Now();
    } else if (isLast || engine::Time::Now() - since > patience) {
      failure = "nothing called \"" + line.taps.front() + "\" could be pressed";
      engine::App::Quit(1);
    }
  }

  CommandLine line;
  double since = 0;
};

int Play(const CommandLine& line) {
  StartApp(line);
  std::optional<LocalServer> local;
  if (line.fast && line.server.empty()) local.emplace(line.folder / "server", line.folder / "content");
  const fs::path settings = line.folder / "server/client.json";
  Deployment& deployment = Deployment::Current();
  if (line.server.empty() || fs::exists(settings)) deployment = Deployment::Read(settings);
  if (!line.server.empty()) ChooseServer(deployment, line.server);
  GameScene::OpenBuiltIn(GameScene::Logo);
  Orders orders(line);
  engine::App::OnFrame([&] { orders.Follow(); });
  const int status = engine::App::Run();
  if (!orders.failure.empty()) throw std::runtime_error(orders.failure);
  return status;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Play(Read(count, arguments));
  } catch (const std::invalid_argument& error) {
    std::cerr << "village: " << error.what() << "\n\n" << usage;
    return 2;
  } catch (const std::exception& error) {
    std::cerr << "village: " << error.what() << std::endl;
    return 1;
  }
}
