/*
 * Checks how the device identity is made, saved and kept: a stored one is used again, and a
 * missing, empty or unreadable one is replaced by a new one of 32 hex digits. A damaged file is
 * put aside under another name. A test writes its file before the first call of UUID(), since
 * later calls repeat the first answer.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "engine/base/Files.h"
#include "tests/client/FrameWork/Game.h"

using testing::Each;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

namespace {

// The identity is read once a run.
class GetDeviceInfoTest : public testing::Test {
 protected:
  std::filesystem::path File() const {
    return game.folder / ConstDefine::FOLDER_NAME / (std::string("UUID") + ConstDefine::EXTEND_NAME);
  }
  std::string Saved() const { return engine::ReadFile(File()).value_or(""); }
  // Also works after an earlier call in the same test, because the answer is repeated. The id must
  // stay out of the log, and its file must be open to the owner alone.
  void ExpectNew() {
    const std::string id = GetDeviceInfo::UUID();
    EXPECT_THAT(id, MatchesRegex("[0-9a-f]+"));
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(Saved(), R"({"uuid":")" + id + R"("})");
    EXPECT_EQ(std::filesystem::status(File()).permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    EXPECT_EQ(GetDeviceInfo::UUID(), id);
    EXPECT_THAT(game.TakeLog(), Each(Not(HasSubstr(id))));
  }

  Game game;
};

}  // namespace

TEST_F(GetDeviceInfoTest, IsMadeAtTheFirstStart) { ExpectNew(); }

TEST_F(GetDeviceInfoTest, StaysWhatItWas) {
  engine::WriteFile(File(), R"({"uuid":"an-older-one"})");
  EXPECT_EQ(GetDeviceInfo::UUID(), "an-older-one");
}

TEST_F(GetDeviceInfoTest, IsNeverEmpty) {
  engine::WriteFile(File(), R"({"uuid":""})");
  ExpectNew();
}

TEST_F(GetDeviceInfoTest, KeepsAFileThatItCantReadAndDoesNotLogIt) {
  engine::WriteFile(File(), R"({"uuid":"half-a-secret)");
  // Makes the new identity now, so that the log taken next covers the reading of the broken file.
  GetDeviceInfo::UUID();
  EXPECT_THAT(game.TakeLog(), Each(Not(HasSubstr("half-a-secret"))));
  ExpectNew();
  EXPECT_EQ(engine::ReadFile(File().string() + ".unreadable"), R"({"uuid":"half-a-secret)");
}

TEST_F(GetDeviceInfoTest, KeepsAFileWhoseKeyIsDamagedBesideAnEarlierOne) {
  engine::WriteFile(File().string() + ".unreadable", "earlier");
  engine::WriteFile(File(), R"({"uuie":"the-identity"})");
  ExpectNew();
  EXPECT_EQ(engine::ReadFile(File().string() + ".unreadable"), "earlier");
  // The first name was taken, so the later file gets a 2 and the earlier one keeps its content.
  EXPECT_EQ(engine::ReadFile(File().string() + ".unreadable2"), R"({"uuie":"the-identity"})");
}
