#include <gmock/gmock.h>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/base/Archive.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "tests/TempFolder.h"

using engine::TextAsset;
using quor::AssetRequest;
using quor::Assets;
using quor::Loaded;
using quor::Manifest;
using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

namespace {

class AssetsTest : public testing::Test {
 protected:
  void SetUp() override {
    stopListening = engine::ListenToLog([this](const engine::LogEntry& entry) { log.push_back(entry.message); }, true);
    engine::App::Start({.dataFolder = folder / "data", .packageFolder = folder / "package", .headless = true});
  }
  void TearDown() override {
    engine::App::End();
    stopListening();
  }

  // Archives "a", "b" … with a text of their own name each, and what each of them needs.
  void Pack(const std::vector<std::vector<int32_t>>& dependencies, std::vector<std::string> variants = {}) {
    Manifest manifest;
    manifest.activeVariants = std::move(variants);
    manifest.dirs = {"Assets"};
    for (size_t i = 0; i < dependencies.size(); ++i) {
      const std::string name(1, static_cast<char>('a' + i));
      manifest.assets.push_back({name + ".txt", static_cast<int32_t>(i), 0});
      manifest.bundles.push_back({name + ".pack", static_cast<int32_t>(i), dependencies[i], 0, ""});
      WriteText("package/Bundles/" + name + ".pack", "Assets/" + name + ".txt", name);
    }
    WriteText("package/Bundles/manifest.pack", Assets::ManifestAsset, manifest.Text());
  }
  void WriteText(const std::string& file, const std::string& path, const std::string& text) const {
    engine::WriteArchive(folder / file, {{path, text}});
  }

  static std::string Start() {
    const auto manifest = Assets::Initialize();
    EXPECT_FALSE(manifest->IsDone());
    for (int frame = 0; frame < 3; ++frame) engine::App::Step();
    EXPECT_TRUE(manifest->IsDone());
    return manifest->error;
  }
  static void SweepOnce() {
    Assets::RemoveUnusedAssets();
    engine::App::Step();
  }
  static bool IsOpen(const std::string& name) { return engine::FindAsset("Assets/" + name + ".txt") != nullptr; }

  const TempFolder folder{"assets"};
  std::vector<std::string> log;
  std::function<void()> stopListening;
};

}  // namespace

TEST_F(AssetsTest, CountWhoNeedsAnAsset) {
  Pack({{}});
  ASSERT_EQ(Start(), "");
  const auto request = Assets::LoadAsset("Assets/a.txt");
  EXPECT_EQ(Assets::LoadAsset("Assets/a.txt"), request);
  EXPECT_EQ(request->refCount, 2);
  request->Release();
  SweepOnce();
  EXPECT_TRUE(request->asset);
  request->Release();
  Assets::RemoveUnusedAssets();
  const Loaded<TextAsset> again("Assets/a.txt");
  engine::App::Step();
  EXPECT_FALSE(request->asset) << "what was swept goes, although the path was asked for again";
  EXPECT_TRUE(again);
  EXPECT_THAT(log, Contains(EndsWith("[Assets]UnloadAsset:Assets/a.txt")));
}

TEST_F(AssetsTest, LoadTheArchivesThatAnArchiveNeeds) {
  Pack({{1, 2}, {}, {0}});  // "a" and "c" need each other
  ASSERT_EQ(Start(), "");
  { const Loaded<TextAsset> b("Assets/b.txt"); }
  SweepOnce();
  SweepOnce();
  EXPECT_FALSE(IsOpen("b"));
  const Loaded<TextAsset> a("Assets/a.txt");
  EXPECT_TRUE(IsOpen("a") && IsOpen("b") && IsOpen("c"));
}

TEST_F(AssetsTest, PreferDownloadedArchives) {
  Pack({{}});
  Assets::updatePath = (folder / "data/Bundles/").string();
  WriteText("data/Bundles/a.pack", "Assets/a.txt", "newer");
  ASSERT_EQ(Start(), "");
  EXPECT_EQ(Loaded<TextAsset>("Assets/a.txt")->bytes, "newer");
}

TEST_F(AssetsTest, ChooseTheActiveVariantOfAnArchive) {
  Pack({{}, {}}, {"a.hd", "b.pack", "hd"});
  engine::WriteFile(folder / "package/Bundles/a.hd", *engine::ReadFile(folder / "package/Bundles/b.pack"));
  // An entry without a variant is only the name of one.
  ASSERT_EQ(Start(), "");
  EXPECT_THAT(Assets::LoadBundle("a.pack")->url, EndsWith("/a.hd"));
}

TEST_F(AssetsTest, GiveNothingAndSayWhyForWhatIsMissing) {
  Pack({{}, {}});
  std::filesystem::remove(folder / "package/Bundles/b.pack");
  ASSERT_EQ(Start(), "");
  const std::pair<const char*, const char*> cases[] = {
      {"Assets/none.txt", "error! file not exist:Assets/none.txt"},
      {"http://localhost/a.txt", "error! file not exist:http://localhost/a.txt"},
      {"file:///etc/passwd", "error! file not exist:file:///etc/passwd"},
      {"Assets/b.txt", "assetBundle == null"},
  };
  for (const auto& [path, error] : cases) {
    std::shared_ptr<AssetRequest> request;
    EXPECT_FALSE(Assets::LoadAsset<TextAsset>(path, request));
    ASSERT_TRUE(request);
    EXPECT_EQ(request->error, error);
    EXPECT_TRUE(request->IsDone());
    EXPECT_THAT(log, Contains(HasSubstr("请检查! AssetsPath:" + std::string(path) + " Type:")));
  }
  EXPECT_FALSE(Loaded<TextAsset>(""));
  EXPECT_FALSE(Loaded<engine::Template>("Assets/a.txt")) << "of another type";
  std::shared_ptr<AssetRequest> request;
  EXPECT_FALSE(Assets::InstantiateAssets("", request));
  EXPECT_FALSE(Assets::LoadBundle(""));
}

TEST_F(AssetsTest, RefuseAManifestThatIsMissingOrDamaged) {
  EXPECT_EQ(Start(), "assetBundle == null");
  const std::string bad[] = {
      "{",
      "{}",
      R"({"activeVariants":[],"dirs":[],"searchDirs":[],"assets":[],"bundles":[{"name":"../a","id":0,"deps":[],"len":0,"hash":""}]})",
      R"({"activeVariants":[],"dirs":[],"searchDirs":[],"assets":[],"bundles":[{"name":"a","id":0,"deps":[1],"len":0,"hash":""}]})",
      R"({"activeVariants":[],"dirs":[],"searchDirs":[],"assets":[{"name":"a","bundle":0,"dir":0}],"bundles":[]})",
  };
  for (const std::string& text : bad) EXPECT_THROW(Manifest::Parse(text), std::runtime_error) << text;
  WriteText("package/Bundles/manifest.pack", "Assets/Other.asset", "");
  EXPECT_EQ(Start(), "manifest == null");
  WriteText("package/Bundles/manifest.pack", Assets::ManifestAsset, "{");
  EXPECT_THAT(Start(), HasSubstr("damaged"));
}

TEST_F(AssetsTest, CallBackOnceAndSurviveWhatThatThrows) {
  AssetRequest request;
  int calls = 0;
  request.completed = [&](AssetRequest&) {
    ++calls;
    throw std::runtime_error("no");
  };
  EXPECT_FALSE(request.Update());
  EXPECT_FALSE(request.Update());
  EXPECT_EQ(calls, 1);
}
