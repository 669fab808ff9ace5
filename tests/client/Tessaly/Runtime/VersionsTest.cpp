#include <gmock/gmock.h>

#include <sstream>

#include "client/Tessaly/Runtime/Core/Versions.h"
#include "client/Tessaly/Runtime/Utility/Utility.h"
#include "engine/base/Files.h"
#include "tests/TempFolder.h"

using quor::Utility;
using quor::Versions;
using quor::VFile;

namespace {

class VersionsTest : public testing::Test {
 protected:
  std::string Path(const std::string& name) const { return (folder / name).string(); }
  VFile Write(const std::string& name, const std::string& bytes) const {
    engine::WriteFile(folder / name, bytes);
    return VFile::Of(folder, name);
  }
  std::string Read(const std::string& name) const { return engine::ReadFile(folder / name).value_or("none"); }

  const TempFolder folder{"versions"};
};

}  // namespace

TEST_F(VersionsTest, HashesFilesAsEveryoneDoes) {
  const std::pair<const char*, const char*> cases[] = {{"", "00000000"}, {"123456789", "cbf43926"}};
  for (const auto& [bytes, hash] : cases) {
    std::istringstream stream(bytes);
    EXPECT_EQ(Utility::GetCrc32Hash(stream), hash);
  }
  std::istringstream rest("xx123456789");
  rest.ignore(2);
  EXPECT_EQ(Utility::GetCrc32Hash(rest), "cbf43926");
  quor::CRC32 pieces;
  pieces.HashCore("1234");
  pieces.HashCore("56789");
  EXPECT_EQ(Utility::ToHash(pieces.HashFinal()), "cbf43926");
  quor::CRC32 castagnoli(0x82F63B78, quor::CRC32::DefaultSeed);
  castagnoli.HashCore("forgotten");
  castagnoli.Initialize();
  castagnoli.HashCore("123456789");
  EXPECT_EQ(Utility::ToHash(castagnoli.HashFinal()), "e3069283");
}

TEST_F(VersionsTest, ReadsTheListThatWasWritten) {
  const std::string longName(200, 'x');
  Versions::SaveVersions(folder / "ver", 0x01020304,
                         {{"res", 5, "0000000a"}, {"ui/" + longName, int64_t{1} << 40, "ABCDEF01"}});
  EXPECT_EQ(Read("ver").substr(0, 12), std::string("\4\3\2\1\2\0\0\0\3res", 12));
  EXPECT_EQ(Versions::LoadVersion(Path("ver")), 0x01020304);
  const auto files = Versions::LoadVersions(Path("ver"));
  ASSERT_EQ(files.size(), 2u);
  EXPECT_EQ(files[1].name, "ui/" + longName);
  EXPECT_EQ(files[1].len, int64_t{1} << 40);
  EXPECT_EQ(files[1].hash, "ABCDEF01");
  EXPECT_TRUE(std::filesystem::is_directory(folder / "ui"));
}

TEST_F(VersionsTest, RefusesDamagedLists) {
  Versions::SaveVersions(folder / "ver", 7, {{"a.pack", 5, "0000000a"}, {"b.pack", 6, "0000000b"}});
  const std::string whole = Read("ver");
  for (size_t length = 0; length < whole.size(); ++length) {
    engine::WriteFile(folder / "ver", whole.substr(0, length));
    EXPECT_THROW(Versions::LoadVersions(Path("ver")), std::runtime_error) << length;
    EXPECT_EQ(Versions::LoadVersion(Path("ver")), length < 4 ? -1 : 7);
  }
  for (const char* count : {"\xff\xff\xff\xff", "\xff\xff\xff\x7f", "\3\0\0\0"}) {
    engine::WriteFile(folder / "ver", whole.substr(0, 4) + std::string(count, 4) + whole.substr(8));
    EXPECT_THROW(Versions::LoadVersions(Path("ver")), std::runtime_error);
  }
  EXPECT_EQ(Versions::LoadVersion(Path("none")), -1);
  EXPECT_THROW(Versions::LoadVersions(Path("none")), std::runtime_error);
}

TEST_F(VersionsTest, RefusesNamesThatLeadOutOfTheFolder) {
  const std::string names[] = {
      "",    "/etc/x", "../x", "a/../../x", "a/..", "a\\b", "c:x", "a\nb", "a//b", "./a", std::string("a\0b", 3),
      "ver", "ver.tmp"};
  for (const std::string& name : names) {
    Versions::SaveVersions(folder / "list", 1, {{"good", 1, "0000000a"}, {name, 1, "0000000a"}});
    EXPECT_THROW(Versions::LoadVersions(Path("list")), std::runtime_error) << name;
  }
  for (const std::string hash : {"", "0000000", "000000000", "../00000", "0000000g"}) {
    Versions::SaveVersions(folder / "list", 1, {{"good", 1, hash}});
    EXPECT_THROW(Versions::LoadVersions(Path("list")), std::runtime_error) << hash;
  }
  Versions::SaveVersions(folder / "list", 1, {{"good", -1, "0000000a"}});
  EXPECT_THROW(Versions::LoadVersions(Path("list")), std::runtime_error);
}

TEST_F(VersionsTest, KnowsWhichFilesAreNew) {
  Versions::SaveVersions(folder / "ver", 1, {{"res", 5, "0000000a"}, {"packaged", 4, "0000000b"}});
  Versions::LoadVersions(Path("ver"));
  const VFile local = Write("local", "123456789");
  EXPECT_FALSE(Versions::IsNew(Path("res"), 99, "000000ff")) << "the disk is never new";
  EXPECT_FALSE(Versions::IsNew(Path("packaged"), 4, "0000000B")) << "the package has it";
  EXPECT_TRUE(Versions::IsNew(Path("packaged"), 4, "0000000c"));
  EXPECT_FALSE(Versions::IsNew(Path("local"), 9, "CBF43926"));
  EXPECT_TRUE(Versions::IsNew(Path("local"), 8, local.hash));
  EXPECT_TRUE(Versions::IsNew(Path("local"), 9, "00000000"));
  EXPECT_TRUE(Versions::IsNew(Path("none"), 9, "00000000"));
  Write("packaged", "old!");
  EXPECT_TRUE(Versions::IsNew(Path("packaged"), 4, "0000000b")) << "the old download would hide the packaged file";
  Versions::verifyBy = quor::VerifyBy::Size;
  EXPECT_FALSE(Versions::IsNew(Path("local"), 9, "00000000"));
  Versions::verifyBy = quor::VerifyBy::Hash;
}

TEST_F(VersionsTest, RebuildsTheDisk) {
  const std::vector<VFile> old = {Write("a", "aaaaaaaaaa"), Write("b", ""), Write("c", "ccccc"), Write("gone", "x")};
  quor::VDisk::Write(folder / "res", folder, old);
  for (const VFile& file : old) std::filesystem::remove(folder / file.name);
  ASSERT_TRUE(Versions::LoadDisk(Path("res")));
  EXPECT_FALSE(Versions::IsNew(Path("c"), 5, old[2].hash)) << "the disk has it";

  const VFile newer = Write("b", "bb");
  Write("c", "stray");
  Versions::SaveVersions(folder / "ver", 2, {old[0], newer, old[2]});
  Versions::LoadVersions(Path("ver"), true);
  Versions::UpdateDisk(Path("res"), {newer});

  quor::VDisk disk;
  ASSERT_TRUE(disk.Load(Path("res")));
  const std::string bytes = Read("res");
  std::map<std::string, std::string> content;
  for (const VFile& file : disk.Files()) content[file.name] = bytes.substr(file.offset, file.len);
  EXPECT_EQ(content, (std::map<std::string, std::string>{{"a", "aaaaaaaaaa"}, {"b", "bb"}, {"c", "ccccc"}}));
  EXPECT_EQ(disk.Files()[0].name, "b");
  EXPECT_FALSE(std::filesystem::exists(folder / "b") || std::filesystem::exists(folder / "c"));
  EXPECT_TRUE(disk.GetFile("any/folder/a"));

  engine::WriteFile(folder / "res", bytes.substr(0, bytes.size() - 1));
  EXPECT_THROW(disk.Load(Path("res")), std::runtime_error);
  EXPECT_EQ(disk.Files().size(), 3u);
  EXPECT_FALSE(disk.Load(Path("none")));
}

TEST_F(VersionsTest, KeepsTheOldDiskWhenANewOneFails) {
  const VFile kept = Write("a", "aaaa");
  quor::VDisk::Write(folder / "res", folder, {kept});
  const std::string before = Read("res");
  ASSERT_TRUE(Versions::LoadDisk(Path("res")));
  EXPECT_THROW(Versions::UpdateDisk(Path("res"), {{"missing", 3, "00000000"}}), std::runtime_error);
  EXPECT_EQ(Read("res"), before);
}
