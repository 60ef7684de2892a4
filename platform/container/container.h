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
//
// What may be missing is taken as `Ptr<T>`, what is bound by an id as `WithId<T, "id">`. Services that need each other
// take what they need by a public `void Inject(A&, B&)`, which is filled once they have all been made.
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

// A Scope calls these on whatever it makes or is handed; a plain container doesn't.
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

// Narrows a binding to those who ask for an id, or to one class of consumer.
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

template <class T>
inline constexpr bool IsSpecialNeed = std::is_pointer_v<T> || std::is_null_pointer_v<T>;
template <class T>
inline constexpr bool IsSpecialNeed<Ptr<T>> = true;
template <class T, ServiceId Id>
inline constexpr bool IsSpecialNeed<WithId<T, Id>> = true;

// Who asks: the class that declares the need, and what the object really is.
struct Consumer {
  const std::type_info* Declared = nullptr;
  const std::type_info* Actual = nullptr;
};

// Stands in for any constructor parameter and becomes the service that the parameter asks for.
template <class Owner>
struct Injected {
  Container& Source;
  const std::type_info& Actual = typeid(Owner);
  template <class Service>
    requires(!std::same_as<std::remove_const_t<Service>, Owner> && !IsSpecialNeed<std::remove_const_t<Service>>)
  operator Service&() const;
  template <class Service>
  operator Ptr<Service>() const;
  template <class Service, ServiceId Id>
  operator WithId<Service, Id>() const;
  template <class Service>
  operator std::span<Service* const>() const;
};

// Fits what Injected fills with a service, and nothing that holds a value: there its two ways in are ambiguous.
template <class Owner>
struct Fillable : Injected<Owner> {
  template <class Value>
    requires(!std::same_as<Value, Owner> && !IsSpecialNeed<Value>)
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
  // What it lacks, it asks the parent for, which must outlive it.
  explicit Container(Container* parent) : _parent(parent) {}
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;
  virtual ~Container();

  template <class Service, std::derived_from<Service> Implementation = Service>
  void Register(Only only = {}) {
    Bind(KeyOf<Service>(), Entry{ImplementationOf<Implementation>(), &Cast<Implementation, Service>}, std::move(only));
  }

  // As itself and as each of the services.
  template <class Implementation, class... Services>
  void RegisterAs() {
    Register<Implementation>();
    (Register<Services, Implementation>(), ...);
  }

  // An object that the caller keeps alive, unless it is counted.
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

  // Lets a service be bound anew although it has been used. Those who have it keep it.
  template <class Service>
  void Unbind() {
    Unbind(KeyOf<Service>());
  }

  // Makes and keeps an object that is bound to nothing; its constructor takes the arguments first, then services.
  template <class T, class... Arguments>
  T& Own(Arguments&&... arguments) {
    return Keep(Construct<T>(*this, std::index_sequence<>(), std::forward<Arguments>(arguments)...));
  }

  // For an object that is bound to nothing, but that a scope is to initialise and dispose.
  template <class T>
  void Manage(T& instance) {
    AddInstance(Describe(instance));
  }

  template <class T>
  void Inject(T& object) {
    FillInject(object, &T::Inject);
  }
  // Runs when everything has been made; at once if it has.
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

  // In the order in which they were appended, and then the parent's; empty when there are none.
  template <class Element>
  std::span<Element* const> GetAll() {
    const Key key = KeyOf<Element>();
    const bool isResolved = key.Number < _collections.size() && _collections[key.Number].IsResolved;
    const std::vector<void*>& slots = isResolved ? _collections[key.Number].Slots : ResolveAll(key);
    // Append() has put exactly an Element* into every slot.
    return {std::launder(reinterpret_cast<Element* const*>(slots.data())), slots.size()};
  }

  // In this container itself.
  template <class Service>
  bool IsRegistered() const {
    const auto number = static_cast<std::size_t>(detail::TypeNumber<std::remove_const_t<Service>>);
    return number < _services.size() && _services[number].Entry.Implementation >= 0;
  }

  // Makes everything once. Throws one Exception that lists whatever could not be made.
  void Verify();

 protected:
  // An object that the container has made or been handed.
  struct Adopted {
    void* Address = nullptr;
    const std::type_info* Type = nullptr;
    std::size_t Size = 0;  // of one that the container owns
    const Object* Counted = nullptr;
    Scoped* AsScoped = nullptr;
    IInitializable* Initializable = nullptr;
    IDisposable* Disposable = nullptr;
    void (*Destroy)(void*) = nullptr;
    void (*Inject)(Container&, void*) = nullptr;
    int BindingOrder = 0;
  };

  virtual void OnAdopted(const Adopted&) {}
  // Nothing is being made, and nothing waits for injection.
  virtual void OnSettled() {}
  void HoldInjections() { ++_holds; }
  void ReleaseInjections();
  void DestroyServices();

  // Hands over as many services as T takes, because a plain struct can also be made from fewer than it has fields.
  template <class T, std::size_t... Index, class... Arguments>
  static T* Construct(Container& source, std::index_sequence<Index...>, Arguments&&... arguments) {
    constexpr bool isEnough =
        requires { T(std::forward<Arguments>(arguments)..., (void(Index), detail::Injected<T>{source})...); };
    constexpr bool takesMore = requires(detail::Fillable<T> next) {
      T(std::forward<Arguments>(arguments)..., (void(Index), detail::Injected<T>{source})..., next);
    };
    if constexpr (isEnough && !takesMore) {
      static_assert(
          !std::is_aggregate_v<T> || sizeof...(Index) == 0 || !requires(detail::Anything next) {
            T(std::forward<Arguments>(arguments)..., (void(Index), detail::Injected<T>{source})..., next);
          }, "A plain struct that takes services has a field that is none; give it a constructor");
      return new T(std::forward<Arguments>(arguments)..., (void(Index), detail::Injected<T>{source})...);
    } else {
      static_assert(sizeof...(Index) < 32, "No constructor takes only services by reference and spans of them");
      return Construct<T>(source, std::make_index_sequence<sizeof...(Index) + 1>(),
                          std::forward<Arguments>(arguments)...);
    }
  }

 private:
  template <class Owner>
  friend struct detail::Injected;

  using CastFunction = void* (*)(void*);

  struct Implementation {
    const std::type_info* Type = nullptr;
    Adopted (*Create)(Container&) = nullptr;
    void* Object = nullptr;
    void (*Destroy)(void*) = nullptr;       // absent for one that is counted, or the caller's
    Ref<const platform::Object> Kept = {};  // one that is counted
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
                                return DescribeOwned(Construct<T>(source, std::index_sequence<>()));
                              }});
  }

  int AddImplementation(std::size_t number, Implementation implementation);
  int AddInstance(Adopted object);
  void Adopt(int index, Adopted object);
  void Bind(Key key, Entry entry, Only only);
  void Unbind(Key key);
  // The nearest container that has a fitting binding answers, with its narrowest.
  void* Find(Key key, std::string_view id, detail::Consumer consumer);
  static void* Require(Key key, std::string_view id, void* found);
  [[noreturn]] static void RethrowFor(const std::type_info& consumer);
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
  Container* _parent = nullptr;
  std::vector<NarrowBinding> _narrowBindings;
  std::vector<std::function<void()>> _injections;
  int _holds = 0;  // on the injections
};

namespace detail {

template <class Owner>
template <class Service>
  requires(!std::same_as<std::remove_const_t<Service>, Owner> && !IsSpecialNeed<std::remove_const_t<Service>>)
Injected<Owner>::operator Service&() const {
  const Ptr<Service> found = operator Ptr<Service>();
  return found ? *found : Source.Get<Service>();
}

template <class Owner>
template <class Service>
Injected<Owner>::operator Ptr<Service>() const {
  return static_cast<Service*>(
      Source.Find(Container::KeyOf<std::remove_const_t<Service>>(), {}, {&typeid(Owner), &Actual}));
}

template <class Owner>
template <class Service, ServiceId Id>
Injected<Owner>::operator WithId<Service, Id>() const {
  return {&Source.Get<Service>(Id.Text)};
}

template <class Owner>
template <class Service>
Injected<Owner>::operator std::span<Service* const>() const {
  return Source.GetAll<Service>();
}

}  // namespace detail

}  // namespace platform
