/*
 * Queues the objects that the container adopts, initializes them in batches and disposes of them
 * in reverse. OnAdopted fills _uninitialized, and OnSettled empties it into _disposables, but only
 * after Start has set _hasStarted. OnClose then works through the children and _disposables from
 * the back.
 */
#include "platform/container/scope.h"

#include <algorithm>

#include "platform/async/task.h"

namespace platform {

Scope::Scope(Ptr<Scope> parent) : Container(parent.Get()), _parent(parent.Get()) {
  HoldInjections();
  RegisterInstance<Scope>(*this);
}

// The children are destroyed first, because they may use the parent's services until their end.
Scope::~Scope() {
  _children.clear();
  for (const void* const object : _claims) ReleaseMemory(object);
  DestroyServices();
}

void Scope::Start() {
  const Entered entered(*this);
  Verify();
  ReleaseInjections();
  // Set only after Verify and ReleaseInjections have returned. Until then OnSettled returns at
  // once and the queue keeps growing.
  _hasStarted = true;
  OnSettled();
}

Scope& Scope::AddChild(const Bindings& bind) {
  const Ref<Scope> child = _children.emplace_back(Make<Scope>(this));
  bind(*child);
  child->Start();
  return *child;
}

void Scope::OnAdopted(const Adopted& object) {
  if (object.Size != 0) {
    ClaimMemory(object.Address, {this, object.Type, object.Size});
    _claims.push_back(object.Address);
    if (object.AsScoped) object.AsScoped->SetOwner(*this);
  }
  // Compares these addresses, because an object that is bound as several of its bases has a different address for each.
  const void* const identity =
      object.Initializable ? static_cast<const void*>(object.Initializable) : object.Disposable;
  if (!identity || std::ranges::count(_managed, identity) != 0) return;
  _managed.push_back(identity);
  _uninitialized.push_back(object);
}

void Scope::OnSettled() {
  if (!_hasStarted || IsClosed()) return;
  const Entered entered(*this);
  // Empties the queue first, because an Initialize may lead to further adoptions. Those must not
  // change the vector that this loop walks.
  std::vector<Adopted> objects = std::exchange(_uninitialized, {});
  std::ranges::sort(objects, {}, &Adopted::BindingOrder);
  for (const Adopted& object : objects) {
    // Comes before Initialize, so that an object whose Initialize throws is still disposed of.
    if (object.Disposable) _disposables.push_back(object.Disposable);
    if (object.Initializable) RunGuarded([&object] { object.Initializable->Initialize(); });
  }
}

void Scope::OnClose() {
  const Entered entered(*this);
  // Children close before this scope's own services are disposed of, the newest child first.
  for (std::vector<Ref<Scope>> children = std::move(_children); !children.empty(); children.pop_back()) {
    children.back()->Close();
  }
  for (std::vector<IDisposable*> left = std::move(_disposables); !left.empty(); left.pop_back()) {
    RunGuarded([&left] { left.back()->Dispose(); });
  }
}

}  // namespace platform
