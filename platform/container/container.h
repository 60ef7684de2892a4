// The service container: it makes services, one of each kind, and hands them to one another.
//
//   container.Register<IClock, SystemClock>();      // a service and what implements it
//   container.Append<IReceiver, QuestTracker>();    // one more element of an ordered collection
//   container.Get<IClock>();                        // made on first use, kept as long as the container
//
// A service says what it needs by its constructor: services by reference, a collection as `std::span<IThing* const>`.
// An implementation is one object, however many services and collections name it. A later registration replaces an
// earlier one, until the service has been used. A missing or circular need throws an Exception that names the chain.
// A container is used by one thread at a time.
#pragma once

#include <concepts>
#include <cstddef>
#include <new>
#include <span>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace platform {

class Container;

// The implementation of a service that nobody registers because it exists for every type argument:
//
//   template <class T>
//   struct DefaultImplementation<IFactory<T>> { using Type = Factory<T>; };
template <class Service>
struct DefaultImplementation {};

namespace detail {

int NextTypeNumber();

// Dense numbers make looking a service up an array read.
template <class T>
inline const int TypeNumber = NextTypeNumber();

// Stands in for any constructor parameter and becomes the service that the parameter asks for.
template <class Owner>
struct Injected {
  Container& Source;
  template <class Service>
    requires(!std::same_as<std::remove_const_t<Service>, Owner>)
  operator Service&() const;
  template <class Service>
  operator std::span<Service* const>() const;
};

template <class T, std::size_t... Index>
concept ConstructibleFromServices = requires(Container& source) { T((void(Index), Injected<T>{source})...); };

}  // namespace detail

class Container {
 public:
  Container() = default;
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;
  ~Container();

  template <class Service, std::derived_from<Service> Implementation = Service>
  void Register() {
    Bind(KeyOf<Service>(), Entry{ImplementationOf<Implementation>(), &Cast<Implementation, Service>});
  }

  // An object that the caller owns and keeps alive.
  template <class Service>
  void RegisterInstance(Service& instance) {
    Bind(KeyOf<Service>(), Entry{AddInstance(const_cast<std::remove_const_t<Service>*>(&instance), typeid(Service)),
                                 &Cast<Service, Service>});
  }

  template <class Element, std::derived_from<Element> Implementation>
  void Append() {
    AppendElement(KeyOf<Element>(), {ImplementationOf<Implementation>(), [](void* implementation, void* slot) {
                                       new (slot) Element*(static_cast<Implementation*>(implementation));
                                     }});
  }

  template <class Service>
  Service& Get() {
    using Plain = std::remove_const_t<Service>;
    const auto number = static_cast<std::size_t>(detail::TypeNumber<Plain>);
    if (number < _resolved.size() && _resolved[number]) return *static_cast<Plain*>(_resolved[number]);
    if constexpr (requires { typename DefaultImplementation<Plain>::Type; }) {
      if (!IsRegistered<Plain>()) Register<Plain, typename DefaultImplementation<Plain>::Type>();
    }
    return *static_cast<Plain*>(Resolve(KeyOf<Plain>()));
  }

  // In the order in which they were appended; empty when there are none.
  template <class Element>
  std::span<Element* const> GetAll() {
    const Key key = KeyOf<Element>();
    const bool isResolved = key.Number < _collections.size() && _collections[key.Number].IsResolved;
    const std::vector<void*>& slots = isResolved ? _collections[key.Number].Slots : ResolveAll(key);
    // Append() has put exactly an Element* into every slot.
    return {std::launder(reinterpret_cast<Element* const*>(slots.data())), slots.size()};
  }

  template <class Service>
  bool IsRegistered() const {
    const auto number = static_cast<std::size_t>(detail::TypeNumber<std::remove_const_t<Service>>);
    return number < _services.size() && _services[number].Entry.Implementation >= 0;
  }

  // Makes everything once. Throws one Exception that lists whatever could not be made.
  void Verify();

 private:
  using CastFunction = void* (*)(void*);

  struct Implementation {
    const std::type_info* Type = nullptr;
    void* (*Create)(Container&) = nullptr;
    void (*Destroy)(void*) = nullptr;  // absent for an instance that the caller owns
    void* Object = nullptr;
    bool IsBeingMade = false;
  };
  struct Entry {
    int Implementation = -1;
    CastFunction Cast = nullptr;
  };
  struct Service {
    const std::type_info* Type = nullptr;
    Container::Entry Entry;
  };
  struct Element {
    int Implementation = -1;
    void (*Place)(void* implementation, void* slot) = nullptr;
  };
  struct Collection {
    const std::type_info* Type = nullptr;
    std::vector<Container::Element> Elements;
    std::vector<void*> Slots;
    bool IsResolved = false;
  };
  struct Key {
    std::size_t Number;
    const std::type_info& Type;
  };

  template <class From, class To>
  static void* Cast(void* object) {
    return static_cast<To*>(static_cast<From*>(object));
  }

  template <class T>
  static Key KeyOf() {
    return {static_cast<std::size_t>(detail::TypeNumber<T>), typeid(T)};
  }

  template <class T>
  int ImplementationOf() {
    return AddImplementation(static_cast<std::size_t>(detail::TypeNumber<T>),
                             {.Type = &typeid(T),
                              .Create = [](Container& source) -> void* { return Construct<T>(source); },
                              .Destroy = [](void* object) { delete static_cast<T*>(object); }});
  }

  template <class T, std::size_t... Index>
  static T* Construct(Container& source, std::index_sequence<Index...> = {}) {
    if constexpr (detail::ConstructibleFromServices<T, Index...>) {
      return new T((void(Index), detail::Injected<T>{source})...);
    } else {
      static_assert(sizeof...(Index) < 16, "No constructor takes only services by reference and spans of them");
      return Construct<T>(source, std::make_index_sequence<sizeof...(Index) + 1>());
    }
  }

  int AddImplementation(std::size_t number, Implementation implementation);
  int AddInstance(void* object, const std::type_info& type);
  void Bind(Key key, Entry entry);
  void AppendElement(Key key, Element element);
  // Only the first time that a service or a collection is asked for.
  [[gnu::cold]] void* Resolve(Key key);
  [[gnu::cold]] const std::vector<void*>& ResolveAll(Key key);
  void* Make(int implementation);

  std::vector<void*> _resolved;  // by service number
  std::vector<Service> _services;
  std::vector<Collection> _collections;
  std::vector<int> _implementationOfType;
  std::vector<Implementation> _implementations;
  std::vector<int> _made;  // in the order of their making, and destroyed in reverse
};

namespace detail {

template <class Owner>
template <class Service>
  requires(!std::same_as<std::remove_const_t<Service>, Owner>)
Injected<Owner>::operator Service&() const {
  return Source.Get<Service>();
}

template <class Owner>
template <class Service>
Injected<Owner>::operator std::span<Service* const>() const {
  return Source.GetAll<Service>();
}

}  // namespace detail

}  // namespace platform
