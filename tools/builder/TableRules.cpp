/*
 * Holds joined tables against one file of rules. CheckRules picks the tables, CheckTable the
 * columns, and a Check for each rule gathers the rows it speaks of and runs its words one by one.
 * A breach by the data goes into joined.errors and the work goes on, while a fault in the rule
 * itself throws ContentError and ends the file. Rules look into other tables as well, so all rows
 * must have been joined before.
 */
#include "tools/builder/TableRules.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/base/Math.h"
#include "tables/Schema.h"
#include "tables/TokenNum.h"
#include "tools/builder/JoinedTables.h"
#include "tools/builder/Json.h"
#include "tools/builder/TableColumn.h"

namespace builder {
namespace {

using QuenmarkConfig::Member;
using Texts = std::vector<std::string>;

// Rules and rows are compared as texts, so a string must lose the quotes that dump would give it:
// both 5 and "5" become 5.
std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

Texts TextsOf(const Json& values) {
  Texts texts;
  for (const Json& value : values) texts.push_back(TextOf(value));
  return texts;
}

bool Contains(const Texts& texts, const std::string& text) {
  return std::find(texts.begin(), texts.end(), text) != texts.end();
}

// One rule of a column in work: the rows that it speaks of, and the words it is made of.
class Check {
 public:
  // `column` is built from the member `path`, since the parameter has been moved from by then.
  // Members are set up in the order of their declaration, so `table` and `path` must stay declared
  // before `column`.
  Check(JoinedTables& joined, std::string file, const Member& table, std::string path, const Json& rule)
      : joined(joined),
        file(std::move(file)),
        table(table),
        path(std::move(path)),
        rule(rule),
        column(*table.record, this->path),
        exceptions(TextsOf(rule.value("or", Json::array()))) {
    const void* list = table.In(&joined.tables);
    for (size_t i = 0; i < table.list->size(list); ++i) {
      const void* row = table.list->at(list, i);
      if (IsMeant(row)) rows.push_back({row, i});
    }
  }

  void Run() {
    static const std::map<std::string, void (Check::*)(const Json&)> words{
        {"has", &Check::Has},   {"in", &Check::In},   {"is", &Check::Is},     {"min", &Check::Min},
        {"from", &Check::From}, {"sum", &Check::Sum}, {"fits", &Check::Fits},
    };
    for (const auto& [word, argument] : rule.items()) {
      // These are no checks but change others: "when" chooses rows, "or" names exceptions, "plus"
      // belongs to "in" and "per" to "from".
      if (word == "when" || word == "or" || word == "plus" || word == "per") continue;
      const auto found = words.find(word);
      if (found == words.end()) Fail("unknown rule \"" + word + "\"");
      (this->*found->second)(argument);
    }
  }

 private:
  struct Row {
    const void* record;
    // The index in the whole table, not among the chosen rows, because it also finds the row's
    // entry in joined.places.
    size_t place;
  };

  std::string Name() const { return file + ": " + std::string(table.name) + "." + path; }

  // The rule itself is wrong.
  [[noreturn]] void Fail(const std::string& fault) const { throw ContentError(Name() + ": " + fault); }

  // Every condition must hold, and a list of values is met by any one of them: {"Kind": ["A",
  // "B"], "Level": 1} takes rows of kind A or B at level 1. Only the column's first value is
  // looked at.
  bool IsMeant(const void* row) const {
    const Json conditions = rule.value("when", Json::object());
    for (const auto& [name, value] : conditions.items()) {
      const Texts meant = TextsOf(value.is_array() ? value : Json::array({value}));
      if (!Contains(meant, Other(name).In(row).at(0))) return false;
    }
    return true;
  }

  TableColumn Other(const std::string& name) const {
    TableColumn other(*table.record, name);
    if (!other.Exists()) Fail("there is no column " + name);
    return other;
  }

  void Refuse(const Row& row, const std::string& fault) {
    joined.errors.push_back(joined.places[table.name][row.place] + ", " + path + ": " + fault);
  }

  // Calls the test for each value rather than each row, so a list is tested entry by entry. Values
  // named in "or" are passed over.
  template <class Test>
  void EachValue(Test test) {
    for (const Row& row : rows) {
      for (const std::string& value : column.In(row.record)) {
        if (!Contains(exceptions, value)) test(row, value);
      }
    }
  }

  // Looks at the column as a whole: each wanted value must stand in at least one of the chosen
  // rows, so the error names no row.
  void Has(const Json& wanted) {
    std::set<std::string> values;
    EachValue([&](const Row&, const std::string& value) { values.insert(value); });
    for (const std::string& value : TextsOf(wanted)) {
      if (!values.count(value)) joined.errors.push_back(Name() + " has no row " + value);
    }
  }

  void In(const Json& target) {
    // The table's name ends at the first dot; what follows is the column's path, which may have
    // dots of its own.
    const std::string name = target.get<std::string>();
    const Member* other = QuenmarkConfig::TableSchema().Find(name.substr(0, name.find('.')));
    const std::string column = name.substr(name.find('.') + 1);
    if (!other || !TableColumn(*other->record, column).Exists()) Fail("there is no column " + name);
    const TableColumn keys(*other->record, column);
    // Gathered once from all rows of the other table, as "when" chooses only among the rows of
    // this one.
    std::set<std::string> known;
    const void* list = other->In(&joined.tables);
    for (size_t i = 0; i < other->list->size(list); ++i) {
      for (std::string& key : keys.In(other->list->at(list, i))) known.insert(std::move(key));
    }

    // Each step must be found: with "plus": [0, 1000], a value of 5 needs both 5 and 1005.
    const Json steps = rule.value("plus", Json::array({0}));
    EachValue([&](const Row& row, const std::string& value) {
      for (const Json& step : steps) {
        // Step 0 keeps the text as it is, so columns without numbers can be looked up too.
        const std::string wanted = step == 0 ? value : std::to_string(std::stoll(value) + step.get<int64_t>());
        if (!known.count(wanted)) Refuse(row, name + " has no " + wanted);
      }
    });
  }

  void Is(const Json& what) {
    EachValue([&](const Row& row, const std::string& value) {
      engine::Color color;
      const bool fits = what == "color" ? engine::ParseColor(value, color) : what == "amount" && IsAmount(value);
      if (!fits) Refuse(row, "\"" + value + "\" is no " + TextOf(what));
    });
  }

  // Whatever TokenNum throws for a text means no, so a bad value becomes an error of its row and
  // doesn't end the file.
  static bool IsAmount(const std::string& text) {
    try {
      return TokenNum(text) >= 0;
    } catch (const std::exception&) {
      return false;
    }
  }

  void Min(const Json& least) {
    // For a list the number of entries counts, not their values: "min": 2 passes a list of 0 and
    // 1. Exceptions play no part in this.
    if (column.IsList()) {
      for (const Row& row : rows) {
        const size_t count = column.CountIn(row.record);
        if (count < least.get<size_t>()) Refuse(row, std::to_string(count) + " entries, needs " + least.dump());
      }
      return;
    }
    EachValue([&](const Row& row, const std::string& value) {
      if (std::stod(value) < least.get<double>()) Refuse(row, value + " is less than " + least.dump());
    });
  }

  // The list may be longer than the other one, but not shorter: 3 entries for 2 pass, 1 entry for
  // 2 is refused.
  void Fits(const Json& name) {
    const TableColumn other = Other(name.get<std::string>());
    if (!column.IsList() || !other.IsList()) Fail("only lists can fit");
    for (const Row& row : rows) {
      const size_t count = column.CountIn(row.record), needed = other.CountIn(row.record);
      if (count < needed) {
        Refuse(row, std::to_string(count) + " entries for " + std::to_string(needed) + " in " + TextOf(name));
      }
    }
  }

  void Sum(const Json& names) {
    for (const Row& row : rows) {
      int64_t sum = 0;
      // Adds the first value of each named column in the same row: 3 and 4 want the text "7" here.
      for (const std::string& name : TextsOf(names)) sum += std::stoll(Other(name).In(row.record)[0]);
      const std::string value = column.In(row.record)[0];
      if (value != std::to_string(sum)) Refuse(row, value + " is not " + std::to_string(sum));
    }
  }

  void From(const Json& first) {
    const std::string group = rule.value("per", "");
    std::map<std::string, int64_t> next;
    for (const Row& row : rows) {
      const std::string key = group.empty() ? "" : Other(group).In(row.record)[0];
      // emplace sets the first number only for a new group; the increment then hands out the
      // number due and readies the next. It counts rows, not values: from 1, the rows 1, 2, 4, 5
      // give two errors, as 3 and 4 were due.
      const int64_t expected = next.emplace(key, first.get<int64_t>()).first->second++;
      const std::string value = column.In(row.record)[0];
      if (value == std::to_string(expected)) continue;
      Refuse(row, value + " stands where " + std::to_string(expected) + " is due");
    }
    // All groups start at the same number, so equal ends mean equal numbers of rows. With two rows
    // in A and one in B, from 1, the ends are 3 and 2, and B is reported against A, the first by
    // name.
    for (const auto& [key, end] : next) {
      if (end != next.begin()->second) {
        joined.errors.push_back(Name() + ": " + group + " " + key + " has another number of rows than " +
                                next.begin()->first);
      }
    }
  }

  JoinedTables& joined;
  std::string file;
  const Member& table;
  std::string path;
  // Refers into the caller's Json, which must outlive the Check.
  const Json& rule;
  TableColumn column;
  Texts exceptions;
  std::vector<Row> rows;
};

void CheckTable(JoinedTables& joined, const std::string& file, const Member& table, const Json& columns, bool isAny) {
  for (const auto& [path, rules] : columns.items()) {
    // "rows" is taken as the number of rows, before it could be looked up as a column.
    if (path == "rows") {
      const size_t count = table.list->size(table.In(&joined.tables));
      const Json& least = rules.at("min");
      if (count < least.get<size_t>()) {
        joined.errors.push_back(file + ": " + std::string(table.name) + " has " + std::to_string(count) +
                                " rows, needs " + least.dump());
      }
      continue;
    }
    if (!TableColumn(*table.record, path).Exists()) {
      // Under "*" a rule holds for the tables that have the column; under a table's own name a
      // missing column is a mistake.
      if (isAny) continue;
      throw ContentError(file + ": " + std::string(table.name) + " has no column " + path);
    }
    // A single rule may stand without a list around it. The loop keeps the list alive while Check
    // refers into it.
    for (const Json& rule : rules.is_array() ? rules : Json::array({rules})) {
      Check(joined, file, table, path, rule).Run();
    }
  }
}

}  // namespace

void CheckRules(const std::filesystem::path& path, JoinedTables& joined) {
  const std::string file = path.string();
  const Json rules = ReadJson(path);
  try {
    for (const auto& [name, columns] : rules.items()) {
      const bool isAny = name == "*";
      if (!isAny && !QuenmarkConfig::TableSchema().Find(name)) throw ContentError(file + ": there is no table " + name);
      for (const Member& table : QuenmarkConfig::TableSchema().members) {
        if (isAny || table.name == name) CheckTable(joined, file, table, columns, isAny);
      }
    }
  } catch (const Json::exception& error) {
    throw ContentError(file + ": " + error.what());
  } catch (const std::logic_error&) {
    // std::stoll and std::stod throw kinds of std::logic_error when a text doesn't begin with a
    // number or the number is too large.
    throw ContentError(file + ": a rule for numbers speaks of a column that holds none");
  }
}

}  // namespace builder
