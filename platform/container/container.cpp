/*
 * Creates services on demand and keeps them until the container is destroyed. A lookup goes from a
 * type's number through its binding to an index in the list of implementations, where Make()
 * creates the object at most once and Adopt() records it. Creating an object looks up what it
 * needs, so these calls nest. Injections wait until the outermost one is finished, which lets
 * objects refer to each other.
 */
#include "platform/container/container.h"

#include <fmt/format.h>

#include <atomic>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace platform {

namespace {

template <class T>
T& At(std::vector<T>& list, std::size_t index) {
  if (index >= list.size()) list.resize(index + 1);
  return list[index];
}

}  // namespace

int detail::NextTypeNumber() {
  static std::atomic<int> next = 0;
  return next++;
}

Container::~Container() { DestroyServices(); }

void Container::DestroyServices() {
  // Destroys the objects in reverse order, because later ones may use earlier ones, even in their destructors.
  for (std::vector<int> made = std::move(_made); !made.empty(); made.pop_back()) {
    Implementation& implementation = _implementations[static_cast<std::size_t>(made.back())];
    if (implementation.Destroy) implementation.Destroy(implementation.Object);
    implementation.Kept = nullptr;
  }
}

// A type that is already known keeps its first entry and index. This is why several services with
// the same implementation share one object.
int Container::AddImplementation(std::size_t number, Implementation implementation) {
  if (number >= _implementationOfType.size()) _implementationOfType.resize(number + 1, -1);
  int& index = _implementationOfType[number];
  if (index < 0) {
    index = static_cast<int>(_implementations.size());
    _implementations.push_back(implementation);
  }
  return index;
}

int Container::AddInstance(Adopted object) {
  const auto index = static_cast<int>(_implementations.size());
  _implementations.push_back({.Type = object.Type});
  HoldInjections();
  Adopt(index, object);
  ReleaseInjections();
  return index;
}

void Container::Adopt(int index, Adopted object) {
  Implementation& implementation = _implementations[static_cast<std::size_t>(index)];
  implementation.Object = object.Address;
  // A counted object is kept by reference if the container owns it or others already count it. An
  // uncounted one that belongs to the caller, such as a local variable, gets neither Kept nor
  // Destroy, so it is left alone at the end.
  if (object.Counted && (object.Destroy || object.Counted->IsCounted())) {
    implementation.Kept = Ref<const Object>(object.Counted);
  } else {
    implementation.Destroy = object.Destroy;
  }
  _made.push_back(index);
  if (object.Inject) _injections.push_back([this, object] { object.Inject(*this, object.Address); });
  object.BindingOrder = index;
  OnAdopted(object);
}

void Container::QueueInjection(std::function<void()> inject) {
  HoldInjections();
  _injections.push_back(std::move(inject));
  ReleaseInjections();
}

void Container::ReleaseInjections() {
  try {
    // Only the outermost hold runs injections, and it stays at 1 meanwhile. An object made by an
    // injection raises it to 2 and back, so its own injection is only queued, in the new list that
    // the next round takes.
    while (_holds == 1 && !_injections.empty()) {
      for (const std::function<void()>& inject : std::exchange(_injections, {})) inject();
    }
  } catch (...) {
    --_holds;
    throw;
  }
  if (--_holds == 0) OnSettled();
}

void Container::Bind(Key key, Entry entry, Only only) {
  // Narrow bindings are added without replacing others. Find() searches them from the back, so the
  // latest match wins.
  if (only.Consumer || !only.Id.empty()) return _narrowBindings.push_back({key.Number, std::move(only), entry});
  if (key.Number < _resolved.size() && _resolved[key.Number]) {
    throw Exception(FullTypeName(key.Type) + " is already in use and can no longer be replaced");
  }
  At(_services, key.Number) = {&key.Type, entry};
}

// The old object stays in the list of implementations, so references to it remain valid. Binding
// the same implementation again gives the same object.
void Container::Unbind(Key key) {
  At(_resolved, key.Number) = nullptr;
  At(_services, key.Number) = {};
}

void Container::AppendElement(Key key, Element element) {
  Collection& collection = At(_collections, key.Number);
  if (collection.IsResolved) throw Exception("All " + FullTypeName(key.Type) + " are already in use");
  collection.Type = &key.Type;
  collection.Elements.push_back(element);
}

void* Container::Resolve(Key key) { return Require(key, {}, Find(key, {}, {})); }

void* Container::Find(Key key, std::string_view id, detail::Consumer consumer) {
  const auto fits = [&](const NarrowBinding& binding) {
    const std::type_info* const only = binding.Only.Consumer;
    return binding.Number == key.Number && binding.Only.Id == id &&
           (!only || (consumer.Actual && (*only == *consumer.Actual || *only == *consumer.Declared)));
  };
  const auto narrow = std::find_if(_narrowBindings.rbegin(), _narrowBindings.rend(), fits);
  const bool isNarrow = narrow != _narrowBindings.rend();
  // A request with an id never falls back to the binding without one. It goes on to the parent
  // instead. The entry is copied, because Make() may register more services and move the lists.
  const Entry entry = isNarrow ? narrow->Entry : id.empty() ? At(_services, key.Number).Entry : Entry();
  if (entry.Implementation < 0) return _parent ? _parent->Find(key, id, consumer) : nullptr;
  void* const service = entry.Cast(Make(entry.Implementation));
  // A narrow result is not stored, because Get() reads this array without knowing the id or the
  // consumer.
  if (!isNarrow) At(_resolved, key.Number) = service;
  return service;
}

void* Container::Require(Key key, std::string_view id, void* found) {
  if (found) return found;
  throw Exception(FullTypeName(key.Type) + (id.empty() ? "" : fmt::format(" \"{}\"", id)) + " is not registered");
}

// Must be called while an exception is being handled. Each level of creation adds its type, which
// gives a chain like "IClock is not registered, for Shop, for Game". Exceptions of other types
// pass through unchanged.
void Container::RethrowFor(const std::type_info& consumer) {
  try {
    throw;
  } catch (const Exception& exception) {
    throw Exception(fmt::format("{}, for {}", exception.Message(), FullTypeName(consumer)));
  }
}

const std::vector<void*>& Container::ResolveAll(Key key) {
  if (!At(_collections, key.Number).IsResolved) {
    // A copy, because creating an element may add other collections.
    const std::vector<Element> elements = _collections[key.Number].Elements;
    std::vector<void*> slots(elements.size());
    for (std::size_t i = 0; i < elements.size(); ++i) elements[i].Place(Make(elements[i].Implementation), &slots[i]);
    if (_parent) std::ranges::copy(_parent->ResolveAll(key), std::back_inserter(slots));
    // Looked up by index again, because creating the elements may have resized the list. It is
    // marked as resolved last, so after an exception the next call tries again.
    _collections[key.Number].Slots = std::move(slots);
    _collections[key.Number].IsResolved = true;
  }
  return _collections[key.Number].Slots;
}

void* Container::Make(int index) {
  // Uses indexes instead of references, because creating an object may register others.
  const auto at = static_cast<std::size_t>(index);
  if (_implementations[at].Object) return _implementations[at].Object;
  const std::type_info& type = *_implementations[at].Type;
  if (_implementations[at].IsBeingMade) throw Exception(FullTypeName(type) + " needs itself");
  _implementations[at].IsBeingMade = true;
  HoldInjections();
  try {
    // Adopt() stores the object before its injection runs. So two classes that need each other
    // work if one of them takes the other in Inject(), while a cycle of constructors ends at the
    // check above.
    Adopt(index, _implementations[at].Create(*this));
  } catch (...) {
    _implementations[at].IsBeingMade = false;
    --_holds;
    RethrowFor(type);
  }
  _implementations[at].IsBeingMade = false;
  ReleaseInjections();
  return _implementations[at].Object;
}

void Container::Verify() {
  std::string problems;
  const auto attempt = [&problems](auto&& resolve) {
    try {
      resolve();
    } catch (const Exception& exception) {
      problems += "\n  " + exception.Message();
    }
  };
  // Loops by index and reads the size each time, because creating a service may register default
  // implementations. These are then checked, too.
  for (std::size_t i = 0; i < _services.size(); ++i) {
    if (_services[i].Type) attempt([&] { Resolve({i, *_services[i].Type}); });
  }
  for (std::size_t i = 0; i < _narrowBindings.size(); ++i) {
    // Made directly, because Resolve() passes neither an id nor a consumer and would not find
    // these bindings.
    attempt([&] { Make(_narrowBindings[i].Entry.Implementation); });
  }
  for (std::size_t i = 0; i < _collections.size(); ++i) {
    if (_collections[i].Type) attempt([&] { ResolveAll({i, *_collections[i].Type}); });
  }
  if (!problems.empty()) throw Exception("Services that cannot be made:" + problems);
}

}  // namespace platform
