/*
 * Checks how texts are loaded, looked up, filled in and formatted as countdowns. Localization is
 * tested once with a handwritten text and once with content that the builder packs and the asset
 * manifest makes available. Missing keys give an empty text, so the log is what tells them from
 * entries that are really empty.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/FrameTools/Json/JsonUtil.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/Files.h"
#include "tests/client/FrameWork/Game.h"
#include "tools/builder/Build.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

TEST(Localization, ReadsEntries) {
  Game game;
  // Nothing is loaded yet: the result is empty, and one log entry names the key and the length 0.
  EXPECT_EQ(Localization::Get("A"), "");
  EXPECT_THAT(game.TakeLog(), ElementsAre(EndsWith("没有找到key 对应的value  key:A content 长度0")));

  // Entries are parted by bars and split at their first "=", so `A` is "x=y". Blanks around an
  // entry are trimmed but those next to "=" stay. The repeated `A` is logged and the first value
  // kept; "broken" has no "=" and is logged too.
  Localization::Load(
      "\xEF\xBB\xBF"
      "A=x=y||\n|=no key|\u3000 k = v \r\n|B=|A=again|broken|Format={1}/{0}");
  EXPECT_THAT(game.TakeLog(),
              ElementsAre(EndsWith("Chinese Count:8"), EndsWith("检查ChineseTxt key:A"), EndsWith("broken")));
  const std::pair<const char*, const char*> texts[] = {{"A", "x=y"}, {"", "no key"}, {"k ", " v"}, {"B", ""}};
  for (const auto& [key, text] : texts) EXPECT_EQ(Localization::Get(key), text);
  EXPECT_EQ(Localization::Get("Format", 3, "小明"), "小明/3");
  EXPECT_THAT(game.TakeLog(), IsEmpty());

  // Case counts: `B` exists with an empty text and logs nothing, while `b` is missing. The 5 are
  // the keys A, the empty one, "k ", B and Format.
  EXPECT_EQ(Localization::Get("b", 1), "");
  EXPECT_THAT(game.TakeLog(), ElementsAre(EndsWith("key:b content 长度5")));
}

TEST(Localization, LoadsWhatTheContentBuilderPacked) {
  const Game game;
  engine::WriteFile(game.folder / "content/UIGift/texts.txt", "Gift=礼物 {0}\nHello=你好\n");
  engine::WriteFile(game.folder / "content/UIGift/templates/UIGift.json", R"({"UIGift": {}})");
  builder::Build(game.folder / "content", game.folder);
  const auto manifest = quor::Assets::Initialize();
  while (!manifest->IsDone()) engine::App::Step();

  Localization::Init();
  EXPECT_EQ(Localization::Get("Gift", 3), "礼物 3");
  EXPECT_EQ(Localization::Get("Hello"), "你好");
  // The list of forms comes out of the build, made from the template written above.
  EXPECT_THAT(JsonUtil::ReadJsonFileToDictionary(ConstDefine::UIConfig),
              testing::Optional(testing::Contains(testing::Key("UIGift"))));
  EXPECT_FALSE(JsonUtil::ReadJsonFileToDictionary("Assets/none.json"));
}

TEST(FormatText, FillsPlaceholdersAndLeavesTheRest) {
  // The arguments are 7 and true. A placeholder without a matching argument stays as text, doubled
  // braces are no escape, and an index too large for a number does no harm.
  const std::pair<const char*, const char*> cases[] = {
      {"{0}{0}{1}", "77True"},
      {"{2}", "{2}"},
      {"{-1}{ 0}{}", "{-1}{ 0}{}"},
      {"{0", "{0"},
      {"{{0}}", "{7}"},
      {"{99999999999999999999}%s{", "{99999999999999999999}%s{"},
  };
  for (const auto& [pattern, text] : cases) EXPECT_EQ(FormatText(pattern, 7, true), text);
  EXPECT_EQ(FormatText("{0}", "{0}"), "{0}") << "what is filled in is not filled again";
  EXPECT_EQ(FormatText("{0} {1} {2}", 0.1f, 100000.0f, 1e21), "0.1 100000 1000000000000000000000");
}

TEST(TimeUtil, WritesCountdowns) {
  // Minutes drop full hours and the second form drops full days, while the last keeps counting
  // hours. 360000 seconds are 100 hours, or 4 days and 4 hours, hence "04:00:00" and "100:00:00".
  // Negative times show as zero.
  const struct {
    int32_t seconds;
    const char* ms;
    const char* hms;
    const char* acrossDay;
  } cases[] = {
      {-5, "00:00", "00:00:00", "00:00:00"},      {75, "01:15", "00:01:15", "00:01:15"},
      {3661, "01:01", "01:01:01", "01:01:01"},    {86400, "00:00", "00:00:00", "24:00:00"},
      {360000, "00:00", "04:00:00", "100:00:00"}, {INT32_MAX, "14:07", "03:14:07", "596523:14:07"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(TimeUtil::ConvertToMS(one.seconds), one.ms);
    EXPECT_EQ(TimeUtil::ConvertToHMS(one.seconds), one.hms);
    EXPECT_EQ(TimeUtil::ConvertToHMSAcrossDay(one.seconds), one.acrossDay);
  }
}
