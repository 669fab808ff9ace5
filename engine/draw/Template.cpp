/*
 * Builds a tree of nodes with components from the JSON text of a prefab. TemplateLoader works in
 * two passes: first it makes all nodes and bare components, then it fills the components' fields,
 * so that a field can refer to a node anywhere in the tree. Values are read through a JsonReader,
 * which checks their kind and carries a description of their place, so that a TemplateError can
 * say where the trouble is. ReadJson offers the same reader for JSON that describes no nodes.
 */
#include "engine/draw/Template.h"

#include <map>
#include <nlohmann/json.hpp>

#include "engine/base/Archive.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Type.h"

namespace engine {

using Json = nlohmann::ordered_json;

namespace {

struct NamedAnchor {
  Vector2 min;
  Vector2 max;
  Vector2 pivot;
};

const std::map<std::string, NamedAnchor>& NamedAnchors() {
  static const std::map<std::string, NamedAnchor> anchors{
      {"center", {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}}},
      {"top", {{0.5f, 1}, {0.5f, 1}, {0.5f, 1}}},
      {"bottom", {{0.5f, 0}, {0.5f, 0}, {0.5f, 0}}},
      {"left", {{0, 0.5f}, {0, 0.5f}, {0, 0.5f}}},
      {"right", {{1, 0.5f}, {1, 0.5f}, {1, 0.5f}}},
      {"topLeft", {{0, 1}, {0, 1}, {0, 1}}},
      {"topRight", {{1, 1}, {1, 1}, {1, 1}}},
      {"bottomLeft", {{0, 0}, {0, 0}, {0, 0}}},
      {"bottomRight", {{1, 0}, {1, 0}, {1, 0}}},
      {"stretch", {{0, 0}, {1, 1}, {0.5f, 0.5f}}},
      {"stretchTop", {{0, 1}, {1, 1}, {0.5f, 1}}},
      {"stretchBottom", {{0, 0}, {1, 0}, {0.5f, 0}}},
      {"stretchLeft", {{0, 0}, {0, 1}, {0, 0.5f}}},
      {"stretchRight", {{1, 0}, {1, 1}, {1, 0.5f}}},
  };
  return anchors;
}

// A value with the place where it stands, for errors.
class JsonReader : public Reader {
 public:
  // Keeps references to all but the place, so value, node and root must outlive the reader.
  JsonReader(const Json& value, const Node& node, const Node& root, std::string place)
      : value(value), node(node), root(root), place(std::move(place)) {}

  void Read(bool& to) override { Take(to, value.is_boolean(), "true or false"); }
  // 3.0 is refused here, whereas a float also takes 3.
  void Read(int& to) override { Take(to, value.is_number_integer(), "a whole number"); }
  void Read(float& to) override { Take(to, value.is_number(), "a number"); }
  void Read(std::string& to) override { Take(to, value.is_string(), "a text"); }

  bool IsText() override { return value.is_string(); }

  int ElementCount() override {
    if (!value.is_array()) Fail("a list was expected");
    return static_cast<int>(value.size());
  }
  void Element(int index, const std::function<void(Reader&)>& read) override {
    if (index >= ElementCount()) Fail("the list is too short");
    JsonReader element(value[index], node, root, place + "[" + std::to_string(index) + "]");
    read(element);
  }
  void Member(const char* name, const std::function<void(Reader&)>& read) override {
    if (!value.is_object()) Fail("an object was expected");
    const auto found = value.find(name);
    // An absent member is no error: read is not called and the target keeps its value.
    if (found == value.end()) return;
    JsonReader member(*found, node, root, place + "." + name);
    read(member);
  }
  std::vector<std::string> MemberNames() override {
    if (!value.is_object()) Fail("an object was expected");
    std::vector<std::string> names;
    for (const auto& [name, ignored] : value.items()) names.push_back(name);
    return names;
  }

  // A text with a slash is a path and is tried once, from the root if the slash leads, otherwise
  // from this node. A bare name such as Title is tried as a path from this node, then at any depth
  // below it, then in the whole tree, so the nearest surroundings win.
  Node* ReadNode() override {
    if (value.is_null()) return nullptr;
    std::string path;
    Read(path);
    if (path == ".") return const_cast<Node*>(&node);
    if (path == "/") return const_cast<Node*>(&root);
    Node* found = path.starts_with('/') ? root.Find(path.substr(1)) : node.Find(path);
    if (!found && path.find('/') == std::string::npos) found = node.FindDeep(path);
    if (!found && path.find('/') == std::string::npos) found = root.FindDeep(path);
    if (!found) Fail("there is no node \"" + path + "\"");
    return found;
  }

  // A missing asset must not keep a form from opening: it is reported, and the field stays empty.
  std::shared_ptr<const Asset> ReadAsset() override {
    if (value.is_null()) return nullptr;
    std::string path;
    Read(path);
    if (path.empty()) return nullptr;
    const size_t colon = path.rfind(':');
    // Without a colon, substr takes the whole path. With one, icons:star loads icons and then
    // looks for star in it, which works for an Atlas alone; other assets end as missing.
    std::shared_ptr<const Asset> asset = FindAsset(path.substr(0, colon));
    if (asset && colon != std::string::npos) {
      const auto* atlas = dynamic_cast<const Atlas*>(asset.get());
      asset = atlas ? atlas->Find(path.substr(colon + 1)) : nullptr;
    }
    if (!asset) LogError(place + ": there is no asset \"" + path + "\"");
    return asset;
  }

  [[noreturn]] void Fail(const std::string& why) override { throw TemplateError(place + ": " + why); }

 private:
  template <class T>
  void Take(T& to, bool fits, const char* kind) {
    // Checked before get, which would cut 2.5 down to the int 2, and on a text would throw the
    // library's own exception, without the place.
    if (!fits) Fail(std::string(kind) + " was expected");
    to = value.get<T>();
  }
  const Json& value;
  const Node& node;
  const Node& root;
  const std::string place;
};

// Turns rows.title into title; without a dot, rfind gives npos, and npos + 1 wraps to 0, so the
// whole path is returned.
std::string LastSegment(const std::string& path) { return path.substr(path.rfind('.') + 1); }

}  // namespace

void ReadJson(const std::string& name, std::string_view text, const std::function<void(Reader&)>& read) {
  // With exceptions switched off, a syntax error yields a discarded value, which is no object
  // either, so one test catches both.
  const Json json = Json::parse(text, nullptr, false);
  if (!json.is_object()) throw TemplateError(name + ": this is no JSON object");
  const Node none;
  JsonReader reader(json, none, none, name);
  read(reader);
}

class TemplateLoader {
 public:
  explicit TemplateLoader(std::string name) : name(std::move(name)) {}

  std::unique_ptr<Node> Load(const Json& json) {
    auto root = std::make_unique<Node>("Root");
    AddNode(*root, json);
    for (const auto& [component, fields] : components) FillComponent(*component, *fields, *root);
    return root;
  }

 private:
  std::string Place(const Node& node) const { return name + ", node \"" + PathWithin(node) + "\""; }

  static std::string PathWithin(const Node& node) {
    return node.Parent() ? PathWithin(*node.Parent()) + "/" + node.name : node.name;
  }

  void AddNode(Node& node, const Json& json) {
    if (!json.is_object()) throw TemplateError(Place(node) + ": an object was expected");
    // The name comes first, wherever it stands in the object, because the place used in the later
    // errors contains it.
    if (const auto own = json.find("name"); own != json.end()) {
      JsonReader(*own, node, node, Place(node) + ", \"name\"").Read(node.name);
    }
    const std::string place = Place(node);
    PlaceNode(node, json, place);
    for (const auto& [key, value] : json.items()) {
      // A capital letter marks a component class; isupper needs the unsigned cast, since a
      // negative char is undefined for it. Unknown small-letter keys have already been refused by
      // PlaceNode.
      if (std::isupper(static_cast<unsigned char>(key[0]))) {
        AddComponent(node, key, value, place);
      } else if (key == "children") {
        if (!value.is_array()) throw TemplateError(place + ", \"children\": a list was expected");
        for (const Json& child : value) {
          node.Adopt(std::make_unique<Node>());
          AddNode(*node.children.back(), child);
        }
      }
    }
  }

  void AddComponent(Node& node, const std::string& className, const Json& fields, const std::string& place) {
    const Type* type = FindType(className);
    if (!type || !type->make) throw TemplateError(place + ": there is no component class \"" + className + "\"");
    auto component = type->make();
    component->node = &node;
    // Filled later by Load. The pointer stays valid when the owner moves into the node, as the
    // component itself stays where it is.
    components.emplace_back(component.get(), &fields);
    node.components.push_back(std::move(component));
  }

  // Members take effect in the order of the text. A named anchor also sets the pivot and can clear
  // the size, so a pivot or size meant to differ must stand after it.
  void PlaceNode(Node& node, const Json& json, const std::string& place) {
    for (const auto& [key, value] : json.items()) {
      JsonReader reader(value, node, node, place + ", \"" + key + "\"");
      if (key == "anchor") {
        ReadAnchor(node, value, reader);
      } else if (key == "pivot") {
        engine::Read(reader, node.pivot);
      } else if (key == "pos") {
        engine::Read(reader, node.anchoredPosition);
      } else if (key == "size") {
        engine::Read(reader, node.sizeDelta);
      } else if (key == "scale") {
        if (value.is_number()) {
          node.scale = {value.get<float>(), value.get<float>()};
        } else {
          engine::Read(reader, node.scale);
        }
      } else if (key == "rotation") {
        reader.Read(node.rotation);
      } else if (key == "z") {
        reader.Read(node.z);
      } else if (key == "opacity") {
        reader.Read(node.opacity);
      } else if (key == "active") {
        reader.Read(node.activeSelf);
      } else if (key != "offsets" && key != "name" && key != "children" &&
                 !std::isupper(static_cast<unsigned char>(key[0]))) {
        reader.Fail("nodes have no such member");
      }
    }
    // Left until the loop is done, so that the anchors and pivot are settled wherever they stand
    // in the object.
    if (const auto offsets = json.find("offsets"); offsets != json.end()) {
      std::vector<float> edges;
      JsonReader reader(*offsets, node, node, place + ", \"offsets\"");
      engine::Read(reader, edges);
      if (edges.size() != 4) reader.Fail("[left, bottom, right, top] was expected");
      // Right and top count inwards, hence the minus: 10, 20, 30, 40 gives the corners (10, 20)
      // and (-30, -40).
      node.SetOffsets({edges[0], edges[1]}, {-edges[2], -edges[3]});
    }
  }

  static void ReadAnchor(Node& node, const Json& value, JsonReader& reader) {
    if (value.is_string()) {
      const auto found = NamedAnchors().find(value.get<std::string>());
      if (found == NamedAnchors().end()) reader.Fail("unknown anchor");
      node.anchorMin = found->second.min;
      node.anchorMax = found->second.max;
      node.pivot = found->second.pivot;
      // A stretched axis starts without extra size: stretchTop clears x and keeps y. The list form
      // below leaves pivot and size alone.
      if (node.anchorMin.x != node.anchorMax.x) node.sizeDelta.x = 0;
      if (node.anchorMin.y != node.anchorMax.y) node.sizeDelta.y = 0;
      return;
    }
    std::vector<float> corners;
    engine::Read(reader, corners);
    if (corners.size() != 4) reader.Fail("[minX, minY, maxX, maxY] was expected");
    node.anchorMin = {corners[0], corners[1]};
    node.anchorMax = {corners[2], corners[3]};
  }

  void FillComponent(Component& component, const Json& fields, const Node& root) {
    const Type& type = TypeOf(component);
    const std::string place = Place(*component.node) + ", " + type.name;
    if (!fields.is_object()) throw TemplateError(place + ": an object was expected");
    // Counts the members that were understood; comparing it with the size at the end reveals
    // unknown ones cheaply. This needs each field name to occur once in a class and its bases.
    size_t used = 0;
    for (const Type* level = &type; level; level = level->base) {
      for (const Field& field : level->fields) {
        const auto value = fields.find(field.name);
        const std::string where = place + "." + field.name;
        if (value != fields.end()) {
          JsonReader reader(*value, *component.node, root, where);
          field.read(component, reader);
          ++used;
        } else if (field.reference) {
          BindByName(component, field, root, where);
        }
      }
    }
    if (const auto enabled = fields.find("enabled"); enabled != fields.end()) {
      JsonReader(*enabled, *component.node, root, place + ".enabled").Read(component.enabled);
      ++used;
    }
    if (used != fields.size()) FailUnknown(type, fields, place);
  }

  // Fills a reference that the JSON leaves out, using the node named like the field: rows.title
  // looks for a node title.
  static void BindByName(Component& component, const Field& field, const Node& root, const std::string& where) {
    const std::string name = LastSegment(field.name);
    // ReadNode would go on to search the whole tree, so this test makes sure that such a node lies
    // below the component's own and that no namesake elsewhere is taken.
    if (!component.node->FindDeep(name)) {
      if (field.optional) return;
      throw TemplateError(where + ": there is no node of this name below");
    }
    const Json value = name;
    JsonReader reader(value, *component.node, root, where);
    try {
      field.read(component, reader);
    } catch (const TemplateError&) {
      if (!field.optional) throw;
    }
  }

  [[noreturn]] static void FailUnknown(const Type& type, const Json& fields, const std::string& place) {
    std::string unknown;
    for (const auto& [name, value] : fields.items()) {
      bool known = name == "enabled";
      for (const Type* level = &type; level; level = level->base) {
        for (const Field& field : level->fields) known = known || field.name == name;
      }
      if (!known) unknown += " \"" + name + "\"";
    }
    throw TemplateError(place + ": there is no field" + unknown);
  }

  const std::string name;
  // In the order they were met; the second pointer leads into the JSON given to Load, which must
  // live until Load returns.
  std::vector<std::pair<Component*, const Json*>> components;
};

std::shared_ptr<Template> Template::Parse(const std::string& name, std::string_view text) {
  const Json json = Json::parse(text, nullptr, false);
  if (!json.is_object()) throw TemplateError(name + ": this is no JSON object");
  auto made = std::make_shared<Template>();
  made->name = name;
  made->root = TemplateLoader(name).Load(json);
  return made;
}

// The variable is there for its initialiser alone, which runs at program start and registers Parse
// for the ending .prefab.
[[maybe_unused]] static const bool decodes =
    RegisterDecoder(".prefab", [](const std::string& name, std::string bytes) { return Template::Parse(name, bytes); });

}  // namespace engine
