/*
 * Keeps one registry of component classes for the whole process, searchable by name and by C++
 * type, and uses their descriptions to inject services and to find operations, fields and linked
 * nodes. A class must be registered before it can be found. Lookups from a component use its
 * dynamic type, so an unregistered subclass isn't found even if its base is registered.
 * InjectComponent serves the component first and then walks through its described fields, while
 * QueueInjection postpones that.
 */
#include "platform/scene/component_type.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <typeindex>
#include <unordered_map>

#include "platform/core/type_name.h"
#include "platform/scene/registered_components.h"

namespace platform {

namespace {

// Not PerApplication, because it is filled before it is used and never changes, like the index of descriptions.
struct ComponentTypes {
  std::map<std::string, ComponentType, std::less<>> ByName;
  // The key is the pointer that type_info::name() returns, compared by address and not by text.
  // The values point into ByName, whose entries keep their address when others are added.
  std::unordered_map<const char*, const ComponentType*> ByCppType;
};

ComponentTypes& TheComponentTypes() {
  static ComponentTypes types;
  return types;
}

using InjectFunction = void (*)(Scope&, Object&);

// Each function is inserted at the front, which reverses the order of the tags. `own` comes last,
// and only if no tag has already supplied it, so it never runs twice. Without a record, only `own`
// is called.
void InjectDescribed(Scope& scope, Object& object, const RecordType* record, InjectFunction own) {
  std::vector<InjectFunction> functions;
  if (record) {
    record->ForEachTag(typeid(Injector), [&functions](const void* tag) {
      functions.insert(functions.begin(), static_cast<const Injector*>(tag)->Inject);
    });
  }
  if (own && std::ranges::count(functions, own) == 0) functions.push_back(own);
  for (const InjectFunction inject : functions) inject(scope, object);
}

// Shared assets are skipped, because they are constant and belong to no scope.
void InjectParts(Scope& scope, const Type& type, const void* value) {
  // Goes down through records, list elements, map values and references. Map keys are not visited,
  // and other kinds of values end the descent.
  if (type.Kind == TypeKind::Record) {
    for (const RecordType::Member& member : static_cast<const RecordType&>(type).Members()) {
      InjectParts(scope, member.Type(), static_cast<const std::byte*>(value) + member.Offset);
    }
  } else if (type.Kind == TypeKind::List) {
    const auto& list = static_cast<const ListType&>(type);
    list.ForEach(value, [&](const void* element) { InjectParts(scope, list.Element(), element); });
  } else if (type.Kind == TypeKind::Map) {
    const auto& map = static_cast<const MapType&>(type);
    map.ForEach(value, [&](const void*, const void* element) { InjectParts(scope, map.Value(), element); });
  } else if (type.Kind == TypeKind::Reference) {
    const auto& reference = static_cast<const ReferenceType&>(type);
    if (reference.IsShared || reference.IsAbsent(value)) return;
    const ObjectView view = reference.View(value);
    if (!view.Record) return;
    // The object itself is injected before the objects in its own fields. An object without this
    // tag is still searched for parts.
    if (const auto* const injectable = view.Record->FindTag<InjectableTag>()) {
      InjectDescribed(scope, injectable->AsObject(const_cast<void*>(view.Address)), view.Record, nullptr);
    }
    InjectParts(scope, *view.Record, view.Address);
  }
}

}  // namespace

void RegisterComponentType(ComponentType type) {
  // Record may describe a base class. Its name is used only if it describes this very class, since
  // otherwise two subclasses of one base would get the same name.
  if (type.Record && type.Record->CppType() == *type.CppType) type.Name = type.Record->Name();
  if (type.Name.empty()) type.Name = ShortTypeName(*type.CppType);
  ComponentTypes& types = TheComponentTypes();
  const ComponentType& known = types.ByName.emplace(type.Name, type).first->second;
  // Registering the same class again changes nothing, because emplace keeps the first entry. Only
  // a different class with the same name is an error.
  if (*known.CppType != *type.CppType) throw Exception("Two components are called " + type.Name);
  types.ByCppType.emplace(type.CppType->name(), &known);
}

const ComponentType* FindComponentType(std::string_view name) {
  const auto& types = TheComponentTypes().ByName;
  const auto found = types.find(name);
  return found == types.end() ? nullptr : &found->second;
}

const ComponentType* FindComponentType(const Component& component) {
  const auto& types = TheComponentTypes().ByCppType;
  const auto found = types.find(typeid(component).name());
  return found == types.end() ? nullptr : found->second;
}

std::vector<const ComponentType*> RegisteredComponents() {
  std::vector<const ComponentType*> types;
  for (const auto& [name, type] : TheComponentTypes().ByName) types.push_back(&type);
  return types;
}

const Operation* FindOperation(const Component& component, std::string_view name) {
  const ComponentType* const type = FindComponentType(component);
  if (!type || !type->Record) return nullptr;
  const Operation* found = nullptr;
  type->Record->ForEachTag(typeid(Operation), [&](const void* tag) {
    // If several operations have the same name, the first one visited counts.
    if (!found && static_cast<const Operation*>(tag)->Name == name) found = static_cast<const Operation*>(tag);
  });
  return found;
}

std::optional<Field> FindField(Component& component, std::string_view name) {
  const ComponentType* const type = FindComponentType(component);
  if (!type || !type->Record) return std::nullopt;
  for (const RecordType::Member& member : type->Record->Members()) {
    // The offset is relative to the described class, which may be a base, so it is added to the
    // address from Fields and not to that of the component.
    if (IsSameName(member.Name, name))
      return Field{member.Type(), static_cast<std::byte*>(type->Fields(component)) + member.Offset};
  }
  return std::nullopt;
}

// The try block covers the whole function, so that an error from any Inject function also names
// the component and, if known, its file and line.
void InjectComponent(Scope& scope, Component& component) try {
  const ComponentType* const type = FindComponentType(component);
  if (!type) return;
  InjectDescribed(scope, component, type->Record, type->Inject);
  if (type->Record) InjectParts(scope, *type->Record, type->Fields(component));
} catch (const Exception& error) {
  throw Exception(error.Message() + " (" + component.ToString() + ")");
}

void QueueInjection(Scope& scope, Component& component) {
  // The component may be destroyed while it waits. The weak reference then skips the injection and
  // doesn't keep the component alive.
  scope.QueueInjection([&scope, weak = Weak<Component>(component)] {
    if (weak) InjectComponent(scope, *weak);
  });
}

void detail::ReadLink(const Yaml& yaml, YamlReader& reader, const std::type_info& target,
                      FunctionRef<bool(Node&)> set) {
  // If no node is found, nothing more is reported here. The complaint below is for a node that
  // exists but lacks the wanted component.
  const Ptr<Node> node = reader.FindNode(yaml);
  if (node && !set(*node)) reader.Complain(yaml, "\"" + yaml.Text + "\" has no " + ShortTypeName(target));
}

// Removes one leading underscore and makes the first letter small, so "_bulb" and "Bulb" both look
// for "bulb". The cast to unsigned char is needed because tolower is undefined for negative
// values.
Ptr<Node> detail::NodeNamedLike(std::string_view member, Node& top) {
  std::string name(member.substr(member.starts_with('_') ? 1 : 0));
  name[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
  return top.Find(name);
}

}  // namespace platform
