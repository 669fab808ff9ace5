/*
 * Joins the JSON rows of all feature folders into one set of tables, checks them and writes them
 * as a table file. BuildTables works in a fixed order: rows, then indexes, then rules. Faults in
 * the rows end it early, while those of indexes and rules are gathered together. All steps add to
 * the one list of errors, so that a run can tell many faults, and no table file is written while
 * the list holds any.
 */
#include "tools/builder/Tables.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "tables/Schema.h"
#include "tables/TableFile.h"
#include "tools/builder/JoinedTables.h"
#include "tools/builder/Json.h"
#include "tools/builder/TableRules.h"

namespace builder {
namespace {

namespace fs = std::filesystem;
using QuenmarkConfig::Kind;
using QuenmarkConfig::Member;
using QuenmarkConfig::Schema;

// The range is tested before the conversion, which would otherwise cut the number down silently.
// For uint32_t both -1 and 4294967296 are refused, and so is 3.0, which JSON reads as a fraction.
template <class Integer>
bool Store(const Json& json, void* value) {
  if (!json.is_number_integer()) return false;
  bool fits = json.is_number_unsigned() ? std::in_range<Integer>(json.get<uint64_t>())
                                        : std::in_range<Integer>(json.get<int64_t>());
  if (fits) *static_cast<Integer*>(value) = json.get<Integer>();
  return fits;
}

bool StoreFloat(const Json& json, void* value) {
  // A number beyond the range of float is refused, as it would not survive the conversion.
  if (!json.is_number() || std::abs(json.get<double>()) > std::numeric_limits<float>::max()) return false;
  *static_cast<float*>(value) = json.get<float>();
  return true;
}

template <class Value>
bool StoreExactly(const Json& json, void* value) {
  // The pointer is null when the JSON holds another type, so neither 1 nor "true" passes for a
  // bool.
  const auto* stored = json.get_ptr<const Value*>();
  if (stored) *static_cast<Value*>(value) = *stored;
  return stored;
}

// Only the name is accepted, not the number that gets stored for it.
bool StoreEnumerator(const Member& member, const Json& json, void* value) {
  for (const auto& enumerator : QuenmarkConfig::ParseEnumerators(member.enumerators)) {
    if (json != enumerator.name) continue;
    *static_cast<int32_t*>(value) = enumerator.value;
    return true;
  }
  return false;
}

// Fills records from objects; `place` says where the object stands, for errors.
class RecordReader {
 public:
  explicit RecordReader(std::vector<std::string>& errors) : errors(errors) {}

  // Goes on after each fault, so one pass reports all bad columns of a row. Columns that the
  // object leaves out are not touched.
  void Read(const Schema& schema, const Json& json, void* record, const std::string& place) {
    if (!json.is_object()) return Refuse(place, json, "an object");
    for (const auto& [name, value] : json.items()) {
      const Member* member = schema.Find(name);
      if (member) {
        ReadMember(*member, value, member->In(record), place + ", " + name);
      } else {
        errors.push_back(place + ": there is no column " + name);
      }
    }
  }

 private:
  void ReadMember(const Member& member, const Json& json, void* value, const std::string& place) {
    if (!member.list) return ReadValue(member, json, value, place);
    if (!json.is_array()) return Refuse(place, json, "a list");
    // Append makes the element first and the value is then read into it, so a refused one stays in
    // the list. That does no harm, since its error keeps the tables from being written.
    for (const Json& element : json) ReadValue(member, element, member.list->Append(value), place);
  }

  void ReadValue(const Member& member, const Json& json, void* value, const std::string& place) {
    switch (member.kind) {
      case Kind::Int32:
        if (!Store<int32_t>(json, value)) Refuse(place, json, "a whole number");
        break;
      case Kind::UInt32:
        if (!Store<uint32_t>(json, value)) Refuse(place, json, "a whole number from 0");
        break;
      case Kind::UInt64:
        if (!Store<uint64_t>(json, value)) Refuse(place, json, "a whole number from 0");
        break;
      case Kind::Float:
        if (!StoreFloat(json, value)) Refuse(place, json, "a number");
        break;
      case Kind::String:
        if (!StoreExactly<std::string>(json, value)) Refuse(place, json, "a text");
        break;
      case Kind::Bool:
        if (!StoreExactly<bool>(json, value)) Refuse(place, json, "true or false");
        break;
      case Kind::Enumeration:
        if (!StoreEnumerator(member, json, value)) Refuse(place, json, "one of " + std::string(member.enumerators));
        break;
      // What is left is a record: it is read by its own schema, with `place` grown by the column's
      // name.
      default: Read(*member.record, json, value, place);
    }
  }

  void Refuse(const std::string& place, const Json& json, const std::string& expected) {
    errors.push_back(place + ": " + json.dump() + " is not " + expected);
  }

  std::vector<std::string>& errors;
};

// The file's name chooses the table, and files of the same name in several features add to the
// same one.
void AddRows(const fs::path& file, JoinedTables& joined) {
  const Member* table = QuenmarkConfig::TableSchema().Find(file.stem().string());
  if (!table) throw ContentError(file.string() + ": there is no table of this name");
  const Json rows = ReadJson(file);
  if (!rows.is_array()) throw ContentError(file.string() + ": not a list of rows");
  void* list = table->In(&joined.tables);
  for (size_t i = 0; i < rows.size(); ++i) {
    const std::string place = file.string() + ", row " + std::to_string(i + 1);
    // One place for each row appended, even a faulty one, so that the index of a row in the table
    // finds its place. The text itself counts from 1 within the file.
    joined.places[table->name].push_back(place);
    RecordReader(joined.errors).Read(*table->record, rows[i], table->list->Append(list), place);
  }
}

// A directory is listed in no certain order; sorting keeps the order of rows, and with it the
// "from" rules, the same everywhere. A folder that doesn't exist gives an empty list.
std::vector<fs::path> Sorted(const fs::path& folder) {
  std::vector<fs::path> entries;
  if (fs::is_directory(folder)) entries.assign(fs::directory_iterator(folder), {});
  std::sort(entries.begin(), entries.end());
  return entries;
}

// What all share comes first, then the features by name.
std::vector<fs::path> FeatureFolders(const fs::path& content) {
  std::vector<fs::path> features = Sorted(content);
  // The partition must be stable, or the other features would lose their order by name.
  std::stable_partition(features.begin(), features.end(), [](const fs::path& it) { return it.filename() == "Common"; });
  return features;
}

// Turns a ContentError into an entry of the list, so the next file still gets its turn; other
// exceptions pass through.
template <class Step>
void Collect(std::vector<std::string>& errors, Step step) {
  try {
    step();
  } catch (const ContentError& error) {
    errors.emplace_back(error.what());
  }
}

}  // namespace

BuiltTables BuildTables(const fs::path& content) {
  JoinedTables joined;
  auto& errors = joined.errors;
  for (const fs::path& feature : FeatureFolders(content)) {
    for (const fs::path& file : Sorted(feature / "tables")) {
      if (file.extension() == ".json") Collect(errors, [&] { AddRows(file, joined); });
    }
  }
  if (!errors.empty()) return {{}, errors};  // what follows would only repeat them in other words
  try {
    joined.tables.BuildIndexes();
  } catch (const QuenmarkConfig::RepeatedKey& repeated) {
    // The exception ends BuildIndexes, so a run reports one repeated key at most; the rules are
    // still checked after it.
    errors.push_back(joined.places[repeated.table][repeated.row] + ": " + repeated.what());
  }
  for (const fs::path& feature : FeatureFolders(content)) {
    if (fs::exists(feature / "rules.json")) Collect(errors, [&] { CheckRules(feature / "rules.json", joined); });
  }
  if (!errors.empty()) return {{}, errors};
  return {QuenmarkConfig::WriteTableFile(joined.tables), {}};
}

}  // namespace builder
