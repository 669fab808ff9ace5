#include <SDL_image.h>
#include <gtest/gtest.h>

#include <cmath>
#include <ctime>

#include "engine/app/App.h"
#include "engine/base/Archive.h"
#include "engine/draw/Font.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Template.h"
#include "tests/TempFolder.h"

using namespace engine;

namespace {

constexpr uint32_t red = 0xff0000, green = 0x00ff00, blue = 0x0000ff, white = 0xffffff, black = 0;

uint32_t Pixel(uint32_t rgb) { return 0xff000000 | (rgb & 0xff) << 16 | (rgb & 0xff00) | rgb >> 16; }
Color ColorOf(uint32_t rgb) {
  return {static_cast<float>(rgb >> 16) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
          static_cast<float>(rgb & 255) / 255, 1};
}

// A screen of 720 by 1280 pixels, one for each unit; places count from its middle, y upwards.
class DrawingTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    AppOptions options;
    options.headless = true;
    options.window = {720, 1280};
    App::Start(options);
  }
  void TearDown() override { Scene::Clear(); }

  static void Shoot() {
    App::Step();
    const TempFolder folder("drawing");
    const auto file = folder / "screen.png";
    App::SaveScreenshot(file);
    picture.reset(IMG_Load(file.c_str()));
  }

  static uint32_t At(int x, int y) {
    const int row = 640 - y - 1;
    const auto* bytes =
        static_cast<const Uint8*>(picture->pixels) + row * picture->pitch + (x + 360) * picture->format->BytesPerPixel;
    return static_cast<uint32_t>(bytes[0]) << 16 | static_cast<uint32_t>(bytes[1]) << 8 | bytes[2];
  }

  // The smallest rectangle around everything that isn't black.
  static Rect Seen() {
    int left = 360, right = -360, low = 640, high = -640;
    for (int y = -640; y < 640; ++y) {
      for (int x = -360; x < 360; ++x) {
        if (At(x, y) == black) continue;
        left = std::min(left, x);
        right = std::max(right, x + 1);
        low = std::min(low, y);
        high = std::max(high, y + 1);
      }
    }
    if (left > right) return {};
    return {float(left), float(low), float(right - left), float(high - low)};
  }

  static Image* AddImage(Rect place, uint32_t rgb, Node* parent = nullptr) {
    Node* node = Node::Make("Image", parent);
    node->SetAnchoredPosition(place.Center());
    node->SetSizeDelta(place.Size());
    auto* image = node->Add<Image>();
    image->SetColor(ColorOf(rgb));
    return image;
  }

  static Label* AddLabel(const std::string& text, Vector2 size = {600, 400}) {
    Node* node = Node::Make("Label", nullptr);
    node->SetSizeDelta(size);
    auto* label = node->Add<Label>();
    label->SetText(text);
    return label;
  }

  // Four colours, one in each corner: red and green above, blue and white below; `border` pixels at each side.
  static std::shared_ptr<const Sprite> Corners(int size, float border = 0) {
    std::vector<uint32_t> pixels;
    for (int y = 0; y < size; ++y) {
      for (int x = 0; x < size; ++x) {
        pixels.push_back(Pixel(y < size / 2 ? (x < size / 2 ? red : green) : (x < size / 2 ? blue : white)));
      }
    }
    auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(size, size, pixels));
    sprite->border = {border, border, border, border};
    return sprite;
  }

  struct Free {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
  };
  static inline std::unique_ptr<SDL_Surface, Free> picture;
};

TEST_F(DrawingTest, LaterSiblingsAndHigherCanvasesLieAbove) {
  Image* first = AddImage({0, 0, 100, 100}, red);
  AddImage({50, 0, 100, 100}, green);
  Shoot();
  EXPECT_EQ(At(10, 50), red);
  EXPECT_EQ(At(75, 50), green);
  EXPECT_EQ(At(-1, 50), black);
  EXPECT_EQ(Seen(), (Rect{0, 0, 150, 100}));

  first->node->SetAsLastSibling();
  Shoot();
  EXPECT_EQ(At(75, 50), red);

  first->node->SetAsFirstSibling();
  auto* canvas = first->node->Add<Canvas>();
  canvas->SetOrder(5);
  Shoot();
  EXPECT_EQ(At(75, 50), red);

  canvas->SetEnabled(false);
  Shoot();
  EXPECT_EQ(Seen(), (Rect{50, 0, 100, 100}));
}

TEST_F(DrawingTest, OpacityOfAllAncestorsCounts) {
  Image* image = AddImage({0, 0, 100, 100}, white, AddImage({0, 0, 0, 0}, black)->node);
  image->node->SetOpacity(0.5f);
  image->node->Parent()->SetOpacity(0.5f);
  Shoot();
  EXPECT_NEAR(At(50, 50) & 255, 64, 2);
  image->node->SetOpacity(0);
  Shoot();
  EXPECT_EQ(Seen(), Rect{});
  EXPECT_EQ(Renderer::VisibleGraphics().size(), 2u);  // it still takes touches
}

TEST_F(DrawingTest, OnlyAnOpaqueCoverOfTheWholeCanvasHidesWhatIsBehind) {
  AddImage({300, 0, 60, 60}, red);
  Image* cover = AddImage({-360, -640, 720, 1280}, blue);
  Shoot();
  EXPECT_EQ(At(355, 30), blue);
  cover->node->SetOpacity(0.5f);
  Shoot();
  EXPECT_NE(At(355, 30), At(0, 0));
  cover->node->SetOpacity(1);
  cover->node->SetAnchoredPosition({-10, 0});
  Shoot();
  EXPECT_EQ(At(355, 30), red);
}

TEST_F(DrawingTest, ClipAreasCutWhatLiesBelowThem) {
  Node* outer = Node::Make("Outer", nullptr);
  outer->SetSizeDelta({100, 100});
  outer->Add<ClipArea>();
  Node* inner = Node::Make("Inner", outer);
  inner->SetSizeDelta({100, 100});
  inner->SetAnchoredPosition({50, 0});
  auto* clip = inner->Add<ClipArea>();
  Image* image = AddImage({-200, -200, 400, 400}, red, inner);
  Shoot();
  EXPECT_EQ(Seen(), (Rect{0, -50, 50, 100}));
  EXPECT_EQ(Renderer::VisibleGraphics().back().clip, (Rect{0, -50, 50, 100}));
  clip->SetEnabled(false);
  Shoot();
  EXPECT_EQ(Seen(), (Rect{-50, -50, 100, 100}));
  image->node->SetAnchoredPosition({900, 0});
  Shoot();
  EXPECT_EQ(Seen(), Rect{});
}

TEST_F(DrawingTest, PicturesAreStretchedBetweenTheirBorders) {
  Image* image = AddImage({0, 0, 200, 100}, white);
  image->SetSprite(Corners(20, 9));
  Shoot();
  EXPECT_EQ(At(4, 95), red);
  EXPECT_EQ(At(195, 95), green);
  EXPECT_EQ(At(4, 4), blue);
  EXPECT_EQ(At(195, 4), white);
  EXPECT_EQ(At(50, 95), red);  // the two pixels between the borders take all the room
  EXPECT_EQ(At(150, 95), green);

  image->SetFillAmount(0.06f);
  Shoot();
  EXPECT_EQ(At(10, 95), red) << "a bit of a stretched pixel";
  image->SetFillAmount(1);

  image->SetNativeSize();
  Shoot();
  EXPECT_EQ(Seen(), (Rect{90, 40, 20, 20}));
  EXPECT_EQ(At(99, 50), red);
  EXPECT_EQ(At(100, 49), white);

  image->SetSprite(nullptr);
  image->SetNativeSize();
  Shoot();
  EXPECT_EQ(Seen(), Rect{});
  EXPECT_EQ(image->node->Size(), (Vector2{20, 20}));
}

TEST_F(DrawingTest, FillShowsAPart) {
  struct Case {
    const char* from;
    float amount;
    Rect seen;
  };
  for (const Case& c : {Case{"Left", 0.25f, {0, 0, 25, 100}}, Case{"Right", 0.25f, {75, 0, 25, 100}},
                        Case{"Bottom", 0.5f, {0, 0, 100, 50}}, Case{"Top", 0.5f, {0, 50, 100, 50}},
                        Case{"Around", 0.25f, {50, 50, 50, 50}}, Case{"Around", 0.5f, {50, 0, 50, 100}},
                        Case{"Left", 7, {0, 0, 100, 100}}, Case{"Left", NAN, {}}, Case{"Around", 0, {}}}) {
    const std::string json = R"({"name": "Bar", "size": [100, 100], "pos": [50, 50], "Image": {"fillFrom": ")" +
                             std::string(c.from) + "\"}}";
    auto* image = Template::Parse("bar", json)->Instantiate(nullptr)->Get<Image>();
    image->SetSprite(Corners(20));
    image->SetFillAmount(c.amount);
    Shoot();
    EXPECT_EQ(Seen(), c.seen) << c.from << " " << c.amount;
    EXPECT_GE(image->FillAmount(), 0);
    EXPECT_LE(image->FillAmount(), 1);
    Scene::Clear();
  }
}

TEST_F(DrawingTest, PicturesComeBackFromTheirFiles) {
  AtlasPicture wide{40, 10, std::vector<uint32_t>(400, Pixel(green)), {1, 2, 3, 4}};
  AtlasPicture small{4, 4, std::vector<uint32_t>(16, Pixel(red)), {}};
  const TempFolder folder("pictures");
  const auto file = folder / "archive";
  WriteArchive(file, {{"a.atlas", PackAtlas({{"wide", wide}, {"small", small}, {"also", small}})},
                      {"b.png", PackPng(4, 4, small.pixels)},
                      {"bad.atlas", "{}\nnothing"},
                      {"bad.png", "nothing"}});
  const auto archive = Archive::Open(file);
  const auto atlas = archive->Load<Atlas>("a.atlas");
  ASSERT_EQ(atlas->sprites.size(), 3u);
  EXPECT_EQ(atlas->Find("nothing"), nullptr);
  const auto found = atlas->Find("wide");
  const auto single = archive->Load<Sprite>("b.png");
  EXPECT_EQ(found->area.Size(), (Vector2{40, 10}));
  EXPECT_EQ(found->border.top, 4);
  EXPECT_THROW(archive->Load("bad.atlas"), std::runtime_error);
  EXPECT_THROW(archive->Load("bad.png"), std::runtime_error);

  AddImage({0, 0, 40, 10}, white)->SetSprite(found);
  AddImage({100, 0, 4, 4}, white)->SetSprite(atlas->Find("small"));
  AddImage({200, 0, 4, 4}, white)->SetSprite(single);
  Shoot();
  EXPECT_EQ(At(0, 0), green);
  EXPECT_EQ(At(39, 9), green);
  EXPECT_EQ(At(100, 0), red);
  EXPECT_EQ(At(203, 3), red);
}

TEST_F(DrawingTest, AnotherWindowShowsTheSameCanvas) {
  Node* node = AddImage({0, 0, 0, 0}, red)->node;
  node->SetAnchors({0, 0}, {1, 1});
  node->SetOffsets({180, 160}, {-180, -160});
  Label* label = AddLabel("城市");
  const float width = label->PreferredSize().x;
  SDL_SetWindowSize(SDL_GetWindowFromID(1), 360, 800);
  Shoot();
  EXPECT_EQ(App::ScreenSize(), (Vector2{720, 1600}));
  EXPECT_EQ(picture->w, 360);
  EXPECT_EQ(picture->h, 800);
  EXPECT_EQ(node->Size(), (Vector2{360, 1280}));
  EXPECT_NEAR(label->PreferredSize().x, width, 2);
  SDL_SetWindowSize(SDL_GetWindowFromID(1), 720, 1280);
  Shoot();
  EXPECT_EQ(Seen(), (Rect{-180, -480, 360, 960}));
}

TEST_F(DrawingTest, AWideWindowHasMarginsThatNothingIsDrawnOn) {
  AddImage({-2000, -2000, 4000, 4000}, red);
  SDL_SetWindowSize(SDL_GetWindowFromID(1), 1000, 1280);
  Shoot();
  EXPECT_EQ(App::ScreenSize(), (Vector2{720, 1280}));
  const auto column = [](int x) { return At(x - 360, 0); };
  EXPECT_NE(column(139), red);
  EXPECT_EQ(column(140), red);
  EXPECT_EQ(column(859), red);
  EXPECT_NE(column(860), red);
  EXPECT_EQ(Renderer::WindowToCanvas({0.5f, 0.25f}), (Vector2{360, 960}));
  EXPECT_LT(Renderer::WindowToCanvas({0.1f, 0.5f}).x, 0);
  SDL_SetWindowSize(SDL_GetWindowFromID(1), 720, 1280);
  Shoot();
}

TEST_F(DrawingTest, TextThatMustFitStaysReadable) {
  const auto seen = [](const char* text, Vector2 size) {
    Scene::Clear();
    Node* node =
        Template::Parse("label", R"({"name": "Text", "Label": {"fontSize": 40, "shrink": true, "wrap": false}})")
            ->Instantiate(nullptr);
    node->SetSize(size);
    node->Get<Label>()->SetText(text);
    Shoot();
    return Seen();
  };
  const Rect cut = seen("一个名字特别特别长的村庄", {150, 40});
  EXPECT_LE(cut.width, 150);
  EXPECT_NEAR(cut.height, 23, 3);
  const Rect wrapped = seen("一个名字特别特别长的村庄", {150, 70});
  EXPECT_LE(wrapped.width, 150);
  EXPECT_GT(wrapped.height, 46);
  EXPECT_GT(seen("<size=25>国国国国国国国国</size>", {116, 90}).height, 46) << "smaller letters wrap too";
  // Nine letters fit a line, but the tenth doesn't stay alone.
  EXPECT_LT(seen("国国国国国国国国国国", {220, 60}).width, 8 * 24);
}

TEST_F(DrawingTest, ALongTextTakesNoLongTime) {
  std::string text;
  for (int i = 0; i < 3000; ++i) text += "村";
  const std::clock_t start = std::clock();  // a busy machine doesn't count
  for (const char* rules : {R"("shrink": true)", R"("shrink": true, "wrap": false)", R"("fontSize": 20)"}) {
    Scene::Clear();
    Node* node =
        Template::Parse("label", std::string(R"({"name": "Text", "size": [600, 400], "Label": {)") + rules + "}}")
            ->Instantiate(nullptr);
    node->Get<Label>()->SetText(text);
    node->Get<Label>()->PreferredSize();
    Shoot();
    EXPECT_GT(Seen().width, 500) << rules;
  }
  EXPECT_LT(std::clock() - start, 5 * CLOCKS_PER_SEC);
}

TEST_F(DrawingTest, AFadingLabelIsRasterisedOnce) {
  Label* label = AddLabel("城市");
  Shoot();
  const std::weak_ptr drawn = Font{label->FontSize(), false, 0}.Draw("城市").picture;
  label->SetColor({1, 1, 1, 0.5f});
  Shoot();
  EXPECT_FALSE(drawn.expired());
}

// More pictures than fit on the pages at once, then others, then the first again.
// The atlas has room for some thirty of these.
TEST_F(DrawingTest, EvictedPicturesComeAgain) {
  std::vector<std::shared_ptr<const Sprite>> sprites;
  std::vector<Image*> images;
  for (int i = 0; i < 40; ++i) {
    sprites.push_back(
        std::make_shared<Sprite>(std::make_shared<Texture>(500, 500, std::vector<uint32_t>(250000, Pixel(i + 1)))));
    images.push_back(AddImage({float(i * 5), 0, 500, 500}, white));
    images[i]->SetSprite(sprites[i]);
  }
  for (const auto& [from, to] : {std::pair{0, 20}, {20, 40}, {0, 20}, {0, 40}}) {
    for (int i = 0; i < 40; ++i) images[i]->node->SetActive(i >= from && i < to);
    for (int frame = 0; frame < 40; ++frame) {
      Scene::MarkDirty();
      App::Step();
    }
    Shoot();
    for (int i = from; i < to; ++i) EXPECT_EQ(At(i * 5 + 2, 5), uint32_t(i + 1));
  }
}

TEST_F(DrawingTest, AMirroredPictureDiffersFromItsTwin) {
  const auto sprite = Corners(100);
  AddImage({-300, -50, 100, 100}, white)->SetSprite(sprite);
  Image* const mirrored = AddImage({-50, -50, 100, 100}, white);
  mirrored->SetSprite(sprite);
  mirrored->node->SetScale({-1, 1});
  Shoot();
  const Rect place = mirrored->node->WorldRect();
  const auto x = static_cast<int>(place.Center().x);
  EXPECT_EQ(At(-275, 25), red);
  EXPECT_EQ(At(x + 25, 25), red);
  EXPECT_EQ(At(x - 25, 25), green);
  EXPECT_EQ(At(x + 25, -25), blue);
}

// Wherever on its page a picture lies.
TEST_F(DrawingTest, LargePicturesCanTurn) {
  std::vector<std::shared_ptr<const Sprite>> sprites;
  for (int i = 0; i < 16; ++i) sprites.push_back(Corners(480));
  Image* const image = AddImage({-350, -350, 700, 700}, white);
  for (const auto& sprite : sprites) {
    image->SetSprite(sprite);
    image->node->SetRotation(20);
    Shoot();
    EXPECT_EQ(At(-200, 200), red);
    EXPECT_EQ(At(200, 200), green);
    EXPECT_EQ(At(-200, -200), blue);
    EXPECT_EQ(At(200, -200), white);
  }
}

TEST_F(DrawingTest, NothingIsFilledWithoutAChange) {
  struct Counting : Image {
    int fills = 0;
    void Fill(Mesh& mesh) override {
      ++fills;
      Image::Fill(mesh);
    }
  };
  Node* parent = Node::Make("Parent", nullptr);
  Node* node = Node::Make("Counting", parent);
  node->SetAnchors({0, 0}, {1, 1});
  auto* image = node->Add<Counting>();
  App::Step();
  App::Step();
  EXPECT_EQ(image->fills, 1);
  parent->SetAnchoredPosition({10, 10});
  App::Step();
  EXPECT_EQ(image->fills, 1);
  parent->SetSizeDelta({20, 20});
  App::Step();
  EXPECT_EQ(image->fills, 2);
  node->SetActive(false);
  node->SetActive(true);
  Shoot();
  EXPECT_EQ(Seen(), (Rect{-50, -50, 120, 120}));
}

TEST_F(DrawingTest, WhatMovesLeavesNoTraceOnWhatStandsStill) {
  constexpr Rect whole{-360, -640, 720, 1280};
  AddImage(whole, white);
  Image* ground = AddImage(whole, red);
  Image* hill = AddImage({-360, -640, 720, 640}, blue);
  Image* bird = AddImage({0, 0, 20, 20}, white);
  const auto fly = [&] {
    for (int i = 0; i < 5; ++i) {
      bird->node->SetAnchoredPosition(bird->node->AnchoredPosition() + Vector2{20, 0});
      App::Step();
    }
    Shoot();
  };
  fly();
  EXPECT_EQ(At(110, 10), white);
  EXPECT_EQ(At(90, 10), red);
  EXPECT_EQ(At(90, -10), blue);

  hill->node->SetAnchoredPosition({0, -300});
  fly();
  EXPECT_EQ(At(210, 10), white);
  EXPECT_EQ(At(110, 10), blue);

  ground->SetColor(ColorOf(green));
  hill->node->SetActive(false);
  fly();
  EXPECT_EQ(At(310, 10), white);
  EXPECT_EQ(At(210, 10), green);
  EXPECT_EQ(At(210, -10), green);

  // What comes to rest later joins the still part, and can leave it again.
  hill->node->SetActive(true);
  fly();
  EXPECT_EQ(At(210, -10), blue);
  EXPECT_EQ(At(210, 100), green);
  hill->node->SetActive(false);
  fly();
  EXPECT_EQ(At(210, -10), green);
}

TEST_F(DrawingTest, TextTakesItsPreferredSize) {
  Label* label = AddLabel("城市 City 12,345");
  const Vector2 size = label->PreferredSize();
  Shoot();
  const Rect seen = Seen();
  EXPECT_NEAR(seen.width, size.x, 6);
  EXPECT_LT(seen.height, size.y);
  EXPECT_GT(seen.height, 20);
  label->node->SetSizeDelta(size);
  Shoot();
  EXPECT_EQ(Seen().Size(), seen.Size());  // still in one line
  label->SetText("城市 City 12,345 more");
  EXPECT_GT(label->PreferredSize().x, size.x + 40);
  EXPECT_NEAR(label->PreferredSize().y, size.y * 2, 1);
}

TEST_F(DrawingTest, TextIsDrawnForTheSizeAtWhichItRests) {
  Label* large = AddLabel("永远 1");
  large->SetFontSize(40);
  Shoot();
  std::vector<uint32_t> expected;
  for (int x = -100; x < 100; ++x) expected.push_back(At(x, 0));
  large->Destroy();
  Label* scaled = AddLabel("永远 1", {300, 200});
  scaled->SetFontSize(20);
  scaled->node->SetScale(0.1f);
  App::Step();
  scaled->node->SetScale(2);
  for (int i = 0; i < 3; ++i) App::Step();
  Shoot();
  for (int x = -100; x < 100; ++x) EXPECT_EQ(At(x, 0), expected[x + 100]);
}

TEST_F(DrawingTest, TagsChangeWhatTheyEnclose) {
  Label* label = AddLabel("<color=#ff0000>■</color><color=#00ff00>■</color>");
  Shoot();
  const Rect seen = Seen();
  const int y = static_cast<int>(seen.Center().y);
  EXPECT_EQ(At(static_cast<int>(seen.x + seen.width / 4), y), red);
  EXPECT_EQ(At(static_cast<int>(seen.x + seen.width * 3 / 4), y), green);

  const auto width = [&](const char* text) {
    label->SetText(text);
    return label->PreferredSize().x;
  };
  const float plain = width("中中");
  EXPECT_NEAR(width("<size=56>中中</size>"), plain * 2, 2);
  EXPECT_NEAR(width("中<space=3em>中"), plain + 3 * 28, 1);
  EXPECT_GT(width("<b>中中"), plain);
  EXPECT_EQ(width("<color=#123456>中<b></color>中</b>"), width("中<b>中</b>"));
  EXPECT_GT(width("<what>中中"), plain + 40);
  EXPECT_GT(width("<color=wrong>中中"), plain + 40);
  EXPECT_GT(width("<中中"), plain + 10);
}

TEST_F(DrawingTest, EscapedTextShowsAsItIs) {
  const std::string name = "<size=90>a<b></lt><lt>";
  Label* rich = AddLabel(Label::Escape(name));
  Node* node = Template::Parse("plain", R"({"name": "Plain", "size": [600, 400], "Label": {"rich": false}})")
                   ->Instantiate(nullptr);
  node->Get<Label>()->SetText(name);
  EXPECT_EQ(rich->PreferredSize(), node->Get<Label>()->PreferredSize());
  EXPECT_EQ(rich->CharacterCount(), static_cast<int>(name.size()));
}

TEST_F(DrawingTest, TypingShowsWholeCharacters) {
  Label* label = AddLabel("<color=#ff0000>城市</color>👨‍👩‍👧<b>ab</b>\n尾");
  EXPECT_EQ(label->CharacterCount(), 7);
  float before = 0;
  for (int count = 0; count <= 5; ++count) {
    label->SetVisibleCharacters(count);
    Shoot();
    EXPECT_GE(Seen().width, before + (count ? 10 : 0)) << count;
    before = Seen().width;
  }
  const float oneLine = Seen().height;
  label->SetVisibleCharacters(-1);
  Shoot();
  EXPECT_GT(Seen().height, oneLine + 20);
}

TEST_F(DrawingTest, LinesBreakWhereReadersExpectIt) {
  struct Case {
    const char* text;
    float width;  // in letters of 20
    int lines;
  };
  for (const Case& c : {Case{"一二三四五六", 6, 1}, Case{"一二三四五六", 5, 2}, Case{"一二三四。", 4, 2},
                        Case{"wide words", 4, 2}, Case{"unbreakablewordofmanyletters", 5, 3}, Case{"一二\n\n三", 9, 3},
                        Case{"一二“三”四", 3, 3}, Case{"一二三”四", 3, 2}, Case{"一二<b>三</b>。", 3, 1},
                        Case{"😀😀😀😀", 2.5f, 2}, Case{"一", 0.1f, 1}, Case{"", 5, 1}}) {
    Label* label = AddLabel(c.text, {c.width * 20 + 1, 300});
    label->SetFontSize(20);
    const float line = AddLabel("一")->PreferredSize().y * 20 / 28;
    EXPECT_EQ(std::lround(label->PreferredSize().y / line), c.lines) << c.text;
  }
}

TEST_F(DrawingTest, DamagedTextHarmsNobody) {
  for (const char* text : {"\xff\xfe", "abc\xe4\xb8", "\xf0\x9f", "<", "<size=", "<size=-5>a", "<size=1e30>a",
                           "<sprite index=99999999999>", "<space=nanem>a", "</b></b>", "\xe2\x80\x8d"}) {
    AddLabel(text)->PreferredSize();
    Shoot();
  }
}

}  // namespace
