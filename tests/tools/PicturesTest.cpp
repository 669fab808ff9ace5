#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tools/builder/Formula.h"
#include "tools/builder/Pictures.h"

namespace builder {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Rgba {
  int r, g, b, a;
};
Rgba At(const Picture& picture, int x, int y) {
  const uint32_t pixel = picture.pixels.at(static_cast<size_t>(y) * picture.width + x);
  return {int(pixel & 255), int(pixel >> 8 & 255), int(pixel >> 16 & 255), int(pixel >> 24)};
}

Picture DrawOne(const Json& layers, int width = 40, int height = 40) {
  PictureBook book;
  book.Add("a.json", {{"a/a.png", {{"size", {width, height}}, {"layers", layers}}}});
  return book.Draw("a/a.png").at("");
}

std::string FaultOf(const Json& description) {
  try {
    PictureBook book;
    book.Add("Farm/pictures.json", description);
    for (const std::string& set : book.Sets()) book.Draw(set);
  } catch (const std::exception& fault) {
    return fault.what();
  }
  return "none";
}

TEST(Formula, ReadsValues) {
  const Json variables = {{"n", 3}, {"w", 100}, {"signs", {"a", "b", "c"}}, {"name", "farm"}, {"pos", {1, 2}}};
  const std::pair<const char*, Json> cases[] = {
      {"plain", "plain"},         {"{n}", 3},
      {"{n*2+1}", 7.0},           {"{1+n*2}", 7.0},
      {"{(1+n)*2}", 8.0},         {"{-n+w/4}", 22.0},
      {"{signs[n%3]}", "a"},      {"{pos}", {1, 2}},
      {"{name}_{n+1}", "farm_4"}, {"{n>2}", 1},
      {"{max(n, 5)}", 5.0},       {"{floor(w/30)}", 3.0},
      {"{10-4-3}", 3.0},          {"{sin(90)*w}", 100.0},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(FillIn(text, variables), expected) << text;
  EXPECT_EQ(FillInName("{n*2}", variables), "6");
  EXPECT_EQ(FillInName("{w/8}", variables), "12.5");
  for (const char* wrong : {"{m}", "{n", "{n+}", "{signs[3]}", "{name*2}", "{n n}", "{}", "{lot(2)}"}) {
    EXPECT_THROW(FillIn(wrong, variables), std::runtime_error) << wrong;
  }
}

TEST(Pictures, ShapesLieWhereTheyAreToldTo) {
  // Each shape fills its left half of the picture; the point lies inside of it, the other one outside.
  struct Case {
    Json shape;
    int inX, inY, outX, outY;
  };
  const Case cases[] = {
      {{{"shape", "box"}}, 1, 1, 22, 20},
      {{{"shape", "box"}, {"round", 8}}, 10, 20, 0, 0},
      {{{"shape", "ellipse"}}, 10, 1, 1, 1},
      {{{"shape", "triangle"}}, 2, 38, 2, 10},
      {{{"shape", "star"}}, 10, 20, 1, 38},
      {{{"shape", "heart"}}, 4, 10, 10, 1},
      {{{"shape", "rays"}, {"count", 4}}, 13, 10, 6, 10},
      {{{"shape", "wave"}, {"count", 1}}, 1, 10, 10, 10},
      {{{"shape", "line"}, {"points", {{-1, 1}, {1, -1}}}, {"width", 3}}, 10, 20, 15, 10},
      {{{"shape", "polygon"}, {"points", {{-1, 1}, {1, 1}, {-1, -1}}}}, 2, 2, 18, 38},
  };
  for (Case c : cases) {
    c.shape.update({{"pos", {-10, 0}}, {"size", {20, 40}}, {"fill", "#FF0000"}});
    const Picture picture = DrawOne(Json::array({c.shape}));
    EXPECT_EQ(At(picture, c.inX, c.inY).a, 255) << c.shape;
    EXPECT_EQ(At(picture, c.inX, c.inY).r, 255) << c.shape;
    EXPECT_EQ(At(picture, c.outX, c.outY).a, 0) << c.shape;
  }
}

TEST(Pictures, GradientRunsDownAndOutlineLiesOutside) {
  const Picture picture =
      DrawOne({{{"shape", "box"}, {"inset", 10}, {"fill", {"#FF0000", "#0000FF"}}, {"outline", {4, "#00FF00"}}}});
  EXPECT_GT(At(picture, 20, 11).r, 220);
  EXPECT_GT(At(picture, 20, 28).b, 220);
  EXPECT_EQ(At(picture, 20, 7).g, 255);
  EXPECT_EQ(At(picture, 20, 4).a, 0);
}

TEST(Pictures, ColorsHaveNamesAndShades) {
  PictureBook book;
  book.Add("a.json", {{"a/a.png",
                       {{"size", {4, 4}}, {"layers", {{{"shape", "box"}, {"inset", -2}, {"fill", "leaf+0.5/0.5"}}}}}}});
  book.Add("b.json", {{"colors", {{"leaf", "grass"}, {"grass", "#00FF00"}}}});
  const Rgba pixel = At(book.Draw("a/a.png").at(""), 2, 2);
  EXPECT_NEAR(pixel.r, 128, 2);
  EXPECT_EQ(pixel.g, 255);
  EXPECT_NEAR(pixel.a, 128, 2);
}

TEST(Pictures, SignsAreDrawnInColorAndJoinedOnesAsOne) {
  const Picture sign = DrawOne({{{"glyph", "🍎"}}});
  int red = 0;
  for (int x = 0; x < 40; ++x) red += At(sign, x, 20).r > 150 && At(sign, x, 20).g < 100;
  EXPECT_GT(red, 15);
  // A family of one sign is about as wide as it is high; four people in a row would be flat.
  const Picture family = DrawOne({{{"glyph", "👨‍👩‍👧‍👦"}}});
  EXPECT_GT(At(family, 20, 4).a + At(family, 10, 5).a + At(family, 28, 5).a, 100);
}

TEST(Pictures, RowOfPicturesNeedsOneEntry) {
  PictureBook book;
  book.Add("a.json", Json::parse(R"({
    "parts": {"house": {"stars": 1, "layers": [
      {"shape": "box", "each": {"k": "1..{stars}"}, "pos": ["{k*10-25}", 0], "size": [6, 6], "fill": "#FF0000"}]}},
    "a/a.atlas": {"house_{id}": {"each": {"id": [10, 20, 30]}, "size": [40, 20], "border": [1, 2, 3, 4],
                                 "layers": [{"use": "house", "stars": "{i+1}"}]}}})"));
  const auto pictures = book.Draw("a/a.atlas");
  ASSERT_EQ(pictures.size(), 3u);
  for (const auto& [name, stars] : std::map<std::string, int>{{"house_10", 1}, {"house_20", 2}, {"house_30", 3}}) {
    const Picture& picture = pictures.at(name);
    int seen = 0;
    for (int k = 1; k <= 3; ++k) seen += At(picture, k * 10 - 5, 10).a == 255;
    EXPECT_EQ(seen, stars) << name;
    EXPECT_EQ(picture.border.bottom, 2);
    EXPECT_EQ(picture.border.top, 4);
  }
}

TEST(Pictures, WantedButUndescribedOnesAreTilesWithTheirNames) {
  PictureBook book;
  book.Add("a.json", {{"a/a.atlas", {{"known", {{"size", {8, 8}}, {"layers", Json::array()}}}}}});
  book.Want("a/a.atlas", "known");
  book.Want("a/a.atlas", "lost");
  book.Want("b/sky.png");
  EXPECT_THAT(book.Undescribed(), ElementsAre("a/a.atlas:lost", "b/sky.png"));
  const auto pictures = book.Draw("a/a.atlas");
  EXPECT_EQ(pictures.at("known").width, 8);
  EXPECT_EQ(At(pictures.at("lost"), 48, 8).a, 255);
  EXPECT_EQ(book.Draw("b/sky.png").size(), 1u);
}

TEST(Pictures, SameTextGivesTheSamePixels) {
  const Json layers = {{{"glyph", "🏠"}, {"outline", {2, "#FFFFFF"}}}, {{"text", "村"}, {"fill", "#000000"}}};
  EXPECT_EQ(DrawOne(layers).pixels, DrawOne(layers).pixels);

  PictureBook book;
  book.Add("a.json", {{"a/a.atlas", {{"x", {{"size", {8, 8}}, {"layers", Json::array()}}}}}});
  const std::string before = book.Fingerprint("a/a.atlas");
  EXPECT_EQ(before, book.Fingerprint("a/a.atlas"));
  book.Want("a/a.atlas", "more");
  EXPECT_NE(before, book.Fingerprint("a/a.atlas"));
}

TEST(Pictures, FaultsNameFileAndPicture) {
  const auto picture = [](const Json& layer) {
    return Json{{"a/Farm.atlas", {{"cow", {{"size", {8, 8}}, {"layers", {layer}}}}}}};
  };
  const std::pair<Json, const char*> cases[] = {
      {picture({{"shape", "cube"}}), "no shape is called \"cube\""},
      {picture({{"shape", "box"}, {"colour", "red"}}), "\"colour\" means nothing"},
      {picture({{"shape", "box"}, {"fill", "pinkish"}}), "no colour is called \"pinkish\""},
      {picture({{"use", "barn"}}), "no part is called \"barn\""},
      {picture({{"opacity", 1}}), "neither"},
      {{{"a/Farm.atlas", {{"cow", {{"layers", Json::array()}}}}}}, "size"},
  };
  for (const auto& [description, why] : cases) {
    const std::string fault = FaultOf(description);
    EXPECT_THAT(fault, HasSubstr("Farm/pictures.json: a/Farm.atlas:cow"));
    EXPECT_THAT(fault, HasSubstr(why));
  }
  EXPECT_THAT(FaultOf({{"sizes", 1}}), HasSubstr("\"sizes\" is no path"));
}

}  // namespace
}  // namespace builder
