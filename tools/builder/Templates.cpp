/*
 * Expands templates, which may use one another as blocks, into plain node trees. For a file, the
 * defaults are filled in and Root makes its content a node; for a node, Plain checks and expands
 * what it says itself, Block expands the block it uses, and Merge lays the first over the second.
 * Parameters have to be filled in before Plain checks a node, since a "$name" in the place of
 * numbers would be refused. The work is done on copies, while a Place handed down the recursion
 * carries the node path and the chain of files.
 */
#include "tools/builder/Templates.h"

#include <algorithm>
#include <cctype>
#include <set>

namespace builder {
namespace {

// In the order in which the engine wants to read them: an anchor sets what the others may change.
const std::vector<std::pair<std::string, std::string>> geometry = {
    {"anchor", "a name or four numbers"},
    {"pivot", "two numbers"},
    {"size", "two numbers"},
    {"pos", "two numbers"},
    {"offsets", "four numbers"},
    {"scale", "a number or two numbers"},
    {"rotation", "a number"},
    {"z", "a number"},
    {"opacity", "a number"},
    {"active", "true or false"},
};

// What the value of a geometry member has to be; null for other members.
const std::string* GeometryKind(const std::string& member) {
  for (const auto& [name, kind] : geometry) {
    if (name == member) return &kind;
  }
  return nullptr;
}

// The cast is needed because std::isupper is undefined for negative char values. An empty name
// yields a null character and so is no component.
bool IsComponent(const std::string& member) { return std::isupper(static_cast<unsigned char>(member[0])); }

// Members of a node that say something about the node itself rather than fill a parameter.
bool IsPlain(const std::string& member) {
  static const std::set<std::string> others = {"name", "children", "use", "params", "path"};
  return IsComponent(member) || GeometryKind(member) || others.count(member);
}

bool IsNumbers(const Json& value, size_t count) {
  return value.is_array() && value.size() == count &&
         std::all_of(value.begin(), value.end(), [](const Json& element) { return element.is_number(); });
}

// The kind is both the key here and the wording in the error message, so a new wording in the
// table needs its own branch; one that matches none is judged like an anchor.
bool Fits(const Json& value, const std::string& kind) {
  if (kind == "a number") return value.is_number();
  if (kind == "true or false") return value.is_boolean();
  if (kind == "two numbers") return IsNumbers(value, 2);
  if (kind == "four numbers") return IsNumbers(value, 4);
  if (kind == "a number or two numbers") return value.is_number() || IsNumbers(value, 2);
  return value.is_string() || IsNumbers(value, 4);
}

std::string TextOrJson(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

// What messages call a node; also one that is written wrongly.
std::string NameOf(const Json& node) {
  if (!node.is_object()) return "?";
  if (node.contains("name")) return TextOrJson(node["name"]);
  return node.contains("use") ? TextOrJson(node["use"]) : "Node";
}

void DropNulls(Json& object) {
  for (auto member = object.begin(); member != object.end();) {
    // Erasing invalidates the iterator, so the loop goes on from the one that erase returns.
    member = member->is_null() ? object.erase(member) : std::next(member);
  }
}

// Places of the block that the using node's own make meaningless.
void DropOverridden(Json& node, const Json& user) {
  if (user.contains("offsets")) {
    node.erase("pos");
    node.erase("size");
  }
  if (user.contains("pos") || user.contains("size")) node.erase("offsets");
  if (!user.contains("anchor")) return;
  node.erase("pos");
  node.erase("offsets");
  node.erase("pivot");
  // An anchor of four numbers becomes a text that starts with "[", so it leaves the block's size
  // alone.
  const std::string anchor = TextOrJson(user["anchor"]);
  if (anchor.rfind("stretch", 0) != 0 || !node.contains("size")) return;
  // A block's size of [200, 40] becomes [0, 40] under "stretchTop", [200, 0] under "stretchLeft"
  // and [0, 0] under "stretch". A size that the user gives itself replaces this in Merge.
  if (anchor != "stretchLeft" && anchor != "stretchRight") node["size"][0] = 0;
  if (anchor != "stretchTop" && anchor != "stretchBottom") node["size"][1] = 0;
}

// Lays what a node says over the same node of a block.
void Merge(Json& node, const Json& user) {
  // This has to come before the loop: afterwards it would erase the user's own "pos" next to its
  // "anchor".
  DropOverridden(node, user);
  for (const auto& [member, value] : user.items()) {
    if (member == "children") {
      // A missing list is created as null here, which the first push_back turns into an array.
      Json& children = node["children"];
      for (const Json& child : value) {
        // Children match by name alone. Both sides went through InOrder, so each child has a name.
        const auto same = std::find_if(children.begin(), children.end(),
                                       [&](const Json& other) { return other["name"] == child["name"]; });
        if (same == children.end()) {
          children.push_back(child);
        } else {
          Merge(*same, child);
        }
      }
    } else if (IsComponent(member) && node.contains(member) && value.is_object()) {
      // Only the members given are replaced: {"a": 1, "b": 2} under {"b": 3} keeps "a". A null
      // gets in here too and takes the member out when InOrder drops it.
      node[member].update(value);
    } else {
      node[member] = value;
    }
  }
}

Json InOrder(Json node) {
  Json ordered = Json::object();
  ordered["name"] = node.value("name", "Node");
  for (const auto& [member, kind] : geometry) {
    // Copied, not moved, because the loop below goes over the same members again and would
    // overwrite them with the emptied values.
    if (node.contains(member)) ordered[member] = node[member];
  }
  for (auto& [member, value] : node.items()) {
    if (IsComponent(member)) DropNulls(value);
    ordered[member] = std::move(value);
  }
  return ordered;
}

}  // namespace

std::string TemplateFile::AssetPath() const {
  if (content.contains("path")) return content["path"].get<std::string>();
  return "Assets/GameAssets/BundleRes/Prefab/UI/" + feature + "/" + name + ".prefab";
}

// Where a node stands, and the files that led there by using one another.
struct TemplateBook::Place {
  std::string node;
  // Never empty: the first is the file being expanded, the last the one whose nodes are being
  // read, which messages name and Find prefers.
  std::vector<const TemplateFile*> files;

  [[noreturn]] void Fail(const std::string& why) const {
    throw ContentError(files.back()->file + ": node \"" + node + "\": " + why);
  }
};

TemplateBook::TemplateBook(std::vector<TemplateFile> files) : files(std::move(files)) {}

// A block by itself is expanded with its defaults.
Json TemplateBook::Expand(const TemplateFile& file) const {
  const Place place{file.name, {&file}};
  TemplateFile filled = file;
  // The defaults are read from the original, as FillIn also rewrites the "params" inside the copy.
  if (file.IsBlock()) FillIn(filled.content, file.content["params"], place);
  return Root(filled, place);
}

Json TemplateBook::Root(const TemplateFile& file, const Place& place) const {
  if (!file.content.is_object()) place.Fail("is no object");
  Json root = file.content;
  // Plain knows neither member and would refuse them on a node without "use".
  root.erase("params");
  root.erase("path");
  if (!root.contains("name")) root["name"] = file.name;
  return Expand(root, place);
}

Json TemplateBook::Expand(const Json& node, const Place& place) const {
  Json plain = Plain(node, place);
  if (node.contains("use")) {
    Json block = Block(node, place);
    // A node without a name keeps the block's, since Plain adds none.
    Merge(block, plain);
    plain = std::move(block);
  }
  return InOrder(std::move(plain));
}

// What the node says itself, with its children expanded.
Json TemplateBook::Plain(const Json& node, const Place& place) const {
  Json plain = Json::object();
  for (const auto& [member, value] : node.items()) {
    const std::string* kind = GeometryKind(member);
    // A null counts as not said, so the block's value stays.
    if (value.is_null() || member == "use") {
      continue;
    } else if (member == "children") {
      plain[member] = Children(value, place);
      continue;
    } else if (kind) {
      if (!Fits(value, *kind)) place.Fail("\"" + member + "\" has to be " + *kind);
    } else if (member == "name") {
      if (!value.is_string()) place.Fail("\"name\" has to be a text");
    } else if (IsComponent(member)) {
      if (!value.is_object()) place.Fail("the component \"" + member + "\" has to be an object");
    } else if (node.contains("use")) {
      continue;  // fills a parameter
    } else {
      place.Fail("has an unknown member \"" + member + "\"");
    }
    plain[member] = value;
  }
  return plain;
}

Json TemplateBook::Children(const Json& children, const Place& place) const {
  if (!children.is_array()) place.Fail("\"children\" has to be a list");
  Json expanded = Json::array();
  for (const Json& child : children) {
    const Place below{place.node + "/" + NameOf(child), place.files};
    if (!child.is_object()) below.Fail("is no object");
    expanded.push_back(Expand(child, below));
  }
  return expanded;
}

Json TemplateBook::Block(const Json& user, const Place& place) const {
  const TemplateFile& file = Find(TextOrJson(user["use"]), place);
  // Only the chain that led here counts, so a block may appear twice side by side. Without this
  // check, circular use would recurse forever.
  if (std::count(place.files.begin(), place.files.end(), &file)) {
    place.Fail("the block \"" + file.name + "\" uses itself");
  }
  Json params = file.content.value("params", Json::object());
  for (const auto& [member, value] : user.items()) {
    // A parameter named like a plain member, such as "size", can't be set from here: the value
    // goes to the node and the default stays.
    if (IsPlain(member)) continue;
    if (!params.contains(member)) place.Fail("the block \"" + file.name + "\" has no parameter \"" + member + "\"");
    params[member] = value;
  }
  Place inside = place;
  inside.files.push_back(&file);
  TemplateFile filled = file;
  FillIn(filled.content, params, inside);
  return Root(filled, inside);
}

// Replaces "$name" in all texts; one that is nothing else takes the parameter's value with its kind.
void TemplateBook::FillIn(Json& value, const Json& params, const Place& place) {
  if (value.is_structured()) {
    // Only values are filled in; the names of members stay as they are.
    for (Json& element : value) FillIn(element, params, place);
    return;
  }
  if (!value.is_string()) return;
  std::string text = value.get<std::string>();
  // With level 3 and max 10, "Lv $level/$max" first becomes "Lv 3/$max", and the search goes on
  // behind the 3 to give "Lv 10" only for the rest: "Lv 3/10".
  for (size_t at = text.find('$'); at != std::string::npos; at = text.find('$', at)) {
    size_t end = at + 1;
    while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) ++end;
    const std::string name = text.substr(at + 1, end - at - 1);
    const auto param = params.find(name);
    if (param == params.end()) {
      // A lone "$" or one before a digit, as in "$5", is ordinary text unless a parameter has that
      // name.
      if (!name.empty() && !std::isdigit(static_cast<unsigned char>(name[0]))) {
        place.Fail("\"$" + name + "\" is none of the block's \"params\"");
      }
      at = end;
    } else if (at == 0 && end == text.size()) {
      // The kind survives, so a "$size" given as [200, 40] still passes as two numbers.
      value = Json(*param);
      return;
    } else {
      const std::string filled = TextOrJson(*param);
      text.replace(at, end - at, filled);
      // Skips what was put in, so a "$" inside a parameter's value is not filled in again.
      at += filled.size();
    }
  }
  value = text;
}

const TemplateFile& TemplateBook::Find(const std::string& name, const Place& place) const {
  const TemplateFile* found = nullptr;
  for (const TemplateFile& file : files) {
    // A full name such as "shop/Button" picks its file whichever feature asks.
    if (file.feature + "/" + file.name == name) return file;
    if (file.name != name) continue;
    if (file.feature == place.files.back()->feature) return file;
    if (found)
      place.Fail("several features have a block \"" + name + "\": say \"" + found->feature + "/" + name + "\"");
    found = &file;
  }
  if (!found) place.Fail("there is no block \"" + name + "\"");
  return *found;
}

}  // namespace builder
