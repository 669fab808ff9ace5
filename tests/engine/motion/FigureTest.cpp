/*
 * Checks figures, built from bones, slots, skins and clips in JSON, by looking at the quads they
 * draw. SetUp writes a small archive to a temporary folder, loads the dragon from it and gives its
 * data to a figure whose node is as large as the drawing. Tests then set animations on tracks,
 * step the app and compare where the parts stand. Completions and moments append words to one
 * string, which shows their order and whether one came twice.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/base/Archive.h"
#include "engine/base/Log.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"
#include "tests/TempFolder.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The body slot hangs on the bone of its own name, the hand on the arm, and the shadow, which has
// no such bone, on the figure's origin. Kiss is not defined here but taken from the clip of that
// name in Common.figure.
constexpr const char* dragon = R"({"size": [100, 200],
  "bones": [{"name": "body", "y": 50}, {"name": "arm", "parent": "body", "x": 20}],
  "slots": ["shadow", "body", {"name": "hand", "bone": "arm"}],
  "skins": {"default": {"shadow": "Test.atlas:small", "body": {"sprite": "Test.atlas:large", "y": 10}, "hand": {"sprite": "Test.atlas:small", "size": [6, 8]}},
            "gold": {"body": "Test.atlas:small"}, "bare": {}},
  "clips": {"idle": {"ease": "Linear", "keys": {"body.y": [[0, 0], [1, 10]]}},
            "raise": {"ease": "Linear", "keys": {"arm.y": [[0, 0], [0.2, 20]], "body.x": [[0, 5]]}, "moments": [[0.1, "up"]]},
            "kiss": "Common.figure"}})";
constexpr const char* common = R"({"clips": {"kiss": {"length": 0.2, "keys": {"body.scale": [[0, 2]]}}}})";

// Where all parts that a figure draws stand.
std::vector<Vector2> Parts(Figure& figure) {
  Mesh mesh;
  figure.Fill(mesh);
  std::vector<Vector2> places;
  // A part is a quad of four vertices. Its place is the middle of the edge between the last two,
  // not its centre, so a sprite of another size on the same bone gives the same place.
  for (size_t i = 0; i + 3 < mesh.vertices.size(); i += 4) {
    const Vector2 middle = (mesh.vertices[i + 2].position + mesh.vertices[i + 3].position) / 2;
    places.push_back({std::round(middle.x * 10) / 10, std::round(middle.y * 10) / 10});
  }
  return places;
}

Vector2 PartSize(Figure& figure, int part) {
  Mesh mesh;
  figure.Fill(mesh);
  return mesh.vertices[part * 4 + 1].position - mesh.vertices[part * 4 + 3].position;
}

class CountingFigure : public Figure {
 public:
  int fills = 0;
  void Fill(Mesh& mesh) override {
    ++fills;
    Figure::Fill(mesh);
  }
};

class FigureTest : public testing::Test {
 protected:
  void SetUp() override {
    App::Start({.headless = true, .fast = true});
    WriteArchive(file, {{"Dragon.figure", dragon},
                        {"Common.figure", common},
                        {"First.figure", R"({"clips": {"nod": "Second.figure"}})"},
                        {"Second.figure", R"({"clips": {"wave": "First.figure"}})"},
                        {"Test.atlas", PackAtlas({{"small", {2, 2, std::vector<uint32_t>(4, ~0u)}},
                                                  {"large", {10, 20, std::vector<uint32_t>(200, ~0u)}}})}});
    archive = Archive::Open(file);
    Node* node = Node::Make("Dragon", nullptr);
    node->SetSize({100, 200});
    figure = node->Add<Figure>();
    // The figure was added before it had data, so it is told to begin anew once the data is there.
    figure->data = archive->Load<FigureData>("Dragon.figure");
    figure->Initialize(true);
  }
  // A mix of 0 leaves out the cross-fade, so the pose is the clip's own from the first step.
  void Play(const char* clip, bool loop, int track = 0) { figure->SetAnimation(track, clip, loop)->mix = 0; }
  std::function<void()> Note(const char* what) {
    return [this, what] { calls += what; };
  }

  const TempFolder folder{"figures"};
  const std::filesystem::path file = folder / "archive";
  std::shared_ptr<Archive> archive;
  Ref<Figure> figure;
  std::string calls;
};

}  // namespace

TEST_F(FigureTest, StandsInItsRectangle) {
  // The origin is the middle of the lower edge, at y -100. The body stands at -100 + 50 + 10 =
  // -40, the hand at -100 + 50 = -50 and 20 to the right.
  EXPECT_THAT(Parts(*figure), ElementsAre(Vector2{0, -100}, Vector2{0, -40}, Vector2{20, -50}));
  EXPECT_EQ(PartSize(*figure, 2), (Vector2{6, 8}));
  figure->node->SetSize({300, 100});
  // The smaller ratio counts: 300 / 100 is 3 but 100 / 200 is 0.5, so everything is halved and
  // keeps its proportions.
  EXPECT_THAT(Parts(*figure), ElementsAre(Vector2{0, -50}, Vector2{0, -20}, Vector2{10, -25}));
  figure->SetFlip(true);
  EXPECT_EQ(Parts(*figure)[2], (Vector2{-10, -25}));
  EXPECT_EQ(figure->FromWorld({-10, -25}), (Vector2{20, 50}));
}

TEST_F(FigureTest, HigherTracksLieOverLowerOnes) {
  Play("idle", true);
  Play("raise", false, 1);
  App::Step(0.1f);
  // Keys add to the bones' resting places. After 0.1 s idle has lifted the body by 1 and raise has
  // moved it by 5 and the arm up by 10, so the hand is at -50 + 1 + 10 = -39.
  EXPECT_THAT(Parts(*figure), ElementsAre(Vector2{0, -100}, Vector2{5, -39}, Vector2{25, -39}));
  figure->ClearTrack(1);
  EXPECT_EQ(Parts(*figure)[2], (Vector2{20, -49}));
  figure->ClearTracks();
  EXPECT_EQ(Parts(*figure)[2], (Vector2{20, -50}));
  EXPECT_EQ(figure->Current(0), nullptr);
}

TEST_F(FigureTest, CompletesOnceAndPlaysWhatIsQueued) {
  // Replaced before its end, so its completion must not be called.
  figure->SetAnimation(0, "idle", true)->onComplete = Note("replaced ");
  figure->onMoment.Add(nullptr, [&](const std::string& name) { calls += name + " "; });
  auto raise = figure->SetAnimation(0, "raise", false);
  raise->onComplete = Note("raised ");
  figure->AddAnimation(0, "idle", true);
  EXPECT_EQ(figure->Current(0), raise.get());
  App::Step(0.15f);
  EXPECT_EQ(calls, "up ");
  App::Step(0.1f);
  EXPECT_EQ(figure->Current(0)->clip, "idle");
  for (int i = 0; i < 10; ++i) App::Step(0.2f);
  EXPECT_EQ(calls, "up raised ");
}

TEST_F(FigureTest, CompletionMayPlayTheNextOrDestroyTheFigure) {
  figure->SetAnimation(0, "raise", false)->onComplete = [this] {
    // Callbacks come in the middle of a step, and both replacing the entry and destroying the
    // figure's node must be possible there.
    figure->SetAnimation(0, "kiss", false)->onComplete = [this] { figure->node->Destroy(); };
  };
  App::Step(0.2f);
  EXPECT_EQ(figure->Current(0)->clip, "kiss");
  App::Step(0.2f);
  EXPECT_EQ(figure.get(), nullptr);
}

TEST_F(FigureTest, ShotEndsAfterItsDelay) {
  Play("idle", true, 2);
  Play("raise", false, 1);
  // The delay of 0.1 does not wait for the end of raise at 0.2.
  figure->AddAnimation(1, "", false, 0.1f)->mix = 0;
  App::Step(0.05f);
  EXPECT_EQ(figure->Current(1)->clip, "raise");
  App::Step(0.06f);
  App::Step(0);
  EXPECT_EQ(figure->Current(1)->clip, "");
  EXPECT_EQ(Parts(*figure)[1].x, 0);
}

TEST_F(FigureTest, RewoundItPlaysAgain) {
  auto raise = figure->SetAnimation(0, "raise", false);
  raise->mix = 0;
  raise->onComplete = Note("done ");
  for (int i = 0; i < 5; ++i) App::Step(0.1f);
  EXPECT_EQ(Parts(*figure)[2].y, -30);
  figure->node->SetActive(false);
  // The ended entry still belongs to its track, so setting its time back is enough to play and
  // complete it again.
  raise->time = 0;
  figure->node->SetActive(true);
  EXPECT_EQ(Parts(*figure)[2].y, -50);
  for (int i = 0; i < 5; ++i) App::Step(0.1f);
  EXPECT_EQ(calls, "done done ");
}

TEST_F(FigureTest, UnknownClipKeepsThePresentOneAndHoldsNobodyUp) {
  Play("idle", true);
  // Code that waits for a completion must not hang because a clip is missing, so the callback
  // still comes while idle plays on.
  figure->SetAnimation(0, "fly", false)->onComplete = Note("done");
  EXPECT_EQ(figure->Current(0)->clip, "idle");
  App::Step();
  App::Step();
  EXPECT_EQ(calls, "done");
}

TEST_F(FigureTest, CrossFadesFromThePoseBefore) {
  Play("raise", false);
  App::Step(0.2f);
  figure->SetAnimation(0, "", false)->mix = 0.2f;
  // The mix starts from the end of raise. After 0.1 of its 0.2 s the hand is midway between (25,
  // -30) and (20, -50), at (22.5, -40).
  EXPECT_EQ(Parts(*figure)[2], (Vector2{25, -30}));
  App::Step(0.1f);
  EXPECT_EQ(Parts(*figure)[2], (Vector2{22.5f, -40}));
  App::Step(0.1f);
  EXPECT_EQ(Parts(*figure)[2], (Vector2{20, -50}));
}

TEST_F(FigureTest, AtRestItIsNotDrawnAgain) {
  auto* still = Node::Make("Still", nullptr)->Add<CountingFigure>();
  still->data = figure->data;
  still->Initialize(true);
  still->SetAnimation(0, "raise", false);
  for (int i = 0; i < 10; ++i) App::Step(0.1f);
  const int drawn = still->fills;
  EXPECT_GE(drawn, 2);
  for (int i = 0; i < 10; ++i) App::Step(0.1f);
  EXPECT_EQ(still->fills, drawn);
  still->SetAnimation(0, "idle", true);
  still->timeScale = 0;
  // This step lets the new animation be drawn before the count is taken; with time standing still
  // nothing changes after it.
  App::Step(0.1f);
  const int frozen = still->fills;
  for (int i = 0; i < 10; ++i) App::Step(0.1f);
  EXPECT_EQ(still->fills, frozen);
}

TEST_F(FigureTest, SkinsDressItsParts) {
  EXPECT_EQ(PartSize(*figure, 1), (Vector2{10, 20}));
  EXPECT_TRUE(figure->SetSkin("gold"));
  EXPECT_EQ(PartSize(*figure, 1), (Vector2{2, 2}));
  EXPECT_FALSE(figure->SetSkin("silver"));
  EXPECT_EQ(PartSize(*figure, 1), (Vector2{2, 2}));
  figure->ClearSlot("shadow");
  figure->ClearSlot("none");
  EXPECT_EQ(Parts(*figure).size(), 2u);
  figure->ResetSlots();
  EXPECT_EQ(Parts(*figure).size(), 3u);
  EXPECT_TRUE(figure->SetSkin("bare"));
  // What a skin lacks comes from the default skin.
  EXPECT_EQ(PartSize(*figure, 1), (Vector2{10, 20}));
}

TEST_F(FigureTest, BeginsAnewFromItsFields) {
  figure->onMoment.Add(nullptr, [&](const std::string&) { calls += "old"; });
  figure->startClip = "raise";
  figure->startSkin = "gold";
  figure->timeScale = 0;
  // The figure is initialized already, so without force the new start fields have no effect.
  figure->Initialize(false);
  EXPECT_EQ(figure->Current(0), nullptr);
  figure->Initialize(true);
  App::Step(0.3f);
  EXPECT_EQ(Parts(*figure)[1], (Vector2{5, -50}));
  figure->timeScale = 1;
  App::Step(0.3f);
  // The start clip loops: 0.3 s is 0.1 into its second turn of 0.2, where the arm is up by 10, so
  // the hand is at -50 + 10 = -40.
  EXPECT_EQ(Parts(*figure)[2], (Vector2{25, -40}));
  // The moment was passed, but beginning anew had dropped the listener.
  EXPECT_EQ(calls, "");
  EXPECT_TRUE(figure->SetBonePosition("body", {0, 0}));
  EXPECT_EQ(Parts(*figure)[1], (Vector2{5, -100}));
  EXPECT_FALSE(figure->SetBonePosition("tail", {}));
}

TEST_F(FigureTest, WithoutDataNothingFails) {
  auto* empty = Node::Make("Empty", nullptr)->Add<Figure>();
  empty->SetAnimation(0, "idle", true)->onComplete = Note("done");
  empty->AddAnimation(0, "", true);
  empty->SetSkin("gold");
  empty->ClearSlot("shadow");
  empty->SetBonePosition("body", {});
  App::Step();
  EXPECT_TRUE(Parts(*empty).empty());
  EXPECT_EQ(calls, "done");
}

TEST_F(FigureTest, DataKnowsItsClips) {
  const FigureData& data = *figure->data;
  EXPECT_FLOAT_EQ(data.Length("raise"), 0.2f);
  // The length stated in Common.figure counts, though the only key there is at 0.
  EXPECT_FLOAT_EQ(data.Length("kiss"), 0.2f);
  EXPECT_EQ(data.Length("fly"), 0);
  EXPECT_TRUE(data.HasMoment("up"));
  EXPECT_FALSE(data.HasMoment("down"));

  // Skins alone are enough: each part has a slot and a bone.
  const auto small =
      FigureData::Parse("Small", R"({"skins": {"default": {"b": "Test.atlas:small", "a": "Test.atlas:large"}}})");
  ASSERT_EQ(small->slots.size(), 2u);
  EXPECT_EQ(small->slots[0].name, "b");
  EXPECT_EQ(small->FindBone("a"), 1);
  EXPECT_EQ(small->size, (Vector2{10, 20}));
}

TEST_F(FigureTest, FaultyFilesNameTheirPlace) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"bones": [{"name": "arm", "parent": "body"}]})", "body"},
      {R"({"slots": ["a"], "skins": {"default": {"b": "x"}}})", "\"b\""},
      {R"({"slots": [{"name": "a", "bone": "b"}]})", "\"b\""},
      {R"({"clips": {"idle": {"keys": {"a.fill": [[0, 1]]}}}})", "idle"},
      {R"({"clips": {"idle": "Common.figure"}})", "idle"},
      {"[]", "no JSON"},
  };
  for (const auto& [json, told] : cases) {
    try {
      FigureData::Parse("Faulty", json);
      ADD_FAILURE() << json;
    } catch (const TemplateError& error) {
      EXPECT_THAT(error.what(), HasSubstr("Faulty"));
      EXPECT_THAT(error.what(), HasSubstr(told));
    }
  }
}

TEST_F(FigureTest, FilesThatNeedEachOtherAreRefused) {
  // First needs Second, which needs First. The second attempt shows that the failed load left
  // nothing behind that would pass for a finished file.
  for (int attempt = 0; attempt < 2; ++attempt) EXPECT_THROW(archive->Load("First.figure"), TemplateError);
}
