#include "tools/builder/Build.h"

#include <set>

#include "client/Tessaly/Runtime/Utility/Utility.h"
#include "engine/base/Files.h"
#include "tools/builder/Content.h"
#include "tools/builder/Packer.h"

namespace builder {
namespace {

// The sources that decide how content comes out, so that no other change of the program makes it all anew.
std::string Maker(const std::filesystem::path& repository) {
  std::set<std::filesystem::path> files = {repository / "engine/base/Archive.cpp",
                                           repository / "engine/draw/Picture.cpp"};
  std::error_code missing;
  for (const auto& file : std::filesystem::directory_iterator(repository / "tools/builder", missing))
    files.insert(file);
  std::string text;
  for (const auto& file : files) text += engine::ReadFile(file).value_or("");
  quor::CRC32 crc;
  crc.HashCore(text);
  return quor::Utility::ToHash(crc.HashFinal());
}

}  // namespace

BuildResult Build(const std::filesystem::path& source, const std::filesystem::path& output) {
  const Content content(source);
  Packer packer(output, Maker(source.parent_path()));
  packer.WriteResources(content.Resources());
  packer.WriteBundles(content.Packages());
  packer.Finish();
  // Once more by itself, for the local server, which opens no archives.
  engine::WriteFile(output / "Table.bytes", content.TableFile());
  return {packer.Written(), content.Missing()};
}

}  // namespace builder
