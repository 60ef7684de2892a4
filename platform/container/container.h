// The service container. It creates services, one object for each, and passes them to each other.
//
//   container.Register<IClock, SystemClock>();      // a service and its implementation
//   container.Append<IReceiver, QuestTracker>();    // another element of an ordered collection
//   container.Get<IClock>();                        // created when first used, kept as long as the container
//
// A class names what it gets in a public `struct Needs`, which the container fills and passes to the constructor:
//
//   struct Needs {
//     const IClock& Clock;
//     Ptr<IShop> Shop;                         // may be missing
//     WithId<IClock, "server"> ServerClock;    // bound with an id
//     std::span<IListener* const> Listeners;   // a collection
//   };
//   explicit Quests(const Needs& needs) : _needs(needs) {}
//
// A constructor cannot take services that need the class themselves. Such a class has a `Late<Needs> _needs` and a
// public `void Inject(const Needs& needs) { _needs = needs; }`, which is called when all services have been created.
// Both functions may also take services directly.
//
// There is only one object of each implementation, even if several services and collections use it. A later
// registration replaces an earlier one, unless the service has already been used. If a service is missing or needs
// itself, an Exception names the chain. Only one thread may use a container at a time.
#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <functional>
#include <new>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/core/ref.h"

namespace platform {

class Container;
class Scoped;

// A Scope calls these for all objects that it creates or receives. A plain container doesn't.
class IInitializable {
 public:
  virtual void Initialize() = 0;

 protected:
  virtual ~IInitializable() = default;
};
class IDisposable {
 public:
  virtual void Dispose() = 0;

 protected:
  virtual ~IDisposable() = default;
};

// Limits a binding to requests with an id, or to one class that receives the service.
struct Only {
  static Only WithId(std::string id) { return {std::move(id), nullptr}; }
  template <class T>
  static Only Into() {
    return {{}, &typeid(T)};
  }

  std::string Id;
  const std::type_info* Consumer = nullptr;
};

template <std::size_t Length>
struct ServiceId {
  constexpr ServiceId(const char (&text)[Length]) { std::copy_n(text, Length, Text); }
  char Text[Length];
};

template <class Service, ServiceId Id>
struct WithId {
  Service& operator*() const { return *Found; }
  Service* operator->() const { return Found; }
  Service* Found;
};

// The implementation of a service that exists for every type argument, and so needs no registration:
//
//   template <class T>
//   struct DefaultImplementation<IFactory<T>> { using Type = Factory<T>; };
template <class Service>
struct DefaultImplementation {};

namespace detail {

int NextTypeNumber();

// Consecutive numbers, so that a lookup of a service only reads an array.
template <class T>
inline const int TypeNumber = NextTypeNumber();

template <class T>
inline constexpr bool IsSpecialNeed = std::is_pointer_v<T> || std::is_null_pointer_v<T>;
template <class T>
inline constexpr bool IsSpecialNeed<Ptr<T>> = true;
template <class T, ServiceId Id>
inline constexpr bool IsSpecialNeed<WithId<T, Id>> = true;

// The class that receives the service: the one that declares the parameter, and the actual class of the object.
struct Consumer {
  const std::type_info* Declared = nullptr;
  const std::type_info* Actual = nullptr;
};

// The `Needs` of a class. If they derive from the `Needs` of its base class, those count, too.
template <class T, class Owner>
concept NeedsOf = std::derived_from<typename Owner::Needs, std::remove_const_t<T>>;

// Can be passed for any constructor parameter, and converts to the service that the parameter needs. `Made` is what the
// constructor makes: the owner or its `Needs`.
template <class Owner, class Made = Owner>
struct Injected {
  Container& Source;
  const std::type_info& Actual = typeid(Owner);
  template <class Service>
    requires(!std::same_as<std::remove_const_t<Service>, Made> && !NeedsOf<Service, Owner> &&
             !IsSpecialNeed<std::remove_const_t<Service>>)
  operator Service&() const;
  template <NeedsOf<Owner> Needs>
    requires(!std::same_as<Needs, Made>)
  operator Needs() const;
  template <class Service>
  operator Ptr<Service>() const;
  template <class Service, ServiceId Id>
  operator WithId<Service, Id>() const;
  template <class Service>
  operator std::span<Service* const>() const;
};

// Converts to the same types as Injected, but is ambiguous for parameters that are plain values. So it shows which
// parameters take a service.
template <class Owner, class Made>
struct Fillable : Injected<Owner, Made> {
  template <class Value>
    requires(!std::same_as<Value, Made> && !NeedsOf<Value, Owner> && !IsSpecialNeed<Value>)
  operator Value() const;
};
struct Anything {
  template <class Value>
  operator Value() const;
};

}  // namespace detail

class Container {
 public:
  Container() = default;
  // Services that it lacks are taken from the parent, which must outlive it.
  explicit Container(Container* parent) : _parent(parent) {}
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;
  virtual ~Container();

  template <class Service, std::derived_from<Service> Implementation = Service>
  void Register(Only only = {}) {
    Bind(KeyOf<Service>(), Entry{ImplementationOf<Implementation>(), &Cast<Implementation, Service>}, std::move(only));
  }

  // Registers the implementation under its own type and as each of the services.
  template <class Implementation, class... Services>
  void RegisterAs() {
    Register<Implementation>();
    (Register<Services, Implementation>(), ...);
  }

  // Registers an existing object. The caller must keep it alive, unless it is counted.
  template <class Service>
  void RegisterInstance(Service& instance, Only only = {}) {
    Bind(KeyOf<Service>(), Entry{AddInstance(Describe(instance)), &Cast<Service, Service>}, std::move(only));
  }

  template <class Service>
  void RegisterValue(Service value, Only only = {}) {
    RegisterInstance(Keep(new Service(std::move(value))), std::move(only));
  }

  template <class Element, std::derived_from<Element> Implementation>
  void Append() {
    AppendElement(KeyOf<Element>(), {ImplementationOf<Implementation>(), &Place<Implementation, Element>});
  }

  template <class Element>
  void AppendInstance(Element& instance) {
    AppendElement(KeyOf<Element>(), {AddInstance(Describe(instance)), &Place<Element, Element>});
  }

  // Allows a new binding for a service that has already been used. Objects that have received the old one keep it.
  template <class Service>
  void Unbind() {
    Unbind(KeyOf<Service>());
  }

  // Creates and keeps an object that is not registered as a service. Its constructor gets the arguments first, and then
  // services.
  template <class T, class... Arguments>
  T& Own(Arguments&&... arguments) {
    return Keep(
        new T(Construct<T>(Services<T>{*this}, std::index_sequence<>(), std::forward<Arguments>(arguments)...)));
  }

  // For an object that is not a service, but that a scope must initialise and dispose.
  template <class T>
  void Manage(T& instance) {
    AddInstance(Describe(instance));
  }

  template <class T>
  void Inject(T& object) {
    FillInject(object, &T::Inject);
  }
  // Runs the function when all current objects have been created, or at once if there are none.
  void QueueInjection(std::function<void()> inject);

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

  template <class Service>
  Service& Get(std::string_view id) {
    const Key key = KeyOf<std::remove_const_t<Service>>();
    return *static_cast<Service*>(Require(key, id, Find(key, id, {})));
  }

  template <class Service>
  Ptr<Service> TryGet(std::string_view id = {}) {
    return static_cast<Service*>(Find(KeyOf<std::remove_const_t<Service>>(), id, {}));
  }

  // The elements in the order in which they were appended, followed by those of the parent. Empty if there are none.
  template <class Element>
  std::span<Element* const> GetAll() {
    const Key key = KeyOf<Element>();
    const bool isResolved = key.Number < _collections.size() && _collections[key.Number].IsResolved;
    const std::vector<void*>& slots = isResolved ? _collections[key.Number].Slots : ResolveAll(key);
    // Safe, because Append() stores exactly an Element* in every slot.
    return {std::launder(reinterpret_cast<Element* const*>(slots.data())), slots.size()};
  }

  // Checks only this container and not its parents.
  template <class Service>
  bool IsRegistered() const {
    const auto number = static_cast<std::size_t>(detail::TypeNumber<std::remove_const_t<Service>>);
    return number < _services.size() && _services[number].Entry.Implementation >= 0;
  }

  // Creates all services. Throws one Exception that lists everything that could not be created.
  void Verify();

 protected:
  // An object that the container has created or received.
  struct Adopted {
    void* Address = nullptr;
    const std::type_info* Type = nullptr;
    std::size_t Size = 0;  // only if the container owns the object
    const Object* Counted = nullptr;
    Scoped* AsScoped = nullptr;
    IInitializable* Initializable = nullptr;
    IDisposable* Disposable = nullptr;
    void (*Destroy)(void*) = nullptr;
    void (*Inject)(Container&, void*) = nullptr;
    int BindingOrder = 0;
  };

  virtual void OnAdopted(const Adopted&) {}
  // Called when no object is being created and no injection is waiting.
  virtual void OnSettled() {}
  void HoldInjections() { ++_holds; }
  void ReleaseInjections();
  void DestroyServices();

  template <class T>
  using Services = detail::Injected<T>;

  // Passes exactly as many services as T needs. The number must be checked, because a plain struct can also be created
  // with fewer values than it has fields.
  template <class T, class Owner, std::size_t... Index, class... Arguments>
  static T Construct(const detail::Injected<Owner, T>& service, std::index_sequence<Index...>,
                     Arguments&&... arguments) {
    constexpr bool isEnough = requires { T(std::forward<Arguments>(arguments)..., (void(Index), service)...); };
    constexpr bool takesMore = requires(detail::Fillable<Owner, T> next) {
      T(std::forward<Arguments>(arguments)..., (void(Index), service)..., next);
    };
    if constexpr (isEnough && !takesMore) {
      static_assert(
          !std::is_aggregate_v<T> || sizeof...(Index) == 0 || !requires(detail::Anything next) {
            T(std::forward<Arguments>(arguments)..., (void(Index), service)..., next);
          }, "A plain struct that takes services has a field that is none; give it a constructor");
      return T(std::forward<Arguments>(arguments)..., (void(Index), service)...);
    } else {
      static_assert(sizeof...(Index) < 32, "No constructor takes only services by reference and spans of them");
      return Construct<T>(service, std::make_index_sequence<sizeof...(Index) + 1>(),
                          std::forward<Arguments>(arguments)...);
    }
  }

 private:
  template <class Owner, class Made>
  friend struct detail::Injected;

  using CastFunction = void* (*)(void*);

  struct Implementation {
    const std::type_info* Type = nullptr;
    Adopted (*Create)(Container&) = nullptr;
    void* Object = nullptr;
    void (*Destroy)(void*) = nullptr;       // absent if the object is counted or belongs to the caller
    Ref<const platform::Object> Kept = {};  // only if the object is counted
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
  struct NarrowBinding {
    std::size_t Number;
    platform::Only Only;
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

  template <class From, class To>
  static void Place(void* object, void* slot) {
    new (slot) To*(static_cast<From*>(object));
  }

  template <class To, class From>
  static To* CrossCast(From* object) {
    if constexpr (std::is_convertible_v<From*, To*>) {
      return object;
    } else if constexpr (std::is_polymorphic_v<From>) {
      return dynamic_cast<To*>(object);
    } else {
      return nullptr;
    }
  }

  template <class T>
  static Adopted Describe(T& instance) {
    auto* const object = const_cast<std::remove_const_t<T>*>(&instance);
    return {.Address = object,
            .Type = &typeid(T),
            .Counted = CrossCast<const Object>(object),
            .Initializable = CrossCast<IInitializable>(object),
            .Disposable = CrossCast<IDisposable>(object)};
  }

  template <class T>
  static Adopted DescribeOwned(T* object) {
    Adopted adopted = Describe(*object);
    adopted.Size = sizeof(T);
    adopted.Destroy = [](void* made) { delete static_cast<T*>(made); };
    if constexpr (std::is_convertible_v<T*, Scoped*>) adopted.AsScoped = object;
    if constexpr (requires { &T::Inject; }) {
      adopted.Inject = [](Container& source, void* made) { source.Inject(*static_cast<T*>(made)); };
    }
    return adopted;
  }

  template <class T>
  T& Keep(T* object) {
    AddInstance(DescribeOwned(object));
    return *object;
  }

  template <class T, class Class, class... Parameters>
  void FillInject(T& object, void (Class::*inject)(Parameters...)) {
    try {
      (object.*inject)(std::conditional_t<true, detail::Injected<Class>, Parameters>{*this, typeid(object)}...);
    } catch (...) {
      RethrowFor(typeid(object));
    }
  }

  template <class T>
  int ImplementationOf() {
    return AddImplementation(static_cast<std::size_t>(detail::TypeNumber<T>),
                             {.Type = &typeid(T), .Create = [](Container& source) {
                                return DescribeOwned(new T(Construct<T>(Services<T>{source}, std::index_sequence<>())));
                              }});
  }

  int AddImplementation(std::size_t number, Implementation implementation);
  int AddInstance(Adopted object);
  void Adopt(int index, Adopted object);
  void Bind(Key key, Entry entry, Only only);
  void Unbind(Key key);
  // Uses the nearest container that has a matching binding, and there the most specific one.
  void* Find(Key key, std::string_view id, detail::Consumer consumer);
  static void* Require(Key key, std::string_view id, void* found);
  [[noreturn]] static void RethrowFor(const std::type_info& consumer);
  void AppendElement(Key key, Element element);
  // Called only when a service or a collection is used for the first time.
  [[gnu::cold]] void* Resolve(Key key);
  [[gnu::cold]] const std::vector<void*>& ResolveAll(Key key);
  void* Make(int implementation);

  std::vector<void*> _resolved;  // by the number of the service
  std::vector<Service> _services;
  std::vector<Collection> _collections;
  std::vector<int> _implementationOfType;
  std::vector<Implementation> _implementations;
  std::vector<int> _made;  // in the order in which they were created; they are destroyed in reverse
  Container* _parent = nullptr;
  std::vector<NarrowBinding> _narrowBindings;
  std::vector<std::function<void()>> _injections;
  int _holds = 0;  // while this is above 0, injections wait
};

namespace detail {

template <class Owner, class Made>
template <class Service>
  requires(!std::same_as<std::remove_const_t<Service>, Made> && !NeedsOf<Service, Owner> &&
           !IsSpecialNeed<std::remove_const_t<Service>>)
Injected<Owner, Made>::operator Service&() const {
  const Ptr<Service> found = operator Ptr<Service>();
  return found ? *found : Source.Get<Service>();
}

template <class Owner, class Made>
template <NeedsOf<Owner> Needs>
  requires(!std::same_as<Needs, Made>)
Injected<Owner, Made>::operator Needs() const {
  return Container::Construct<Needs>(Injected<Owner, Needs>{Source, Actual}, std::index_sequence<>());
}

template <class Owner, class Made>
template <class Service>
Injected<Owner, Made>::operator Ptr<Service>() const {
  return static_cast<Service*>(
      Source.Find(Container::KeyOf<std::remove_const_t<Service>>(), {}, {&typeid(Owner), &Actual}));
}

template <class Owner, class Made>
template <class Service, ServiceId Id>
Injected<Owner, Made>::operator WithId<Service, Id>() const {
  return {&Source.Get<Service>(Id.Text)};
}

template <class Owner, class Made>
template <class Service>
Injected<Owner, Made>::operator std::span<Service* const>() const {
  return Source.GetAll<Service>();
}

}  // namespace detail

}  // namespace platform
