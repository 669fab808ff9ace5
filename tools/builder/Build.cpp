#include "tools/builder/Build.h"

#include "engine/Files.h"
#include "tools/builder/Content.h"
#include "tools/builder/Packer.h"

namespace builder {
namespace {

std::string Age(const std::filesystem::path& file) {
  return std::to_string(std::filesystem::file_size(file)) + "-" +
         std::to_string(std::filesystem::last_write_time(file).time_since_epoch().count());
}

}  // namespace

BuildResult Build(const std::filesystem::path& source, const std::filesystem::path& output) {
  const Content content(source);
  Packer packer(output, Age("/proc/self/exe"));
  packer.WriteResources(content.Resources());
  packer.WriteBundles(content.Packages());
  packer.Finish();
  // Once more by itself, for the local server, which opens no archives.
  engine::WriteFile(output / "Table.bytes", content.TableFile());
  return {packer.Written(), content.Missing()};
}

}  // namespace builder
