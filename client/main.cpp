/*
 * Turns the command line into one run of the game and an exit status. Read fills a CommandLine,
 * and Play works through it in a fixed order: lock the folder, start the engine, make a local
 * server if one is wanted, choose the deployment, open the first scene and run the frames. Orders
 * checks on each frame whether the steps or the frame limit ask for an end. Failures travel as
 * exceptions to main, which answers 2 with the usage for std::invalid_argument and 1 for other
 * standard exceptions.
 */
#include <charconv>
#include <iostream>
#include <map>
#include <optional>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Screen.h"
#include "client/Scripts/GameEnter/GameScene.h"
#include "client/Scripts/Network/LocalServer.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Steps.h"
#include "engine/app/App.h"
#include "engine/app/Settings.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "server/files/Files.h"
#include "server/player/Village.h"

namespace {

namespace fs = std::filesystem;

constexpr char usage[] =
    "village --folder DIR [options]\n"
    "\n"
    "DIR holds the packed content, the player's data and the local server's.\n"
    "  --home DIR          keep the player's data and the local server's there instead\n"
    "  --headless          open no window\n"
    "  --fast              let frames follow one another without waiting, each a thirtieth of a second of game time\n"
    "  --frames N          stop after N frames; fail if an error was logged or the game never logged in\n"
    "  --shot FILE.png     save the last frame\n"
    "  --size WxH          the window's size in pixels\n"
    "  --fresh             begin as a new player with new settings\n"
    "  --village NAME      begin with a prepared player, beside the real one: new, early, middle or late\n"
    "  --seed N            let chance repeat itself\n"
    "  --server HOST:PORT  play on another server\n"
    "  --verbose           print the whole log, not only errors\n"
    "  --help              print this\n"
    "\n"
    "Steps, any number, in their order. Without a window and without --frames, the game ends after the last.\n"
    "  --tap NODE          wait until a node can be pressed, by name or path, and press it\n"
    "  --hold NODE:S       the same, for S seconds\n"
    "  --drag NODE:X,Y     drag it so far to the right and upwards; the screen is 720 wide\n"
    "  --wait S            let S seconds pass\n"
    "  --save FILE.png     save the present frame\n";

// An empty path, text or optional means that the option was not given. Zero frames mean no limit,
// so --frames 0 is the same as leaving it out.
struct CommandLine {
  fs::path folder;
  fs::path home;
  bool headless = false;
  bool fast = false;
  bool fresh = false;
  bool verbose = false;
  bool help = false;
  std::optional<engine::Vector2> size;
  std::optional<server::Village> village;
  uint64_t frames = 0;
  uint64_t seed = 0;
  fs::path shot;
  std::vector<PlayStep> steps;
  std::string server;
};

// The whole text must be digits: "12x" stops before the x and is refused, and so are an empty
// text, a sign, a space and a number beyond 64 bits.
uint64_t ReadNumber(const std::string& text) {
  uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) throw std::invalid_argument("no number: " + text);
  return number;
}

server::Village ReadVillage(const std::string& name) {
  const auto village = server::VillageNamed(name);
  if (!village) throw std::invalid_argument("no such village: " + name);
  return *village;
}

CommandLine Read(int count, char** arguments) {
  CommandLine line;
  // Both maps point into `line`, so they must not outlive this call. A repeated option overwrites
  // its earlier value, while steps pile up in their order.
  const std::map<std::string, bool*> switches = {{"--headless", &line.headless},
                                                 {"--fast", &line.fast},
                                                 {"--fresh", &line.fresh},
                                                 {"--verbose", &line.verbose},
                                                 {"--help", &line.help}};
  const std::map<std::string, std::function<void(const std::string&)>> options = {
      {"--folder", [&](const std::string& value) { line.folder = value; }},
      {"--home", [&](const std::string& value) { line.home = value; }},
      {"--frames", [&](const std::string& value) { line.frames = ReadNumber(value); }},
      {"--seed", [&](const std::string& value) { line.seed = ReadNumber(value); }},
      {"--shot", [&](const std::string& value) { line.shot = value; }},
      {"--size", [&](const std::string& value) { line.size = Screen::ReadSize(value); }},
      {"--village", [&](const std::string& value) { line.village = ReadVillage(value); }},
      {"--server", [&](const std::string& value) { line.server = value; }},
  };
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    // An option that takes a value but stands last fails the i + 1 < count tests below and ends as
    // "not understood".
    if (const auto found = switches.find(name); found != switches.end()) {
      *found->second = true;
    } else if (const auto option = options.find(name); option != options.end() && i + 1 < count) {
      option->second(arguments[++i]);
    } else if (PlayStep::IsOption(name) && i + 1 < count) {
      line.steps.push_back(PlayStep::Read(name, arguments[++i]));
    } else {
      throw std::invalid_argument("not understood: " + name);
    }
  }
  if (line.folder.empty() && !line.help) throw std::invalid_argument("--folder is missing");
  // Play relies on this: it uses `local` without a test when a village is given, and with --server
  // there is none.
  if (line.village && !line.server.empty()) throw std::invalid_argument("--village needs the local server");
  return line;
}

void ChooseServer(Deployment& deployment, const std::string& address) {
  // The last colon divides, so a host may hold colons itself: ::1:8080 gives the host ::1 and the
  // port 8080.
  const size_t colon = address.rfind(':');
  if (colon == std::string::npos) throw std::invalid_argument("--server needs HOST:PORT");
  deployment.host = address.substr(0, colon);
  deployment.port = static_cast<int32_t>(ReadNumber(address.substr(colon + 1)));
  deployment.contentAddress.clear();
}

// Where the player's data and the local server's lie.
fs::path HomeOf(const CommandLine& line) {
  const fs::path& home = line.home.empty() ? line.folder : line.home;
  // A prepared player gets a subfolder, games/prepared for games, so that what StartApp deletes
  // for it is not the real player's.
  return line.village ? home / "prepared" : home;
}

void StartApp(const CommandLine& line) {
  engine::AppOptions options;
  options.title = "暖风小村";
  options.icon = "🏡";
  options.identifier = "village";
  options.dataFolder = HomeOf(line) / "data";
  options.packageFolder = line.folder / "content";
  options.headless = line.headless;
  options.fast = line.fast;
  options.seed = line.seed;
  if (line.size) options.window = *line.size;
  // Tested before anything is deleted, so a mistyped --folder costs no saved data.
  if (!fs::exists(options.packageFolder)) {
    throw std::runtime_error(options.packageFolder.string() + ": no packed content; ./play makes it");
  }
  // --fresh empties only the player's data; a village empties the local server's folder too, which
  // is why this must run before Play makes that server. A folder that isn't there is no error for
  // remove_all.
  if (line.fresh || line.village) fs::remove_all(options.dataFolder);
  if (line.village) fs::remove_all(HomeOf(line) / "server");
  engine::App::Start(options);
  if (line.village) engine::Settings::SetInt("FirstGame", 1);  // the opening comic was seen
  // An empty optional is less than any value, so this is false without --village. It depends on
  // the order of the Village values.
  if (line.village >= server::Village::Middle) engine::Settings::SetInt("PVEWeakTutorial", 1);  // and the meadow
}

// What the command line asks for while the game runs. Called once a frame.
class Orders {
 public:
  explicit Orders(const CommandLine& line) : line(line), steps(line.steps) {}

  void Follow() {
    const bool endsWithSteps = line.headless && !line.frames && !line.steps.empty();
    // Zero has to be ruled out first, as any frame number is >= 0 and the game would end at once.
    const bool isLast = line.frames && engine::Time::Frame() >= line.frames;
    if (isLast || (endsWithSteps && !steps.Running())) engine::App::Quit();
    if (isLast || !steps.Running()) failure = steps.Failure();
    if (!failure.empty()) engine::App::Quit(1);
    // Comes after the Quit calls above, so that an end they ask for can still be saved; one asked
    // for elsewhere counts too.
    if (engine::App::Quitting() && !line.shot.empty()) engine::App::SaveScreenshot(line.shot);
  }
  std::string failure;

 private:
  CommandLine line;
  Steps steps;
};

// Remembers the last error of the log, for the program's last line.
class LastError {
 public:
  LastError()
      : stopListening(engine::ListenToLog(
            [this](const engine::LogEntry& entry) {
              // Later errors replace earlier ones. Without a line break find gives npos, and
              // substr then takes the whole message.
              if (entry.kind > engine::LogKind::Warning) text = entry.message.substr(0, entry.message.find('\n'));
            },
            false)) {}
  // The listener holds `this`, so it has to go before the object does.
  ~LastError() { stopListening(); }
  std::optional<std::string> text;

 private:
  std::function<void()> stopListening;
};

int Play(const CommandLine& line) {
  if (line.help) {
    std::cout << usage;
    return 0;
  }
  engine::SetVerboseConsole(line.verbose);
  // Taken before StartApp deletes or creates anything in there, and held until Play returns.
  const server::FolderLock lock(HomeOf(line));
  LastError lastError;
  StartApp(line);
  std::optional<LocalServer> local;
  if ((line.fast || line.village) && line.server.empty())
    local.emplace(HomeOf(line) / "server", line.folder / "content");
  if (line.village) {
    local->server->PrepareNewPlayers([village = *line.village](auto& context) { PrepareVillage(context, village); });
  }
  const fs::path settings = HomeOf(line) / "server/client.json";
  Deployment& deployment = Deployment::Current();
  // With --server and no settings file the present deployment stays as the base. ChooseServer has
  // to come after, or reading the file would overwrite the chosen host and port.
  if (line.server.empty() || fs::exists(settings)) deployment = Deployment::Read(settings);
  if (!line.server.empty()) ChooseServer(deployment, line.server);
  GameScene::OpenBuiltIn(GameScene::Logo);
  Orders orders(line);
  engine::App::OnFrame([&] { orders.Follow(); });
  const int status = engine::App::Run();
  // A failed step is reported ahead of a logged error. A logged error alone fails the run only
  // with --frames; otherwise the status has to be nonzero already.
  if (!orders.failure.empty()) throw std::runtime_error(orders.failure);
  if (lastError.text && (status != 0 || line.frames)) throw std::runtime_error(*lastError.text);
  if (line.frames && !NetWorkRespond::CachePlayerData()) throw std::runtime_error("the game never logged in");
  return status;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Play(Read(count, arguments));
  } catch (const std::invalid_argument& error) {
    // This handler must stand before the next, since std::invalid_argument is a std::exception as
    // well. ChooseServer's complaints from within Play arrive here too.
    std::cerr << "village: " << error.what() << "\n\n" << usage;
    return 2;
  } catch (const std::exception& error) {
    std::cerr << "village: " << error.what() << std::endl;
    return 1;
  }
}
