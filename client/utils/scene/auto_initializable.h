// Lets a scope initialise, dispose or inject components that aren't bound in it.
#pragma once

#include <string>

#include "platform/scene/pool.h"
#include "platform/scene/scenes.h"

namespace client {

class IAutoInitializable : public platform::IInitializable, public platform::IDisposable {};

// Each scene injects its own components. A component with this interface is also injected by a scope that uses it from
// another scene.
class IForceInject {
 protected:
  virtual ~IForceInject() = default;
};

// A scene needs only one, which handles all such components of the scene.
class AutoInitializableMonoInstaller final : public platform::Installer {
 public:
  void InstallBindings(platform::Scope& scope) override;

  // For a scene's scope, handles the whole scene of the node. For any other scope, handles the node and everything
  // below it.
  static void InstallIInitializableObjects(platform::Scope& scope, platform::Node& sceneObject);
  // For nodes that are created after their scope has started. Initialises at once, and throws if that fails.
  static void AutoInitializeFactoryObject(platform::Scope& scope, platform::Node& sceneObject,
                                          platform::DisposalList& contextBoundDisposable);
};

namespace detail {
platform::DisposalList& ListDisposedWith(platform::Scope& scope);
}

// For the event of a Factory or a Pool: initialises each new object at once, and disposes it with the scope.
template <class T>
void WithAutoInitializeableSubObjects(const platform::Event<T&>& created, platform::Scope& scope) {
  platform::DisposalList& list = detail::ListDisposedWith(scope);
  created
      .Add([&scope, &list](T& made) {
        AutoInitializableMonoInstaller::AutoInitializeFactoryObject(scope, made.GetNode(), list);
      })
      .Detach();
}

// Logs when its scope initialises and disposes it. For tests.
class AutoInitializeableMonoTest final : public platform::Component, public IAutoInitializable {
 public:
  void Initialize() override;
  void Dispose() override;

 private:
  std::string _name;
};

}  // namespace client
