#include <gmock/gmock.h>

#include "tools/builder/AssetNames.h"
#include "tools/builder/Templates.h"

using namespace builder;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TemplateFile File(const std::string& feature, const std::string& name, const std::string& text) {
  const std::string file = feature + "/templates/" + name + ".json";
  return {file, feature, name, ParseJson(file, text)};
}

const TemplateFile button = File("Common", "Button", R"({
  "params": {"text": "", "icon": "Common/button", "hint": null},
  "size": [240, 80], "Image": {"sprite": "$icon"}, "MyButton": {"hint": "$hint"},
  "children": [{"name": "Text", "anchor": "stretch", "Label": {"text": "$text!", "fontSize": 32}}]})");

Json Expand(const std::string& text, std::vector<TemplateFile> others = {button}) {
  others.push_back(File("UIMenu", "UIMenu", text));
  const TemplateBook book(others);
  return book.Expand(book.Files().back());
}

}  // namespace

TEST(Templates, FillABlockAndLayTheirOwnMembersOverIt) {
  const Json menu = Expand(R"({"children": [
    {"use": "Button", "name": "Sure", "pos": [0, 40], "text": "确定", "Image": {"fill": 1}, "children": [
      {"name": "Text", "Label": {"fontSize": 40}}, {"name": "Dot", "use": "Common/Button", "size": [8, 8]}]}]})");
  EXPECT_EQ(menu["name"], "UIMenu");
  const Json& sure = menu["children"][0];
  EXPECT_EQ(sure["name"], "Sure");
  EXPECT_EQ(sure["size"], Json::parse("[240, 80]"));
  EXPECT_EQ(sure["pos"], Json::parse("[0, 40]"));
  EXPECT_EQ(sure["Image"], Json::parse(R"({"sprite": "Common/button", "fill": 1})"));
  EXPECT_EQ(sure["MyButton"], Json::object()) << "a parameter without a value leaves its field out";
  ASSERT_EQ(sure["children"].size(), 2u);
  EXPECT_EQ(sure["children"][0]["Label"], Json::parse(R"({"text": "确定!", "fontSize": 40})"));
  EXPECT_EQ(sure["children"][1]["name"], "Dot");
  EXPECT_FALSE(sure.contains("text") || sure.contains("use"));
}

TEST(Templates, HandParametersThroughBlocksWithTheirKind) {
  const auto row = File("Common", "Row", R"({"params": {"label": "", "high": 90}, "size": [600, "$high"], "children": [
    {"use": "Button", "text": "$label", "size": [100, "$high"]}]})");
  const Json menu = Expand(R"({"children": [{"use": "Row", "label": "村", "high": 70}]})", {button, row});
  const Json& made = menu["children"][0];
  EXPECT_EQ(made["name"], "Row");
  EXPECT_EQ(made["size"], Json::parse("[600, 70]"));
  EXPECT_EQ(made["children"][0]["size"], Json::parse("[100, 70]"));
  EXPECT_EQ(made["children"][0]["children"][0]["Label"]["text"], "村!");
}

TEST(Templates, LetAnAnchorReplaceThePlaceOfTheBlock) {
  const auto panel = File("Common", "Panel", R"({"params": {}, "pos": [5, 5], "size": [600, 80]})");
  const std::pair<const char*, const char*> cases[] = {
      {R"("anchor": "top")", R"({"name": "Panel", "size": [600, 80], "anchor": "top"})"},
      {R"("anchor": "stretchTop")", R"({"name": "Panel", "size": [0, 80], "anchor": "stretchTop"})"},
      {R"("anchor": "stretch")", R"({"name": "Panel", "size": [0, 0], "anchor": "stretch"})"},
      {R"("offsets": [1, 2, 3, 4])", R"({"name": "Panel", "offsets": [1, 2, 3, 4]})"},
  };
  for (const auto& [own, expected] : cases) {
    const Json menu = Expand(R"({"children": [{"use": "Panel", )" + std::string(own) + "}]}", {panel});
    EXPECT_EQ(nlohmann::json(menu["children"][0]), nlohmann::json::parse(expected)) << own;
  }
}

TEST(Templates, NameFileNodeAndMemberOfEachFault) {
  const auto loop = File("Common", "Loop", R"({"params": {}, "children": [{"use": "Loop"}]})");
  const auto typo = File("Common", "Typo", R"({"params": {"text": ""}, "Label": {"text": "$txet"}})");
  const auto twin = File("Other", "Button", R"({"params": {}})");
  const std::pair<const char*, const char*> cases[] = {
      {R"({"use": "Button", "txt": "a"})",
       "UIMenu.json: node \"UIMenu/Button\": the block \"Button\" has no parameter \"txt\""},
      {R"({"name": "A", "colour": 1})", "UIMenu.json: node \"UIMenu/A\": has an unknown member \"colour\""},
      {R"({"name": "A", "size": [1]})", "node \"UIMenu/A\": \"size\" has to be two numbers"},
      {R"({"name": "A", "Image": 1})", "the component \"Image\" has to be an object"},
      {R"({"use": "None"})", "there is no block \"None\""},
      {R"({"use": "Loop"})", "Loop.json: node \"UIMenu/Loop/Loop\": the block \"Loop\" uses itself"},
      {R"({"use": "Typo"})", "Typo.json: node \"UIMenu/Typo\": \"$txet\" is none of the block's \"params\""},
      {R"(7)", "is no object"},
  };
  for (const auto& [child, message] : cases) {
    try {
      Expand(R"({"children": [)" + std::string(child) + "]}", {button, loop, typo});
      ADD_FAILURE() << child;
    } catch (const ContentError& error) {
      EXPECT_THAT(error.what(), HasSubstr(message));
    }
  }
  EXPECT_THROW(Expand(R"({"children": [{"use": "Button"}]})", {button, twin}), ContentError);
  EXPECT_THROW(ParseJson("a.json", R"({"Image": {}, "Image": {}})"), ContentError);
}

TEST(AssetNames, AreWrittenIntoComponentsAlone) {
  AssetNames names;
  names.Add("Assets/GameAssets/Pet/11000.figure");
  names.Add("Assets/GameAssets/Audio/ui.wav");
  Json node = Json::parse(R"({"name": "Common/button", "Image": {"sprite": "Common/button"}, "children": [{"name": "A",
    "MyButton": {"_DisableSprite": "", "sprites": ["Item/1001"], "bar": "Common/fill"},
    "Label": {"text": "@all", "pictures": "@Common"},
    "Figure": {"data": "@Pet/11000"}, "AudioSource": {"clip": "@Audio/ui.wav"}}]})");
  const auto used = names.WriteInto(node);
  EXPECT_EQ(node["name"], "Common/button");
  EXPECT_EQ(node["children"][0]["MyButton"]["bar"], "Common/fill") << "the path of a node";
  EXPECT_EQ(node["children"][0]["Label"]["text"], "@all");
  EXPECT_THAT(used, ElementsAre("Assets/GameAssets/Atlas/Common.atlas", "Assets/GameAssets/Atlas/Common.atlas:button",
                                "Assets/GameAssets/Atlas/Item.atlas:1001", "Assets/GameAssets/Audio/ui.wav",
                                "Assets/GameAssets/Pet/11000.figure"));
}
