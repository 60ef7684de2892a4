// Creates the type tables from C++ types. Each class describes its members once:
//
//   void Symbol::Describe(Description<Symbol>& type) {
//     type.Named("Varnhold.Core.Data.Game.Symbol", "Varnhold.Core.Data").Base<BaseEntity>()
//         .Member<&Symbol::_counter>("Counter");
//   }
//
// Include this file only in .cpp files. Headers need only described.h.
#pragma once

#include <bit>
#include <deque>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/enumeration_map.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"
#include "platform/core/type.h"
#include "platform/core/value.h"

namespace platform {

// The table of a C++ type. It is created when it is first used.
template <class T>
const Type& TypeOf();

template <class T>
concept Described = requires(Description<T>& type) { T::Describe(type); };

// A small value that is saved as text: `char* WriteTo(char*) const` and `static std::optional<T> Parse(string_view)`.
template <class T>
concept TextCoded = requires(const T& value, char* text, std::string_view source) {
  { value.WriteTo(text) } -> std::same_as<char*>;
  { T::Parse(source) } -> std::same_as<std::optional<T>>;
};

namespace detail {

template <Described T>
const RecordType& RecordOf();

// The compiler puts the template argument at the end of this function's name: "[Member = &client::Lamp::_bulb]".
template <auto Member>
consteval std::string_view NameOfMember() {
  const std::string_view spelled = __PRETTY_FUNCTION__;
  const std::size_t start = spelled.rfind(':') + 1;
  return spelled.substr(start, spelled.size() - 1 - start);
}

template <class Derived, class Parent>
__attribute__((no_sanitize("undefined"))) std::size_t OffsetOfBase() {
  // Any address works, because the distance is the same in all objects.
  Derived* const derived = reinterpret_cast<Derived*>(0x10000);
  return reinterpret_cast<std::uintptr_t>(static_cast<Parent*>(derived)) - 0x10000;
}

}  // namespace detail

template <class T>
class Description {
 public:
  explicit Description(RecordType& record) : _record(record) {
    if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>) {
      _record._create = [] { return Ref<Object>(Make<T>()); };
    }
    // A base class can add something to the description of each of its derived classes.
    if constexpr (requires { T::Introduce(*this); }) T::Introduce(*this);
  }

  // Sets the name of the type in saved text.
  Description& Named(std::string_view name, std::string_view module) {
    _record.SetName(name, module);
    return *this;
  }

  // If the base has a description, its members are included. A plain interface is only recorded.
  template <class Parent>
  Description& Base() {
    static_assert(std::is_base_of_v<Parent, T>);
    if constexpr (Described<Parent>) {
      _record.AddBase(detail::RecordOf<Parent>(), detail::OffsetOfBase<T, Parent>());
    } else {
      _record._bases.push_back({&typeid(Parent), nullptr});
    }
    return *this;
  }

  // Uses the members' names in the class. Use it only for members that assets name, because a check finds the assets if
  // such a name changes. Members that are saved or sent need explicit names, so that those stay the same when the code
  // changes.
  template <auto... Fields>
  Description& Members() {
    (Add<Fields>(detail::NameOfMember<Fields>(), true, false), ...);
    return *this;
  }

  template <auto Field>
  Description& Member(std::string_view name) {
    return Add<Field>(name, true, false);
  }

  // When a list or a map is read, the values from the constructor are removed first, instead of being kept.
  template <auto Field>
  Description& ReplacedMember(std::string_view name) {
    return Add<Field>(name, true, true);
  }

  // The member is copied, but not saved.
  template <auto Field>
  Description& UnsavedMember(std::string_view name) {
    return Add<Field>(name, false, false);
  }

  // Calls a member function after the members have been read or copied.
  template <auto Step>
  Description& CompletedBy() {
    _record._completion.push_back({0, [](void* record) { (static_cast<T*>(record)->*Step)(); }});
    return *this;
  }

  template <class Tag>
  Description& Tagged(Tag tag) {
    _record._tags.push_back({&typeid(Tag), std::make_shared<const Tag>(std::move(tag))});
    return *this;
  }

 private:
  template <auto Field>
  Description& Add(std::string_view name, bool isSaved, bool replacesDefault) {
    using MemberType = std::remove_cvref_t<decltype(std::declval<T&>().*Field)>;
    MemberType T::* const field = Field;
    // On all platforms that we support, a pointer to a data member is the member's offset.
    static_assert(sizeof(field) == sizeof(std::ptrdiff_t));
    const auto offset = static_cast<std::uint32_t>(std::bit_cast<std::ptrdiff_t>(field));
    _record._members.push_back({name, &TypeOf<MemberType>, offset, isSaved, replacesDefault});
    return *this;
  }

  RecordType& _record;
};

template <class... T>
void RegisterTypes() {
  (RegisterType(detail::RecordOf<T>()), ...);
}

namespace detail {

template <Described T>
const RecordType& RecordOf() {
  static const RecordType record = [] {
    RecordType made(typeid(T), sizeof(T));
    Description<T> description(made);
    T::Describe(description);
    return made;
  }();
  return record;
}

template <class T>
struct Table;  // specialised for each kind of value

template <>
struct Table<bool> {
  static constexpr Type Value{TypeKind::Boolean, sizeof(bool)};
};

template <std::integral T>
struct Table<T> {
  static constexpr IntegerType Value{{TypeKind::Integer, sizeof(T)}, std::is_signed_v<T>};
};

template <std::floating_point T>
struct Table<T> {
  static constexpr Type Value{TypeKind::Real, sizeof(T)};
};

template <>
struct Table<std::string> {
  static constexpr Type Value{TypeKind::Text, sizeof(std::string)};
};

template <>
struct Table<platform::Value> {
  static constexpr Type Value{TypeKind::Any, sizeof(platform::Value)};
};

template <NamedEnumeration T>
struct Table<T> {
  static_assert(sizeof(T) == sizeof(std::int32_t), "Saved enumerations have 32 bits");
  static constexpr auto Names = [] {
    std::array<EnumerationType::Value, NamedValues<T>().size()> names{};
    std::transform(NamedValues<T>().begin(), NamedValues<T>().end(), names.begin(), [](const NamedValue<T>& named) {
      return EnumerationType::Value{static_cast<std::int32_t>(named.Value), named.Name};
    });
    return names;
  }();
  static constexpr EnumerationType Value{{TypeKind::Enumeration, sizeof(T)}, Names};
};

template <TextCoded T>
struct Table<T> {
  static constexpr CodedType Value{
      {TypeKind::Coded, sizeof(T)},
      [](const void* value, char* text) { return static_cast<const T*>(value)->WriteTo(text); },
      [](std::string_view text, void* value) {
        const std::optional<T> parsed = T::Parse(text);
        if (parsed) *static_cast<T*>(value) = *parsed;
        return parsed.has_value();
      }};
};

template <class T>
struct Table<std::optional<T>> {
  static constexpr OptionalType Value{{TypeKind::Optional, sizeof(std::optional<T>)},
                                      &TypeOf<T>,
                                      [](const void* optional) -> const void* {
                                        const auto& value = *static_cast<const std::optional<T>*>(optional);
                                        return value ? &*value : nullptr;
                                      },
                                      [](void* optional, Fill fill) {
                                        T value{};
                                        if (fill(&value)) *static_cast<std::optional<T>*>(optional) = std::move(value);
                                      },
                                      [](void* optional) { static_cast<std::optional<T>*>(optional)->reset(); }};
};

template <class T>
struct Table<Ref<T>> {
  using Class = std::remove_const_t<T>;
  static constexpr ReferenceType Value{
      {TypeKind::Reference, sizeof(Ref<T>)},
      []() -> const RecordType* {
        if constexpr (Described<Class>) {
          return &RecordOf<Class>();
        } else {
          return nullptr;
        }
      },
      std::is_const_v<T>,
      [](const void* from, void* to) { *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from); },
      [](const void* reference) { return !*static_cast<const Ref<T>*>(reference); },
      [](const void* reference) -> ObjectView {
        const T& object = **static_cast<const Ref<T>*>(reference);
        if constexpr (Described<Class>) {
          if (typeid(object) == typeid(Class)) return {&object, &RecordOf<Class>(), &typeid(Class)};
        }
        return {dynamic_cast<const void*>(&object), FindType(typeid(object)), &typeid(object)};
      },
      [](void* reference, const Ref<Object>& object) {
        Ref<Class> converted;
        if constexpr (std::is_base_of_v<Object, Class>) {
          const Object* const found = object.Get();
          if (found && typeid(*found) == typeid(Class)) converted = Ref<Class>(static_cast<Class*>(object.Get()));
        }
        if (!converted) converted = object.As<Class>();
        if (object && !converted) return false;
        *static_cast<Ref<T>*>(reference) = std::move(converted);
        return true;
      }};
};

template <class List>
struct GrowingListTable {
  using T = typename List::value_type;
  static constexpr ListType Value{{TypeKind::List, sizeof(List)},
                                  &TypeOf<T>,
                                  [](const void* list) { return static_cast<const List*>(list)->size(); },
                                  [](const void* list, FunctionRef<void(const void*)> visit) {
                                    for (const T& element : *static_cast<const List*>(list)) visit(&element);
                                  },
                                  [](void* list, Fill fill) {
                                    List& elements = *static_cast<List*>(list);
                                    elements.emplace_back();
                                    if (!fill(&elements.back())) elements.pop_back();
                                  },
                                  [](void* list) { static_cast<List*>(list)->clear(); }};
};

template <class T, class Allocator>
struct Table<std::vector<T, Allocator>> : GrowingListTable<std::vector<T, Allocator>> {};

template <class T>
struct Table<std::deque<T>> : GrowingListTable<std::deque<T>> {};

template <class T>
struct Table<OrderedSet<T>> {
  using Set = OrderedSet<T>;
  static constexpr ListType Value{{TypeKind::List, sizeof(Set)},
                                  &TypeOf<T>,
                                  [](const void* set) { return std::size_t{static_cast<const Set*>(set)->Count()}; },
                                  [](const void* set, FunctionRef<void(const void*)> visit) {
                                    for (const T& element : *static_cast<const Set*>(set)) visit(&element);
                                  },
                                  [](void* set, Fill fill) {
                                    T element{};
                                    if (fill(&element)) static_cast<Set*>(set)->Add(std::move(element));
                                  },
                                  [](void* set) { static_cast<Set*>(set)->Clear(); }};
};

template <class K, class V>
struct Table<OrderedMap<K, V>> {
  using Map = OrderedMap<K, V>;
  static constexpr MapType Value{{TypeKind::Map, sizeof(Map)},
                                 &TypeOf<K>,
                                 &TypeOf<V>,
                                 [](const void* map) { return std::size_t{static_cast<const Map*>(map)->Count()}; },
                                 [](const void* map, FunctionRef<void(const void*, const void*)> visit) {
                                   for (const auto& [key, value] : *static_cast<const Map*>(map)) visit(&key, &value);
                                 },
                                 [](void* map, FunctionRef<bool(void*, void*)> fill) {
                                   K key{};
                                   V value{};
                                   if (fill(&key, &value)) {
                                     static_cast<Map*>(map)->Set(std::move(key), std::move(value));
                                   }
                                 },
                                 [](void* map) { static_cast<Map*>(map)->Clear(); }};
};

template <class K, class V>
struct Table<EnumerationMap<K, V>> {
  using Map = EnumerationMap<K, V>;
  static constexpr MapType Value{{TypeKind::Map, sizeof(Map)},
                                 &TypeOf<K>,
                                 &TypeOf<V>,
                                 [](const void*) { return Map::Count(); },
                                 [](const void* map, FunctionRef<void(const void*, const void*)> visit) {
                                   for (const auto& [key, value] : *static_cast<const Map*>(map)) visit(&key, &value);
                                 },
                                 [](void* map, FunctionRef<bool(void*, void*)> fill) {
                                   K key{};
                                   V value{};
                                   if (fill(&key, &value)) (*static_cast<Map*>(map))[key] = std::move(value);
                                 },
                                 [](void*) {}};  // does nothing, because no key can be removed
};

}  // namespace detail

template <class T>
const Type& TypeOf() {
  if constexpr (Described<T>) {
    return detail::RecordOf<T>();
  } else {
    return detail::Table<T>::Value;
  }
}

}  // namespace platform
