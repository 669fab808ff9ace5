#pragma once

#include <string>
#include <string_view>

namespace QuenmarkConfig {

class TableConfig;

enum class TableFileCheck { Accepted, WrongMagic, UnsupportedVersion, OtherBuild, DigestMismatch };

// Fills a container from the bytes of a table file. With an expected build ID, a file written for other records is
// refused.
//
// Raises std::runtime_error when the file has the right digest and yet is malformed ("Out of struct bound" and where)
// or repeats a key. Whenever the file is not accepted, the container is empty afterwards.
TableFileCheck ReadTableFile(std::string_view bytes, TableConfig& tables, std::string_view expectedBuildID = {});

std::string WriteTableFile(const TableConfig& tables);

}  // namespace QuenmarkConfig
