#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace QuenmarkConfig {
struct Member;
struct Schema;
}  // namespace QuenmarkConfig

namespace builder {

// A column of any table by its path: "Power"; "RewardList.ItemID" for what the records in a column hold; "*.ItemID" for
// all columns whose records have it.
class TableColumn {
 public:
  TableColumn(const QuenmarkConfig::Schema& record, std::string_view path);

  bool Exists() const { return !branches.empty(); }

  // The values in one row, as the content files write them. A list has any number of them.
  std::vector<std::string> In(const void* row) const;

  bool IsList() const;
  size_t CountIn(const void* row) const;  // of a list

 private:
  struct Branch {
    const QuenmarkConfig::Member* member;
    std::vector<TableColumn> inner;  // one, when the path goes on into the member's records
  };
  std::vector<Branch> branches;
};

}  // namespace builder
