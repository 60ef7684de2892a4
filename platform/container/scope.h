// The container of the application or of a scene. It owns its services and keeps its parent alive, from which it takes
// the services that it lacks.
//
// All services are bound first; a later binding replaces an earlier one. Start() then creates all services, calls every
// `Inject`, and calls Initialize in the order of binding. Closing calls Dispose in the reverse order. The services are
// freed when the last coroutine, child scope or moved node no longer keeps the scope alive; see lifetime.h.
//
// A service must start its work in Initialize and never in its constructor.
#pragma once

#include <functional>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/container/container.h"

namespace platform {

class Scope;
using Bindings = std::function<void(Scope&)>;

class Scope : public Lifetime, public Container {
 public:
  // The scope stays open if its parent closes.
  explicit Scope(Ptr<Scope> parent = nullptr);
  ~Scope() override;

  Ptr<Scope> Parent() const { return _parent; }

  // Throws if something cannot be created or injected. If an Initialize throws, that is reported and the others still
  // run.
  void Start();
  bool HasStarted() const { return _hasStarted; }
  // Creates and starts a child scope. It is closed together with this one.
  Scope& AddChild(const Bindings& bind);

  // Creates an object that is not registered as a service. Its constructor gets the arguments first, and then services.
  template <class T, class... Arguments>
  Ref<T> Create(Arguments&&... arguments) {
    const Ref<T> object(
        new T(Construct<T>(Services<T>{*this}, std::index_sequence<>(), std::forward<Arguments>(arguments)...)));
    if constexpr (std::is_base_of_v<Scoped, T>) object->SetOwner(*this);
    if constexpr (requires { &T::Inject; }) Inject(*object);
    return object;
  }

 protected:
  void OnClose() override;

 private:
  void OnAdopted(const Adopted& object) override;
  void OnSettled() override;

  Ref<Scope> _parent;
  std::vector<Ref<Scope>> _children;
  std::vector<const void*> _claims;
  std::vector<Adopted> _uninitialized;
  std::vector<IDisposable*> _disposables;
  std::vector<const void*> _managed;
  bool _hasStarted = false;
};

}  // namespace platform
