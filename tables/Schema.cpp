/*
 * Builds a description of TableConfig and the records it reaches: each member's name, kind, offset
 * and tag and, where they apply, its list access, enumerators or nested schema. TableSchema starts
 * at TableConfig, and SchemaOf and DescribeType call each other down to the plain values. Each
 * schema is a local static, built on first use and shared from then on, so pointers to it stay
 * valid. Code that holds a Member can thus reach into a record without knowing its type.
 */
#include "tables/Schema.h"

#include <type_traits>
#include <utility>

#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/ContestTables.h"
#include "tables/ExploreTables.h"
#include "tables/GeneralTables.h"
#include "tables/IslandTables.h"
#include "tables/ItemTables.h"
#include "tables/PetTables.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"
#include "tables/TaskTables.h"

namespace QuenmarkConfig {
namespace {

// Converts to whatever type a member needs. The operator has no body because it is used only
// inside a requires expression, which is never run.
struct AnyValue {
  template <class Value>
  operator Value() const;
};

template <class Record, size_t... Places>
constexpr bool Takes(std::index_sequence<Places...>) {
  return requires { Record{(static_cast<void>(Places), AnyValue{})...}; };
}

// Whether a record has exactly so many members: it takes initial values for them and no more.
template <class Record, size_t count>
constexpr bool hasMembers = Takes<Record>(std::make_index_sequence<count>()) &&
                            !Takes<Record>(std::make_index_sequence<count + 1>());

// A type outside this list counts as a record; a double, say, then fails to compile in SchemaOf,
// as it has no EachMember. Vectors do not get here, since Describe passes on their element type.
template <class Value>
constexpr Kind KindOf() {
  if constexpr (std::is_same_v<Value, int32_t>) return Kind::Int32;
  if constexpr (std::is_same_v<Value, uint32_t>) return Kind::UInt32;
  if constexpr (std::is_same_v<Value, uint64_t>) return Kind::UInt64;
  if constexpr (std::is_same_v<Value, float>) return Kind::Float;
  if constexpr (std::is_same_v<Value, std::string>) return Kind::String;
  if constexpr (std::is_same_v<Value, bool>) return Kind::Bool;
  if constexpr (std::is_enum_v<Value>) return Kind::Enumeration;
  return Kind::Record;
}

// Hides the element type behind plain functions on void pointers. The pointer passed in must be to
// a vector of exactly this type, and an address from at is good only until the list is resized.
template <class Value>
constexpr ListAccess accessTo{
    .size = [](const void* list) { return static_cast<const std::vector<Value>*>(list)->size(); },
    .at = [](const void* list, size_t index) -> const void* {
      return &(*static_cast<const std::vector<Value>*>(list))[index];
    },
    .resize = [](void* list, size_t size) { static_cast<std::vector<Value>*>(list)->resize(size); },
};

template <class Record>
const Schema& SchemaOf();

template <class Value>
Member DescribeType() {
  Member member{.kind = KindOf<Value>()};
  if constexpr (std::is_enum_v<Value>) member.enumerators = EnumeratorsOf(Value{});
  // A record must not contain itself, even through a list: its static schema would be entered
  // again while still being built.
  if constexpr (KindOf<Value>() == Kind::Record) member.record = &SchemaOf<Value>();
  return member;
}

template <class Value>
Member Describe(const Value&) {
  Member member = DescribeType<Value>();
  if constexpr (KindOf<Value>() == Kind::Record) {
    // Assigning a fresh value also brings back the default values of the members.
    member.reset = [](void* record) { *static_cast<Value*>(record) = {}; };
  }
  return member;
}

// Overload resolution prefers this one for vectors. The kind is that of the elements, so the list
// access is what sets such a member apart from a single value.
template <class Value>
Member Describe(const std::vector<Value>&) {
  Member member = DescribeType<Value>();
  member.list = &accessTo<Value>;
  return member;
}

template <class Record>
const Schema& SchemaOf() {
  static const Schema schema = [] {
    constexpr bool isContainer = std::is_same_v<Record, TableConfig>;
    Schema schema;
    Record sample;
    sample.EachMember([&](auto&... members) {
      if constexpr (!isContainer) {
        static_assert(hasMembers<Record, sizeof...(members)>, "RECORD_MEMBERS does not name every member");
      }
      (schema.members.push_back(Describe(members)), ...);
      // Visits the members in the same order as the push_back calls, so place finds the entry made
      // for each.
      size_t place = 0;
      ((schema.members[place++].offset = reinterpret_cast<char*>(&members) - reinterpret_cast<char*>(&sample)), ...);
    });

    std::string_view names = Record::MemberNames;
    int32_t place = 0;
    for (Member& member : schema.members) {
      member.name = names.substr(0, names.find(','));
      names.remove_prefix(std::min(member.name.size() + 2, names.size()));
      // The members of TableConfig are whole tables, so they get a kind of their own in place of
      // that of their elements.
      if (isContainer) member.kind = Kind::Row;
      // The kind sits above the lower 16 bits and the place, counted from 0, within them. A change
      // of type or of order therefore gives a member another tag.
      member.tag = (static_cast<int32_t>(member.kind) << 16) + place++;
    }
    return schema;
  }();
  return schema;
}

}  // namespace

// Names must match exactly, upper and lower case included. The result points into members, so a
// change to that vector can invalidate it.
const Member* Schema::Find(std::string_view name) const {
  for (const Member& member : members) {
    if (member.name == name) return &member;
  }
  return nullptr;
}

const Schema& TableSchema() { return SchemaOf<TableConfig>(); }

}  // namespace QuenmarkConfig
