// Describes what files can set in each kind of component. The module.cpp of a folder lists its components with
// `RegisterComponents<Lamp>()`. Each component describes the fields that files can set, and the operations that buttons
// and clips can call:
//
//   void Lamp::Describe(Description<Lamp>& type) {
//     type.Base<Furniture>().Members<&Lamp::_bulb, &Lamp::_shade>()
//         .Tagged(Optional{"_shade"}).Tagged(Operation::Of<&Lamp::Toggle>());
//   }
//
// A member of type Weak<T> is a reference. In files its value is the name of a node. The reference points to that node
// or to its component of type T. If a file doesn't set the reference, it points to the node with the same name as the
// field (`bulb`), or else to the component's own node. If neither fits, this is an error, unless the field is Optional.
// A class without fields of its own needs no description.
//
// Include this file only in .cpp files.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "platform/container/scope.h"
#include "platform/core/description.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"
#include "platform/scene/yaml_reader.h"

namespace platform {

struct Operation {
  // The function must have no parameters. It returns nothing, or a task that nothing waits for.
  template <auto Function>
  static Operation Of(std::string_view name = detail::NameOfMember<Function>()) {
    return {name, [](Component& component) { CallOn(component, Function); }};
  }

  std::string_view Name;
  void (*Call)(Component&);

 private:
  template <class Result, class Class>
  static void CallOn(Component& component, Result (Class::*function)()) {
    static_cast<void>((dynamic_cast<Class&>(component).*function)());
  }
};

struct ComponentType {
  std::string Name;  // the name of the class, unless the description sets another name
  const std::type_info* CppType;
  Ref<Component> (*Create)();
  // The description of the class, or of its nearest base that has one. Null if there is none.
  const RecordType* Record = nullptr;
  void* (*Fields)(Component&) = nullptr;
  void (*Inject)(Scope&, Object&) = nullptr;  // only if the description doesn't contain it
};

void RegisterComponentType(ComponentType type);
const ComponentType* FindComponentType(std::string_view name);
const ComponentType* FindComponentType(const Component& component);

const Operation* FindOperation(const Component& component, std::string_view name);

struct Field {
  const platform::Type& Type;
  void* Address;
};
std::optional<Field> FindField(Component& component, std::string_view name);

// Calls Inject for the component: first the functions of its described bases, then its own, and then those of the
// objects in its fields.
void InjectComponent(Scope& scope, Component& component);
// The same, but it waits until the scope has created its services.
void QueueInjection(Scope& scope, Component& component);

namespace detail {

void ReadLink(const Yaml& yaml, YamlReader& reader, const std::type_info& target, FunctionRef<bool(Node&)> set);
Ptr<Node> NodeNamedLike(std::string_view member, Node& top);
void ReadTemplate(AnyTemplate& value, const Yaml& yaml, YamlReader& reader, const std::type_info& root,
                  bool (*hasRoot)(Node&));

template <class T>
Ptr<T> PartOf(Node& node) {
  if constexpr (std::is_same_v<T, Node>) {
    return node;
  } else {
    return node.Get<T>();
  }
}

template <class T>
constexpr CodedType Unwritten{
    {TypeKind::Coded, sizeof(T)}, [](const void*, char* text) { return text; }, &LinkType::Refuse};

template <class T>
struct Table<Weak<T>> {
  static bool Set(void* link, Node& node) { return static_cast<bool>(*static_cast<Weak<T>*>(link) = PartOf<T>(node)); }

  static constexpr LinkType Value{Unwritten<Weak<T>>,
                                  [](void* link, const Yaml& yaml, YamlReader& reader) {
                                    ReadLink(yaml, reader, typeid(T), [link](Node& node) { return Set(link, node); });
                                  },
                                  [](void* link, std::string_view member, Node& node) {
                                    const Ptr<Node> named = NodeNamedLike(member, node);
                                    return (named && Set(link, *named)) ||
                                           (!std::is_same_v<T, Node> && Set(link, node));
                                  }};
};

template <class T>
struct Table<Template<T>> {
  static constexpr LinkType Value{Unwritten<Template<T>>,
                                  [](void* link, const Yaml& yaml, YamlReader& reader) {
                                    ReadTemplate(*static_cast<Template<T>*>(link), yaml, reader, typeid(T),
                                                 [](Node& root) { return static_cast<bool>(PartOf<T>(root)); });
                                  },
                                  [](void*, std::string_view, Node&) { return false; }};
};

template <class T>
T* DescribedClass(void (*)(Description<T>&));

template <class T>
ComponentType ComponentTypeOf() {
  ComponentType type{{}, &typeid(T), [] { return Ref<Component>(Make<T>()); }};
  if constexpr (requires { &T::Describe; }) {
    using Class = std::remove_pointer_t<decltype(DescribedClass(&T::Describe))>;
    type.Record = &RecordOf<Class>();
    type.Fields = [](Component& component) -> void* { return static_cast<Class*>(&static_cast<T&>(component)); };
  }
  if constexpr (!Described<T> && requires { &T::Inject; }) type.Inject = &InjectAs<InjectedClass<T>>;
  return type;
}

}  // namespace detail

template <std::derived_from<Component>... T>
void RegisterComponents() {
  (RegisterComponentType(detail::ComponentTypeOf<T>()), ...);
}

}  // namespace platform
