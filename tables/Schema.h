#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// What code needs that treats all records alike: the table file's reader and writer, and the content builder. Features
// read the records' members directly.
namespace QuenmarkConfig {

// How a value stands in the table file.
enum class Kind : int32_t { Int32 = 1, Int64, UInt32, UInt64, Float, String, Bool, Enumeration, Record, Row };

struct Schema;

// The operations of a std::vector whose element type is only known by its schema.
struct ListAccess {
  size_t (*size)(const void* list);
  const void* (*at)(const void* list, size_t index);
  void (*resize)(void* list, size_t size);

  void* At(void* list, size_t index) const { return const_cast<void*>(at(list, index)); }

  void* Append(void* list) const {
    size_t last = size(list);
    resize(list, last + 1);
    return At(list, last);
  }
};

struct Member {
  std::string_view name;
  Kind kind{};
  // Stands before each value of the member in the table file: the kind, and the member's place in its record.
  int32_t tag = 0;
  size_t offset = 0;
  const ListAccess* list = nullptr;       // null for a single value
  std::string_view enumerators;           // of an enumeration
  const Schema* record = nullptr;         // of a record or row
  void (*reset)(void* record) = nullptr;  // of a single record

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct Schema {
  std::vector<Member> members;

  const Member* Find(std::string_view name) const;
};

// The container's schema; its members are the tables.
const Schema& TableSchema();

}  // namespace QuenmarkConfig
