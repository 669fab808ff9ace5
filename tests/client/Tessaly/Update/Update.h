#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <optional>
#include <random>
#include <string>
#include <thread>
#include <vector>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Tessaly/Update/Downloader.h"
#include "client/Tessaly/Update/UpdateManager.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"
#include "server/Server.h"
#include "server/net/Certificates.h"
#include "server/net/Content.h"
#include "tables/TableConfig.h"
#include "tests/KeptPort.h"
#include "tests/TempFolder.h"
#include "tools/builder/Packer.h"

// The update between a package with old content and a server with new one. Each has a main scene that bears its name.
class UpdateTest : public testing::Test, public quor::IUpdateManager {
 public:
  explicit UpdateTest(bool headless = true) {
    Pack(package, "Old", 1);
    Pack(offered, "New", 2);
    engine::App::Start({.dataFolder = folder / "data", .packageFolder = package, .headless = headless});
    StartServer();
    StartContent();
    quor::UpdateManager::loadGameSceneAsync = [] { return true; };
  }
  ~UpdateTest() override {
    engine::App::End();
    content.reset();
    server.reset();
  }

  static void Pack(const std::filesystem::path& to, const std::string& name, unsigned seed) {
    const auto entry = [](const std::string& bytes) {
      return std::make_shared<builder::Entry>(builder::Entry{bytes, [bytes] { return bytes; }, {}});
    };
    std::mt19937 random(seed);
    std::string noise(300000, 0);
    for (char& letter : noise) letter = static_cast<char>(random());
    builder::Packer packer(to, "test");
    packer.WriteResources({"Resources", {{"MessageBox.prefab", entry(R"({"children": [
      {"name": "TitleBg", "children": [{"name": "Title", "Label": {}}]},
      {"name": "Content", "children": [{"name": "Text", "Label": {}}]},
      {"name": "Buttons", "children": [
        {"name": "Ok", "Button": {}, "children": [{"name": "Text", "Label": {}}]},
        {"name": "No", "Button": {}, "children": [{"name": "Text", "Label": {}}]}]}]})")}}});
    packer.WriteBundles({{"art", {{"Assets/noise.txt", entry(noise)}}},
                         {"scene", {{"Assets/Scenes/Main.prefab", entry(R"({"name": ")" + name + "\"}")}}},
                         {"same", {{"Assets/same.txt", entry("same")}}}});
    packer.Finish();
  }

  // Both come back where they were.
  void StartServer() {
    server.emplace(tables, server::Options{.folder = folder / "server", .port = gamePort});
    const std::string address = Deployment::Current().contentAddress;
    Deployment::Current() = Deployment::Read(server->ClientSettings());
    Deployment::Current().contentAddress = address;
  }
  void StartContent() {
    content.emplace(offered / "Bundles", server::Certificates::In(folder / "server"), contentPort);
    Deployment::Current().contentAddress = content->Address();
  }

  void Open() {
    scene = engine::Node::Make("AssetsUpdate", &engine::Scene::Root());
    scene->Add<quor::Downloader>();
    scene->Add<quor::NetworkMonitor>();
    scene->Add<quor::UpdateManager>()->Listener = this;
  }
  void Close() {
    scene->Destroy();
    engine::App::Step(0);
  }

  // Game time runs at most twice as fast as the real one, unless a test is in a hurry: time limits go by game time,
  // and a busy machine must not reach them.
  static constexpr float pace = 0.002f;
  float step = pace;
  template <class Condition>
  bool Until(Condition done) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!done() && std::chrono::steady_clock::now() < end) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      engine::App::Step(step);
    }
    return done();
  }

  static bool HasScene(const std::string& name) { return engine::Scene::Root().Find(name) != nullptr; }
  // The open boxes, the latest last.
  static std::vector<engine::Node*> Boxes() {
    std::vector<engine::Node*> boxes;
    for (int i = 0; i < engine::Scene::Root().ChildCount(); ++i) {
      engine::Node* const node = engine::Scene::Root().Child(i);
      if (node->ActiveSelf() && node->Find("Buttons/Ok")) boxes.push_back(node);
    }
    return boxes;
  }
  static std::string Asked() {
    const auto boxes = Boxes();
    return boxes.empty() ? "" : boxes.back()->Find("Content/Text")->Get<engine::Label>()->Text();
  }
  // The text of the box that comes next.
  std::string Question() {
    Until([] { return !Boxes().empty(); });
    return Asked();
  }
  static void Press(const std::string& button) {
    ASSERT_FALSE(Boxes().empty());
    Boxes().back()->Find("Buttons/" + button)->Get<engine::Button>()->onClick();
  }

  quor::VFile Listed(const std::string& name) const { return quor::VFile::Of(offered / "Bundles", name); }
  void Offer(const std::string& name, const std::string& bytes) {
    engine::WriteFile(offered / "Bundles" / name, bytes);
  }
  // What an earlier run of the game has left of a download.
  void Leave(const std::string& name, const std::string& bytes) {
    engine::WriteFile(folder / "data/Bundles" / Listed(name).hash, bytes);
  }

  void OnMessage(const std::string& msg) override { messages.push_back(msg); }
  void OnProgress(float value) override { progress.push_back(value); }

  std::string Saved(const std::string& name) const {
    return engine::ReadFile(folder / "data/Bundles" / name).value_or("");
  }
  // How much of a download has arrived.
  size_t Stored(const std::string& name) const { return Saved(Listed(name).hash).size(); }
  std::string Offered(const std::string& name) const {
    return engine::ReadFile(offered / "Bundles" / name).value_or("");
  }

  const TempFolder folder{"update"};
  const std::filesystem::path package = folder / "package";
  const std::filesystem::path offered = folder / "offered";
  QuenmarkConfig::TableConfig tables;
  const KeptPort gamePort;
  const KeptPort contentPort;
  std::optional<server::Server> server;
  std::optional<server::Content> content;
  engine::Ref<engine::Node> scene;
  std::vector<std::string> messages;
  std::vector<float> progress;
};
