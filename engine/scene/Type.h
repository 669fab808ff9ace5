#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/base/Asset.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

// How templates fill components. A class names its fields once, in its source file, outside of any namespace:
//
//   COMPONENT(UIMenu, UIBase, FIELD(PVEBtn), FIELD(buttons.sureBtn), OPTIONAL_FIELD(Hand))
//
// Fields of the base class are filled too. A Ref to a node or component is bound to the node that the template
// names, or else to the one below the component that has the field's own name; when there is none, or its type
// is another, that is an error, but for optional fields. Other fields keep the value that the constructor gave.
// Clones copy all of these fields. Private fields need `template <class> friend struct engine::Fields;`.
#define COMPONENT(Class, Base, ...)                                            \
  template <>                                                                  \
  struct engine::Fields<Class> {                                               \
    using Self = Class;                                                        \
    static std::vector<engine::Field> All() { return {__VA_ARGS__}; }          \
  };                                                                           \
  [[maybe_unused]] static const bool COMPONENT_JOIN(registered, __COUNTER__) = \
      engine::Register<Class, Base>(#Class, engine::Fields<Class>::All());
#define COMPONENT_JOIN(a, b) COMPONENT_JOIN_EXPANDED(a, b)
#define COMPONENT_JOIN_EXPANDED(a, b) a##b

#define FIELD(member)      \
  engine::MakeField<Self>( \
      #member, [](Self & self) -> auto& { return self.member; }, false)
#define OPTIONAL_FIELD(member) \
  engine::MakeField<Self>(     \
      #member, [](Self & self) -> auto& { return self.member; }, true)

namespace engine {

template <class>
struct Fields;

// What went wrong in a template, with its name, the node and the field.
struct TemplateError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One value of a template, on its way into a field.
class Reader {
 public:
  virtual ~Reader() = default;
  virtual void Read(bool&) = 0;
  virtual void Read(int&) = 0;
  virtual void Read(float&) = 0;
  virtual void Read(std::string&) = 0;
  virtual bool IsText() = 0;
  virtual int ElementCount() = 0;                                                 // of a list
  virtual void Element(int index, const std::function<void(Reader&)>& read) = 0;  // of a list
  // Reads a member of an object; one that is absent leaves everything as it is.
  virtual void Member(const char* name, const std::function<void(Reader&)>& read) = 0;
  virtual std::vector<std::string> MemberNames() = 0;  // of an object, in their order
  virtual Node* ReadNode() = 0;
  virtual std::shared_ptr<const Asset> ReadAsset() = 0;
  [[noreturn]] virtual void Fail(const std::string& why) = 0;
};

// Reads a data file with the same errors as a template, which begin with its name.
void ReadJson(const std::string& name, std::string_view text, const std::function<void(Reader&)>& read);

inline void Read(Reader& reader, bool& value) { reader.Read(value); }
inline void Read(Reader& reader, int& value) { reader.Read(value); }
inline void Read(Reader& reader, float& value) { reader.Read(value); }
inline void Read(Reader& reader, std::string& value) { reader.Read(value); }
void Read(Reader& reader, Vector2& value);  // [x, y]
void Read(Reader& reader, Color& value);    // "#RRGGBB" or "#RRGGBBAA"

// An enumeration is written by name where `const char* const* EnumNames(E)` gives them in order, a null at the
// end; else as a number.
template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
  EnumNames(e);
};
template <class E>
requires std::is_enum_v<E>
void Read(Reader& reader, E& value) {
  if constexpr (NamedEnum<E>) {
    std::string name;
    reader.Read(name);
    const char* const* names = EnumNames(E{});
    for (int i = 0; names[i]; ++i) {
      if (name == names[i]) {
        value = static_cast<E>(i);
        return;
      }
    }
    reader.Fail("unknown name \"" + name + "\"");
  } else {
    int number = 0;
    reader.Read(number);
    value = static_cast<E>(number);
  }
}

template <class T>
void Read(Reader& reader, Ref<T>& value) {
  Node* node = reader.ReadNode();
  if constexpr (std::is_same_v<T, Node>) {
    value = node;
  } else if (node) {
    value = node->template Get<T>();
    if (!value) reader.Fail("\"" + node->name + "\" has no component of the field's type");
  } else {
    value = nullptr;
  }
}

template <class T>
requires std::is_base_of_v<Asset, T>
void Read(Reader& reader, std::shared_ptr<const T>& value) {
  const auto asset = reader.ReadAsset();
  value = std::dynamic_pointer_cast<const T>(asset);
  if (asset && !value) reader.Fail("\"" + asset->name + "\" is no asset of the field's type");
}

template <class T>
void Read(Reader& reader, std::vector<T>& values) {
  values.resize(reader.ElementCount());
  for (size_t i = 0; i < values.size(); ++i) {
    reader.Element(static_cast<int>(i), [&](Reader& element) { Read(element, values[i]); });
  }
}

// From each object of a copied tree to its copy.
struct Copies {
  std::unordered_map<const Object*, Object*> copies;
  template <class T>
  T* Of(T* original) const {
    const auto found = copies.find(original);
    return found == copies.end() ? original : static_cast<T*>(found->second);
  }
};

template <class T>
void CopyValue(const T& from, T& to, const Copies&) {
  to = from;
}
template <class T>
void CopyValue(const Ref<T>& from, Ref<T>& to, const Copies& copies) {
  to = copies.Of(from.get());
}
template <class T>
void CopyValue(const std::vector<Ref<T>>& from, std::vector<Ref<T>>& to, const Copies& copies) {
  to.clear();
  for (const auto& ref : from) to.push_back(copies.Of(ref.get()));
}

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};

struct Field {
  std::string name;
  bool reference;  // bound by the field's own name when the template doesn't say
  bool optional;
  void (*read)(Component&, Reader&);
  void (*copy)(const Component& from, Component& to, const Copies&);
};

template <class Class, class Get>
Field MakeField(const char* name, Get, bool optional) {
  using Value = std::remove_reference_t<std::invoke_result_t<Get, Class&>>;
  return {name, IsRef<Value>::value, optional,
          [](Component& component, Reader& reader) { Read(reader, Get{}(static_cast<Class&>(component))); },
          [](const Component& from, Component& to, const Copies& copies) {
            CopyValue(Get{}(const_cast<Class&>(static_cast<const Class&>(from))), Get{}(static_cast<Class&>(to)),
                      copies);
          }};
}

// What the engine knows of a component's class.
struct Type {
  std::string name;
  const Type* base = nullptr;
  std::vector<Field> fields;  // without the base's
  std::unique_ptr<Component> (*make)() = nullptr;
};

template <class T>
Type& TypeOf() {
  static Type type = [] {
    Type made;
    made.name = typeid(T).name();
    if constexpr (std::is_default_constructible_v<T>) {
      made.make = []() -> std::unique_ptr<Component> { return MakeComponent<T>(); };
    }
    return made;
  }();
  return type;
}

bool RegisterType(Type& type, const char* name, const std::type_info& info, std::vector<Field> fields);
const Type* FindType(const std::string& name);  // null when no class has this name
const Type& TypeOf(const Component& component);

template <class Class, class Base>
bool Register(const char* name, std::vector<Field> fields) {
  static_assert(std::is_base_of_v<Base, Class>);
  if constexpr (!std::is_same_v<Base, Component>) TypeOf<Class>().base = &TypeOf<Base>();
  return RegisterType(TypeOf<Class>(), name, typeid(Class), std::move(fields));
}

}  // namespace engine
