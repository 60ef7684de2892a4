/*
 * Finds marked components below a node or in a scene and has a scope initialise, dispose or inject
 * them. There are two paths. While a scope is being set up, InstallIInitializableObjects only
 * hands the components over, with their injection queued. For objects made later,
 * AutoInitializeFactoryObject injects and initialises at once, and the given list takes care of
 * disposal.
 */
#include "client/utils/scene/auto_initializable.h"

#include "platform/core/log.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

struct ScopeBoundList final : IDisposable {
  void Dispose() override { List.Dispose(); }
  DisposalList List;
};

// False if the component's own scene has injected it already. Some scenes leave that to other code.
bool AwaitsInjection(Scope& scope, Component& component) {
  const Ptr<Scene> scene = As<Scene>(scope);
  return Is<IForceInject>(component) &&
         !(scene && component.Owner().Get() == scene.Get() && scene->InjectsItsComponents());
}

}  // namespace

void AutoInitializableMonoInstaller::InstallBindings(Scope& scope) {
  // A second installer in the same scope stops here, so that the components aren't handed over
  // twice.
  if (scope.IsRegistered<AutoInitializableMonoInstaller>()) {
    return Log::Error("Duplicate Binding for the AutoInitializableMonoInstaller", &GetNode());
  }
  scope.RegisterInstance(*this);
  InstallIInitializableObjects(scope, GetNode());
}

void AutoInitializableMonoInstaller::InstallIInitializableObjects(Scope& scope, Node& sceneObject) {
  // Stays null unless the scope is itself a scene; the search below is then limited to the node
  // and its children.
  const Ptr<Scene> scene = Is<Scene>(scope) ? Scene::Of(sceneObject) : nullptr;
  for (const Ptr<Component> component :
       scene ? scene->FindAll<Component>() : sceneObject.GetAllInChildren<Component>(Inactive::Include)) {
    if (Is<IAutoInitializable>(component)) scope.Manage(*component);
    if (AwaitsInjection(scope, *component)) QueueInjection(scope, *component);
  }
}

void AutoInitializableMonoInstaller::AutoInitializeFactoryObject(Scope& scope, Node& sceneObject,
                                                                 DisposalList& contextBoundDisposable) {
  for (const Ptr<Component> component : sceneObject.GetAllInChildren<Component>(Inactive::Include)) {
    const Ref<IAutoInitializable> marked = Ref<Component>(component.Get()).As<IAutoInitializable>();
    // Unlike the path above, this one skips a component that is only marked with IForceInject.
    if (!marked) continue;
    // Added before the steps that can throw, so a component whose injection or Initialize fails is
    // still disposed with the list. The captured reference keeps the object until then.
    contextBoundDisposable.Add(Subscription([marked] { marked->Dispose(); }));
    // The scope that created a copy of a template has injected it already.
    if (Is<IForceInject>(component) && component->Owner().Get() != &scope) InjectComponent(scope, *component);
    marked->Initialize();
  }
}

DisposalList& detail::ListDisposedWith(Scope& scope) { return scope.Own<ScopeBoundList>().List; }

void AutoInitializeableMonoTest::Initialize() {
  // Kept for Dispose, which then doesn't need the node.
  _name = GetNode().Name();
  Log::Info(_name + " Initialized");
}

void AutoInitializeableMonoTest::Dispose() { Log::Info(_name + " Disposed"); }

}  // namespace client
