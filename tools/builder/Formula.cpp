/*
 * Calculates the formulas that stand in curly brackets in the texts of a JSON description, and
 * expands "each" into sets of variables. FillIn walks through the description, FillText cuts out
 * the formulas, and Formula parses and calculates each in a single pass, without building a tree.
 * Values stay JSON throughout, so a variable may also be a text or a list as long as nobody
 * calculates with it. Rounds fills in its lists first and then makes one set of variables for each
 * repetition.
 */
#include "tools/builder/Formula.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace builder {
namespace {

// Each level calls the one that binds tighter: Comparison, Sum, Product, Single. Text and
// variables are only referred to and must outlive the object, and the position is never reset, so
// an object serves for one Value.
class Formula {
 public:
  Formula(const std::string& text, const Json& variables) : text(text), variables(variables) {}

  Json Value() {
    Json value = Comparison();
    // Whatever is left over is an error, as in "2 3".
    if (Next()) Fail("more than one value");
    return value;
  }

 private:
  // Takes one comparison at most, so "1 < 2 < 3" fails in Value. Without an operator the value
  // passes unchecked and may be of any type.
  Json Comparison() {
    Json left = Sum();
    if (Take('>')) return Number(left) > Number(Sum()) ? 1 : 0;
    if (Take('<')) return Number(left) < Number(Sum()) ? 1 : 0;
    return left;
  }

  Json Sum() {
    Json left = Product();
    // The loop groups from the left: 10 - 4 - 3 is 3.
    for (;;) {
      if (Take('+')) {
        left = Number(left) + Number(Product());
      } else if (Take('-')) {
        left = Number(left) - Number(Product());
      } else {
        return left;
      }
    }
  }

  Json Product() {
    Json left = Single();
    for (;;) {
      if (Take('*')) {
        left = Number(left) * Number(Single());
      } else if (Take('/')) {
        left = Number(left) / Number(Single());
      } else if (Take('%')) {
        // The sign follows the left side: -1 % 3 is -1.
        left = std::fmod(Number(left), Number(Single()));
      } else {
        return left;
      }
    }
  }

  Json Single() {
    if (Take('-')) return -Number(Single());
    if (Take('(')) {
      Json value = Comparison();
      Expect(')');
      return value;
    }
    const char next = Next();
    if (std::isdigit(static_cast<unsigned char>(next)) || next == '.') {
      size_t length = 0;
      // The number ends where stod stops reading, so "1e3" is accepted as well.
      const double value = std::stod(text.substr(at), &length);
      at += length;
      return value;
    }
    const std::string name = Name();
    if (Take('(')) return Call(name);
    const auto found = variables.find(name);
    if (found == variables.end()) Fail("nothing is called \"" + name + "\"");
    if (!Take('[')) return *found;
    // Fractions are rounded down, so 1.5 means entry 1; counting starts at 0.
    const double index = std::floor(Number(Comparison()));
    Expect(']');
    if (!found->is_array() || index < 0 || index >= found->size()) Fail("\"" + name + "\" has no such entry");
    return (*found)[static_cast<size_t>(index)];
  }

  Json Call(const std::string& name) {
    // The arguments are read before the name is checked, because only min and max take a second
    // one.
    const double value = Number(Comparison());
    double second = 0;
    if (name == "min" || name == "max") {
      Expect(',');
      second = Number(Comparison());
    }
    Expect(')');
    // Angles are in degrees: sin(30) is 0.5.
    if (name == "sin") return std::sin(value * std::numbers::pi / 180);
    if (name == "cos") return std::cos(value * std::numbers::pi / 180);
    if (name == "floor") return std::floor(value);
    if (name == "min") return std::min(value, second);
    if (name == "max") return std::max(value, second);
    Fail("no function is called \"" + name + "\"");
  }

  std::string Name() {
    const size_t start = at;
    while (at < text.size() && (std::isalnum(static_cast<unsigned char>(text[at])) || text[at] == '_')) ++at;
    // An operand that is missing shows up here, as in "3 +".
    if (at == start) Fail("a value is missing");
    return text.substr(start, at - start);
  }

  double Number(const Json& value) {
    if (!value.is_number()) Fail(value.dump() + " is no number");
    return value.get<double>();
  }

  // Skips blanks but leaves the character in place. At the end it returns a zero character, which
  // matches no operator.
  char Next() {
    while (at < text.size() && text[at] == ' ') ++at;
    return at < text.size() ? text[at] : '\0';
  }

  bool Take(char wanted) {
    if (Next() != wanted) return false;
    ++at;
    return true;
  }

  void Expect(char wanted) {
    if (!Take(wanted)) Fail(std::string("\"") + wanted + "\" is missing");
  }

  [[noreturn]] void Fail(const std::string& why) const { throw std::runtime_error("{" + text + "}: " + why); }

  const std::string& text;
  const Json& variables;
  size_t at = 0;
};

std::string AsText(const Json& value) {
  if (value.is_string()) return value.get<std::string>();
  // Division yields a floating-point number even if it is whole, so 6 / 2 is written as "3" and
  // not as "3.0".
  if (value.is_number() && value.get<double>() == std::floor(value.get<double>())) {
    return std::to_string(static_cast<long long>(value.get<double>()));
  }
  return value.dump();
}

Json FillText(const std::string& text, const Json& variables) {
  std::string filled;
  size_t at = 0;
  for (;;) {
    const size_t open = text.find('{', at);
    if (open == std::string::npos) return filled + text.substr(at);
    const size_t close = text.find('}', open);
    if (close == std::string::npos) throw std::runtime_error("\"" + text + "\" lacks a closing bracket");
    const std::string inner = text.substr(open + 1, close - open - 1);
    const Json value = Formula(inner, variables).Value();
    // A text that is nothing but one formula keeps the type of its value: "{n}" stays a number,
    // while "a{n}" becomes text. Values that are put in aren't searched for formulas again.
    if (open == 0 && close + 1 == text.size()) return value;
    filled += text.substr(at, open - at) + AsText(value);
    at = close + 1;
  }
}

// "1..7" becomes the list of these numbers; a list stays.
Json Values(const Json& values) {
  if (values.is_array()) return values;
  const std::string text = values.is_string() ? values.get<std::string>() : "";
  const size_t dots = text.find("..");
  if (dots == std::string::npos)
    throw std::runtime_error("\"each\" wants a list or \"from..to\", not " + values.dump());
  Json list = Json::array();
  const int last = std::stoi(text.substr(dots + 2));
  // Both ends are included, and "5..4" gives an empty list.
  for (int n = std::stoi(text.substr(0, dots)); n <= last; ++n) list.push_back(n);
  return list;
}

}  // namespace

Json FillIn(const Json& description, const Json& variables) {
  if (description.is_string()) return FillText(description.get<std::string>(), variables);
  if (!description.is_structured()) return description;
  // Only values are filled in; the names in objects stay as they are.
  Json filled = description;
  for (Json& value : filled) value = FillIn(value, variables);
  return filled;
}

std::string FillInName(const std::string& name, const Json& variables) { return AsText(FillText(name, variables)); }

std::vector<Json> Rounds(const Json& each, const Json& variables) {
  std::vector<Json> rounds;
  // Filled in before the ranges are read, so "1..{n}" works. The lists can't refer to each other's
  // names, only to the variables from outside.
  const Json filled = FillIn(each, variables);
  if (filled.is_array()) {
    rounds.assign(filled.begin(), filled.end());
  } else {
    // The lists advance together instead of being combined: x from "1..3" and y from [5, 6, 7]
    // make three rounds, the first with x = 1 and y = 5.
    for (const auto& [name, written] : filled.items()) {
      const Json values = Values(written);
      if (rounds.empty()) rounds.resize(values.size(), Json::object());
      if (values.size() != rounds.size()) throw std::runtime_error("\"each\" has lists of different lengths");
      for (size_t i = 0; i < values.size(); ++i) rounds[i][name] = values[i];
    }
  }
  for (size_t i = 0; i < rounds.size(); ++i) {
    // Later steps win: a round's values replace outer variables of the same name, and i, counted
    // from 0, replaces both.
    Json all = variables;
    all.update(rounds[i]);
    all["i"] = i;
    rounds[i] = std::move(all);
  }
  return rounds;
}

}  // namespace builder
