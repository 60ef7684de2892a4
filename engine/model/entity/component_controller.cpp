#include "engine/model/entity/component_controller.h"

#include <algorithm>

#include "engine/contracts/context.h"
#include "engine/contracts/game_systems.h"
#include "platform/description.h"

namespace engine {

const EntityGameComponentController& EntityGameComponentController::Empty() {
  static const EntityGameComponentController empty;
  return empty;
}

const IGameComponent* EntityGameComponentController::Find(int query, bool includeInheritance) const {
  for (const Component& component : Components()) {
    if (component && Matches(*component, query, includeInheritance)) return component.Get();
  }
  return nullptr;
}

platform::Ptr<const IGameComponent> EntityGameComponentController::Get(const platform::Guid& id) const {
  for (const Component& component : Components()) {
    if (component && component->Id == id) return component;
  }
  return nullptr;
}

EntityGameComponentController::ComponentList& EntityGameComponentController::Own() {
  if (_borrowed) {
    _own = *_borrowed;
    _borrowed = nullptr;
  }
  return _own;
}

void EntityGameComponentController::Replace(const platform::Guid& toReplace, Component replacement) {
  for (Component& component : Own()) {
    if (component && component->Id == toReplace) {
      component = std::move(replacement);
      return;
    }
  }
  Add(std::move(replacement));
}

void EntityGameComponentController::Remove(const IGameComponent& toRemove) {
  ComponentList& components = Own();
  const auto found = std::find_if(components.begin(), components.end(),
                                  [&](const Component& component) { return component.Get() == &toRemove; });
  if (found != components.end()) components.erase(found);
}

void EntityGameComponentController::Remove(const std::type_info& type) {
  const int code = GameComponentTypeCache::GetHashCodeForType(type);
  ComponentList& components = Own();
  for (std::size_t i = components.size(); i-- > 0;) {
    if (components[i] && components[i]->CachedHashCode() == code) {
      components.erase(components.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
  }
}

void EntityGameComponentController::OrderByExecutionOrder() {
  // Lists are short and nearly always in order already.
  ComponentList& components = Own();
  const auto isEarlier = [](const Component& left, const Component& right) {
    return left && right && left->ExecutionOrder() < right->ExecutionOrder();
  };
  for (auto component = components.begin(); component != components.end(); ++component) {
    std::rotate(std::upper_bound(components.begin(), component, *component, isEarlier), component, component + 1);
  }
}

void EntityGameComponentController::Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context) {
  IGameSystemsController& systems = context.Container().GetInstance<IGameSystemsController>();
  for (std::size_t i = 0; i < Count(); ++i) {
    // Content keeps the component alive, even when its own system takes it off this list.
    const IGameComponent& component = *Components()[i];
    const platform::Ptr<IGamePlaySystem> system = systems.Get(component);
    context.SetActiveComponent(component);
    if (system) system->Execute(lifecycle, context, component);
  }
}

void EntityGameComponentController::Describe(platform::Description<EntityGameComponentController>& type) {
  type.Named("Varnhold.Core.Data.ECS.EntityGameComponentController", "Varnhold.Core.Data")
      .Member<&EntityGameComponentController::_own>("Components");
}

}  // namespace engine
