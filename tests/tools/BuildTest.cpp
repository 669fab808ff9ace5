#include <gmock/gmock.h>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Image.h"
#include "engine/motion/FigureData.h"
#include "tests/TempFolder.h"
#include "tools/builder/Build.h"
#include "tools/builder/Json.h"

using builder::Build;
using quor::Assets;
using quor::Loaded;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

class BuildTest : public testing::Test {
 protected:
  void SetUp() override {
    Write("Common/pictures.json",
          R"({"Common": {"button": {"size": [8, 6], "layers": [{"shape": "box", "fill": "#FF0000"}]}}})");
    Write("Common/templates/Button.json", R"({"params": {"icon": "Common/button"}, "Image": {"sprite": "$icon"}})");
    Write("Common/texts.txt", "# the start\nHello = 你好\\n{0}\n");
    Write("UIGift/texts.txt", "Gift=礼物=1\n");
    Write("UIGift/templates/UIGift.json",
          R"({"size": [600, 400], "Canvas": {}, "children": [{"use": "Button", "name": "Sure"}]})");
  }
  void TearDown() override { engine::App::End(); }

  void Write(const std::string& file, const std::string& text) { engine::WriteFile(Source() / file, text); }
  std::filesystem::path Source() const { return folder / "content"; }
  std::filesystem::path Output() const { return folder / "package"; }

  void StartGame() {
    engine::App::Start({.dataFolder = folder / "data", .packageFolder = Output(), .headless = true, .fast = true});
    const auto manifest = Assets::Initialize();
    for (int frame = 0; frame < 3 && !manifest->IsDone(); ++frame) engine::App::Step();
    ASSERT_TRUE(manifest->IsDone());
    ASSERT_EQ(manifest->error, "");
  }

  // An archive lets go of those that it needs when it is unloaded itself, so it takes some rounds.
  static void Sweep() {
    for (int round = 0; round < 3; ++round) {
      Assets::RemoveUnusedAssets();
      engine::App::Step();
    }
  }

  const TempFolder folder{"build"};
};

const std::string gift = "Assets/GameAssets/BundleRes/Prefab/UI/UIGift/UIGift.prefab";
const std::string buttons = "Assets/GameAssets/Atlas/Common";

}  // namespace

TEST_F(BuildTest, MakesWhatTheGameLoadsCountsAndUnloads) {
  Build(Source(), Output());
  StartGame();
  {
    const Loaded<engine::TextAsset> texts("Assets/GameAssets/Language/chinese.txt");
    ASSERT_TRUE(texts);
    EXPECT_EQ(texts->bytes, "Gift=礼物=1|\nHello=你好\n{0}|\n");
    const Loaded<engine::TextAsset> tables("Assets/GameAssets/ConfigDefine/Table.bytes");
    ASSERT_TRUE(tables);
    EXPECT_EQ(tables->bytes, engine::ReadFile(Output() / "Table.bytes")) << "the local server reads the same";
    const Loaded<engine::Atlas> atlas(buttons);
    ASSERT_TRUE(atlas);
    const auto button = atlas->Find("button");
    ASSERT_TRUE(button);
    EXPECT_EQ(button->area.Size(), (engine::Vector2{8, 6}));
    std::shared_ptr<quor::AssetRequest> request;
    const engine::Node* form = Assets::InstantiateAssets(gift, request);
    ASSERT_TRUE(form);
    EXPECT_EQ(form->name, "UIGift");
    EXPECT_EQ(form->Find("Sure")->Get<engine::Image>()->Sprite(), button) << "both are the same picture";
    request->Release();
    Sweep();
    EXPECT_FALSE(engine::FindAsset(gift));
    EXPECT_TRUE(engine::FindAsset(buttons + ".atlas")) << "it is still held";
  }
  Sweep();
  EXPECT_FALSE(engine::FindAsset(buttons + ".atlas"));
  EXPECT_FALSE(engine::FindAsset("Assets/GameAssets/Language/chinese.txt"));
  EXPECT_TRUE(Loaded<engine::Template>(gift)) << "it loads anew";
}

TEST_F(BuildTest, FiguresFindTheirPicturesAndSharedClips) {
  Write("Common/figures/Common/Moves.json", R"({"clips": {"idle": {"length": 2}, "walk": {"length": 1}}})");
  Write("UIPet/figures/Pet/1.json", R"({"skins": {"default": {"body": "Common/button"}}, "clips": "Common/Moves"})");
  Write("UIPet/figures/Pet/2.json",
        R"({"skins": {"default": {"body": {"sprite": "Common/button"}}}, "clips": {"walk": "Common/Moves"}})");
  EXPECT_THAT(Build(Source(), Output()).missing, IsEmpty());
  StartGame();
  const Loaded<engine::FigureData> one("Assets/GameAssets/Pet/1");
  const Loaded<engine::FigureData> two("Assets/GameAssets/Pet/2");
  ASSERT_TRUE(one);
  ASSERT_TRUE(two);
  EXPECT_EQ(one->Length("idle"), 2);
  EXPECT_EQ(two->Length("idle"), 0);
  EXPECT_EQ(two->Length("walk"), 1);
  EXPECT_EQ(one->size, (engine::Vector2{8, 6}));
  EXPECT_EQ(two->size, (engine::Vector2{8, 6}));
}

TEST_F(BuildTest, PacksAgainOnlyWhatHasChanged) {
  EXPECT_THAT(Build(Source(), Output()).written, Contains("Bundles/Common_art.pack"));
  const std::string list = (Output() / "Bundles/ver").string();
  EXPECT_EQ(quor::Versions::LoadVersion(list), 1);
  EXPECT_THAT(Build(Source(), Output()).written, IsEmpty());
  EXPECT_EQ(quor::Versions::LoadVersion(list), 1);

  Write("UIGift/templates/UIGift.json", R"({"Image": {"sprite": "Common/button"}})");
  EXPECT_THAT(Build(Source(), Output()).written, ElementsAre("Bundles/UIGift.pack", "Bundles/manifest.pack"));
  EXPECT_EQ(quor::Versions::LoadVersion(list), 2);

  std::filesystem::remove_all(Source() / "UIGift/templates");
  Build(Source(), Output());
  EXPECT_FALSE(std::filesystem::exists(Output() / "Bundles/UIGift.pack"));
  const auto files = quor::Versions::LoadVersions(list);
  ASSERT_EQ(files.size(), 4u);
  EXPECT_EQ(files[0].name, "res");
  for (const quor::VFile& file : files) EXPECT_TRUE(file.Matches(Output() / "Bundles" / file.name)) << file.name;
}

TEST_F(BuildTest, KeepsNothingOfADamagedArchive) {
  Build(Source(), Output());
  const auto archive = Output() / "Bundles/Common_art.pack";
  const auto whole = engine::ReadFile(archive);
  engine::WriteFile(archive, "damaged");
  Write("Common/sounds.json", R"({"tips": {"notes": "A5"}})");
  Build(Source(), Output());
  std::filesystem::remove(Source() / "Common/sounds.json");
  Build(Source(), Output());
  EXPECT_EQ(engine::ReadFile(archive), whole);
}

TEST_F(BuildTest, GivesEqualFilesForEqualContent) {
  Build(Source(), Output());
  Build(Source(), folder / "other");
  for (const auto& entry : std::filesystem::directory_iterator(Output() / "Bundles")) {
    EXPECT_EQ(engine::ReadFile(entry.path()), engine::ReadFile(folder / "other/Bundles" / entry.path().filename()));
  }
}

TEST_F(BuildTest, DrawsAndListsWhatNobodyDescribed) {
  Write("UIGift/templates/Icon.json",
        R"({"Image": {"sprite": "Item/1001"}, "Label": {"text": "@x", "pictures": "@Icons"}})");
  Write("UIGift/tables/Building.json",
        R"([{"Id": 1, "buildingSpine": {"AtlasPath": "Assets/GameAssets/Atlas/Item", "SpriteName": "7"},
    "PetSpinePath": "Assets/GameAssets/Scene/front.png", "PetSpine": "Assets/GameAssets/Pet/1"}])");
  const auto missing = Build(Source(), Output()).missing;
  EXPECT_THAT(missing, Contains("Assets/GameAssets/Atlas/Item.atlas:1001"));
  EXPECT_THAT(missing, Contains("Assets/GameAssets/Atlas/Item.atlas:7"));
  EXPECT_THAT(missing, Contains("Assets/GameAssets/Scene/front.png"));
  EXPECT_THAT(missing, Contains(HasSubstr("Assets/GameAssets/Atlas/Icons.atlas")));
  EXPECT_THAT(missing, Contains(HasSubstr("Assets/GameAssets/Pet/1")));
  EXPECT_THAT(missing, Not(Contains(HasSubstr("button"))));
  StartGame();
  const Loaded<engine::Atlas> items("Assets/GameAssets/Atlas/Item");
  ASSERT_TRUE(items);
  EXPECT_TRUE(items->Find("1001") && items->Find("7"));
  EXPECT_TRUE(Loaded<engine::Sprite>("Assets/GameAssets/Scene/front.png"));
}

TEST_F(BuildTest, BringsAlongWhatBuiltInTemplatesUse) {
  Write("Common/templates/UICanvas.json",
        R"({"path": "Prefab/UICanvas", "children": [{"use": "Button", "name": "Sure"}]})");
  Build(Source(), Output());
  engine::App::Start({.packageFolder = Output(), .headless = true, .fast = true});
  const engine::Node* canvas = Assets::InstantiateGameObjectByResources("Prefab/UICanvas");
  ASSERT_TRUE(canvas);
  EXPECT_TRUE(canvas->Find("Sure")->Get<engine::Image>()->Sprite());
  EXPECT_FALSE(Assets::InstantiateGameObjectByResources("Prefab/None"));
}

TEST_F(BuildTest, NamesThePlaceOfEachFaultAndKeepsWhatWasPacked) {
  Build(Source(), Output());
  const auto before = engine::ReadFile(Output() / "Bundles/ver");
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"A/texts.txt", "a=1\nb\n", "A/texts.txt, line 2: there is no \"=\""},
      {"A/texts.txt", "a=1|2", "line 1: a text can't have a \"|\""},
      {"A/texts.txt", "Hello=1", "\"Hello\" has a text already, in"},
      {"A/texts.txt", "WarningColor=reddish", "\"reddish\" is no color"},
      {"A/templates/F.json", R"({"children": [{"name": "X", "pos": 1}]})", "F.json: node \"F/X\": \"pos\" has to be"},
      {"A/templates/F.json", "{\"a\": }", "F.json: parse error at line 1, column 7"},
      {"A/pictures.json", R"({"A": {"x": {"layers": []}}})", "pictures.json"},
      {"A/figures/P.json", R"({"skins": {"default": {"body": 7}}})", "figures/P.json"},
  };
  for (const auto& [file, text, message] : cases) {
    Write(file, text);
    try {
      Build(Source(), Output());
      ADD_FAILURE() << file << ": " << text;
    } catch (const std::exception& fault) {
      EXPECT_THAT(fault.what(), HasSubstr(message));
    }
    std::filesystem::remove_all(Source() / "A");
  }
  EXPECT_EQ(engine::ReadFile(Output() / "Bundles/ver"), before);
}
