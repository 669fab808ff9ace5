#include <gtest/gtest.h>

#include "engine/base/Archive.h"
#include "tests/TempFolder.h"

TEST(Archive, ReadsWhatItWasOpenedWithAfterANewBuildHasReplacedTheFile) {
  const TempFolder folder{"archive"};
  const auto file = folder / "a.pack";
  engine::WriteArchive(file, {{"a.txt", "old"}});
  const auto archive = engine::Archive::Open(file);
  engine::WriteArchive(file, {{"b.txt", "a new text"}, {"a.txt", "another new text"}});
  EXPECT_EQ(archive->Read("a.txt"), "old");
}
