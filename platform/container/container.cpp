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

Container::~Container() {
  // Whoever was made later may use who was made before, also while it ends.
  for (auto made = _made.rbegin(); made != _made.rend(); ++made) {
    Implementation& implementation = _implementations[static_cast<std::size_t>(*made)];
    implementation.Destroy(implementation.Object);
  }
}

int Container::AddImplementation(std::size_t number, Implementation implementation) {
  if (number >= _implementationOfType.size()) _implementationOfType.resize(number + 1, -1);
  int& index = _implementationOfType[number];
  if (index < 0) {
    index = static_cast<int>(_implementations.size());
    _implementations.push_back(implementation);
  }
  return index;
}

int Container::AddInstance(void* object, const std::type_info& type) {
  _implementations.push_back({.Type = &type, .Object = object});
  return static_cast<int>(_implementations.size()) - 1;
}

void Container::Bind(Key key, Entry entry) {
  if (key.Number < _resolved.size() && _resolved[key.Number]) {
    throw Exception(FullTypeName(key.Type) + " is already in use and can no longer be replaced");
  }
  At(_services, key.Number) = {&key.Type, entry};
}

void Container::AppendElement(Key key, Element element) {
  Collection& collection = At(_collections, key.Number);
  if (collection.IsResolved) throw Exception("All " + FullTypeName(key.Type) + " are already in use");
  collection.Type = &key.Type;
  collection.Elements.push_back(element);
}

void* Container::Resolve(Key key) {
  const Entry entry = At(_services, key.Number).Entry;
  if (entry.Implementation < 0) throw Exception(FullTypeName(key.Type) + " is not registered");
  void* const service = entry.Cast(Make(entry.Implementation));
  return At(_resolved, key.Number) = service;
}

const std::vector<void*>& Container::ResolveAll(Key key) {
  if (!At(_collections, key.Number).IsResolved) {
    // Making an element may add collections, so this one is not held by reference meanwhile.
    const std::vector<Element> elements = _collections[key.Number].Elements;
    std::vector<void*> slots(elements.size());
    for (std::size_t i = 0; i < elements.size(); ++i) elements[i].Place(Make(elements[i].Implementation), &slots[i]);
    _collections[key.Number].Slots = std::move(slots);
    _collections[key.Number].IsResolved = true;
  }
  return _collections[key.Number].Slots;
}

void* Container::Make(int index) {
  // Making one may register others, so nothing is held by reference meanwhile.
  const auto at = static_cast<std::size_t>(index);
  if (_implementations[at].Object) return _implementations[at].Object;
  const std::string name = FullTypeName(*_implementations[at].Type);
  if (_implementations[at].IsBeingMade) throw Exception(name + " needs itself");
  _implementations[at].IsBeingMade = true;
  try {
    void* const object = _implementations[at].Create(*this);
    _implementations[at].Object = object;
    _made.push_back(index);
  } catch (const Exception& exception) {
    _implementations[at].IsBeingMade = false;
    throw Exception(fmt::format("{}, for {}", exception.Message(), name));
  }
  _implementations[at].IsBeingMade = false;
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
  for (std::size_t i = 0; i < _services.size(); ++i) {
    if (_services[i].Type) attempt([&] { Resolve({i, *_services[i].Type}); });
  }
  for (std::size_t i = 0; i < _collections.size(); ++i) {
    if (_collections[i].Type) attempt([&] { ResolveAll({i, *_collections[i].Type}); });
  }
  if (!problems.empty()) throw Exception("Services that cannot be made:" + problems);
}

}  // namespace platform
