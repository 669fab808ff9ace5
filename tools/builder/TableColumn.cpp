/*
 * Resolves a dotted path against a schema in the constructor, into one branch for each member that
 * fits, with an inner TableColumn for the rest of the path. In walks these branches for a row and
 * flattens what it finds into texts. Exists must hold before IsList or CountIn is called, since
 * both use the first branch unasked.
 */
#include "tools/builder/TableColumn.h"

#include <cstring>

#include "tables/FloatTools.h"
#include "tables/Record.h"
#include "tables/Schema.h"

namespace builder {

using QuenmarkConfig::Kind;
using QuenmarkConfig::Member;

namespace {

template <class Number>
std::string NumberText(const void* value) {
  Number number;
  std::memcpy(&number, value, sizeof(number));
  return std::to_string(number);
}

std::string TextOf(const Member& member, const void* value) {
  switch (member.kind) {
    case Kind::Int32: return NumberText<int32_t>(value);
    case Kind::UInt32: return NumberText<uint32_t>(value);
    case Kind::UInt64: return NumberText<uint64_t>(value);
    case Kind::Float: return FloatTools::ToText(*static_cast<const float*>(value));
    case Kind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Enumeration:
      return QuenmarkConfig::NameOfEnumerator(member.enumerators, *static_cast<const int32_t*>(value));
    case Kind::String: return *static_cast<const std::string*>(value);
    default: return {};
  }
}

}  // namespace

TableColumn::TableColumn(const QuenmarkConfig::Schema& record, std::string_view path) {
  const std::string_view name = path.substr(0, path.find('.'));
  const std::string_view rest = name.size() < path.size() ? path.substr(name.size() + 1) : "";
  // "RewardList.ItemID" looks for "RewardList" here and leaves "ItemID" to the inner column.
  for (const Member& member : record.members) {
    if (name != "*" && name != member.name) continue;
    if (rest.empty()) {
      branches.push_back({&member, {}});
    } else if (member.record) {
      TableColumn inner(*member.record, rest);
      // A branch that leads nowhere is dropped, so "*" keeps only members whose records have the
      // rest.
      if (inner.Exists()) branches.push_back({&member, {inner}});
    }
  }
}

// True for "RewardList", but not for "RewardList.ItemID", which speaks of the values inside.
bool TableColumn::IsList() const { return branches[0].member->list && branches[0].inner.empty(); }

size_t TableColumn::CountIn(const void* row) const {
  const Member& member = *branches[0].member;
  return member.list->size(member.In(row));
}

std::vector<std::string> TableColumn::In(const void* row) const {
  std::vector<std::string> values;
  for (const Branch& branch : branches) {
    const Member& member = *branch.member;
    const void* value = member.In(row);
    // A single value counts as a list of one; an empty list adds nothing.
    const size_t count = member.list ? member.list->size(value) : 1;
    for (size_t i = 0; i < count; ++i) {
      const void* element = member.list ? member.list->at(value, i) : value;
      if (branch.inner.empty()) {
        values.push_back(TextOf(member, element));
      } else {
        for (std::string& text : branch.inner[0].In(element)) values.push_back(std::move(text));
      }
    }
  }
  return values;
}

}  // namespace builder
