/*
 * Keeps the registry of component classes in two maps: by name, for templates, and by C++ class,
 * for live objects. COMPONENT lines fill both through RegisterType during static initialisation,
 * so each map is created on first use, whatever order the source files are initialised in. Vectors
 * and colours are read from templates here too.
 */
#include "engine/scene/Type.h"

#include <cxxabi.h>

#include <map>
#include <typeindex>

namespace engine {

namespace {

std::map<std::string, const Type*>& TypesByName() {
  static auto& types = *new std::map<std::string, const Type*>;
  return types;
}

std::map<std::type_index, const Type*>& TypesByClass() {
  static auto& types = *new std::map<std::type_index, const Type*>;
  return types;
}

// Classes that no template names are known by their own name alone, and clones leave them out.
const Type& Unregistered(const std::type_info& info) {
  int status = 0;
  char* text = abi::__cxa_demangle(info.name(), nullptr, nullptr, &status);
  Type* type = new Type;
  type->name = text ? text : info.name();
  // The demangled text was allocated with malloc; when demangling failed it is null, which free
  // accepts.
  std::free(text);
  // Kept by class only: the next TypeOf finds it, FindType doesn't.
  return *(TypesByClass()[info] = type);
}

}  // namespace

void Read(Reader& reader, Vector2& value) {
  reader.Element(0, [&](Reader& part) { part.Read(value.x); });
  reader.Element(1, [&](Reader& part) { part.Read(value.y); });
}

void Read(Reader& reader, Color& value) {
  std::string text;
  reader.Read(text);
  if (!ParseColor(text, value)) reader.Fail("\"" + text + "\" is no colour");
}

bool RegisterType(Type& type, const char* name, const std::type_info& info, std::vector<Field> fields) {
  type.name = name;
  // "engine::Button" becomes "Button"; the prefix has 8 characters.
  if (type.name.starts_with("engine::")) type.name.erase(0, 8);
  type.fields = std::move(fields);
  if (!TypesByName().emplace(type.name, &type).second) {
    throw std::logic_error("two component classes are called \"" + type.name + "\"");
  }
  TypesByClass()[info] = &type;
  return true;
}

const Type* FindType(const std::string& name) {
  const auto found = TypesByName().find(name);
  return found == TypesByName().end() ? nullptr : found->second;
}

const Type& TypeOf(const Component& component) {
  // typeid looks through the reference to the object's actual class.
  const auto found = TypesByClass().find(typeid(component));
  return found == TypesByClass().end() ? Unregistered(typeid(component)) : *found->second;
}

}  // namespace engine
