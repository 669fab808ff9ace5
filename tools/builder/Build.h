#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace builder {

struct BuildResult {
  std::vector<std::string> written;  // archives that had changed
  std::vector<std::string> missing;  // assets that are used but described nowhere
};

// Packs the content folder `source` into `output`, which is the game's package folder. The design tables lie there too,
// as "Table.bytes", for the local server, which opens no archives.
//
// Throws std::runtime_error, which names file, place and fault; what was packed before stays then.
BuildResult Build(const std::filesystem::path& source, const std::filesystem::path& output);

}  // namespace builder
