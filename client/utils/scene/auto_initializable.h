// Components that a scope initialises, disposes or injects although nobody binds them.
#pragma once

#include <string>

#include "platform/scene/pool.h"
#include "platform/scene/scenes.h"

namespace client {

class IAutoInitializable : public platform::IInitializable, public platform::IDisposable {};

// Every scene injects its own components. This asks for it also from a scope that adopts the component.
class IForceInject {
 protected:
  virtual ~IForceInject() = default;
};

// One in a scene serves all of the scene's marked components.
class AutoInitializableMonoInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;

  // In a scene's scope, those of the node's whole scene; in any other, those at and below the node.
  static void InstallIInitializableObjects(platform::Scope& scope, platform::Node& sceneObject);
  // For a node that was made after its scope started: initialises at once, and passes on what that throws.
  static void AutoInitializeFactoryObject(platform::Scope& scope, platform::Node& sceneObject,
                                          platform::DisposalList& contextBoundDisposable);
};

namespace detail {
platform::DisposalList& ListDisposedWith(platform::Scope& scope);
}

// For the event of a Factory or a Pool: what it makes is initialised at once, and disposed with the scope.
template <class T>
void WithAutoInitializeableSubObjects(const platform::Event<T&>& created, platform::Scope& scope) {
  platform::DisposalList& list = detail::ListDisposedWith(scope);
  created
      .Add([&scope, &list](T& made) {
        AutoInitializableMonoInstaller::AutoInitializeFactoryObject(scope, made.GetNode(), list);
      })
      .Detach();
}

// Shows in the log when its scope initialises and disposes it.
class AutoInitializeableMonoTest final : public platform::Component, public IAutoInitializable {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  std::string _name;
};

}  // namespace client
