// Services that create copies of a template and reuse them. An installer binds them:
//
//   RegisterPool(scope, _rowTemplate, {.InitialSize = 15, .Group = "SlotItems"});
//
// A class that has a parameter `Pool<Row>&` can then spawn rows. The copies belong to that scope and receive its
// services.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "platform/container/scope.h"
#include "platform/reactive/event.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {

template <class T>
class Factory {
 public:
  Factory(Template<T> original, Scope& scope) : _original(std::move(original)), _scope(scope) {}

  // Without a parent, the copy becomes a top node of the scope's scene.
  T& Create(Node& parent = Node::World()) {
    T& made = _original.Instantiate(parent, _scope);
    Created.Invoke(made);
    return made;
  }

  Event<T&> Created;

 private:
  Template<T> _original;
  Scope& _scope;
};

struct PoolSettings {
  int InitialSize = 0;
  std::string Group = "Pool";  // the name of the node that contains the unused copies
};

// Awake is called when a copy is created, and not again when it is reused. Unused copies are inactive.
template <class T>
class Pool : public IInitializable {
 public:
  Pool(Template<T> original, PoolSettings settings, Scope& scope)
      : _factory(std::move(original), scope), _settings(std::move(settings)), _scope(scope) {}

  const Event<T&>& Created() const { return _factory.Created; }

  void Initialize() override {
    for (; _madeCount < _settings.InitialSize; ++_madeCount) Despawn(_factory.Create(Holder()));
  }

  // Returns an active copy as the last child of `parent`.
  T& Spawn(Node& parent) {
    std::erase(_free, nullptr);
    if (_free.empty()) {
      ++_madeCount;
      Despawn(_factory.Create(Holder()));
    }
    T& item = *_free.back();
    _free.pop_back();
    item.GetNode().SetParent(parent);
    item.GetNode().SetActive(true);
    return item;
  }

  // Throws if the item is already in the pool.
  void Despawn(T& item) {
    if (item.IsDestroyed() || _scope.IsClosed()) return item.GetNode().Destroy();
    if (std::ranges::count(_free, &item, &Weak<T>::Get) != 0) throw Exception(item.ToString() + " is despawned twice");
    item.GetNode().SetActive(false);
    item.GetNode().SetParent(Holder());
    _free.emplace_back(item);
  }

  Node& Holder() {
    if (_scope.IsClosed()) throw ScopeClosed();
    if (!_holder) {
      _holder = Node::World().AddChild(_settings.Group);
      _holder->SetOwner(_scope);
    }
    return *_holder;
  }

 private:
  Factory<T> _factory;
  PoolSettings _settings;
  Scope& _scope;
  Weak<Node> _holder;
  std::vector<Weak<T>> _free;
  int _madeCount = 0;
};

template <class T>
Factory<T>& RegisterFactory(Scope& scope, const Template<T>& original, Only only = {}) {
  auto& factory = scope.Own<Factory<T>>(original);
  scope.RegisterInstance(factory, std::move(only));
  return factory;
}

template <class T>
Pool<T>& RegisterPool(Scope& scope, const Template<T>& original, PoolSettings settings = {}, Only only = {}) {
  auto& pool = scope.Own<Pool<T>>(original, std::move(settings));
  scope.RegisterInstance(pool, std::move(only));
  return pool;
}

}  // namespace platform
