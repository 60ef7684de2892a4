/*
 * Builds a table of systems once, in the constructor, and answers each later query through Find
 * with a single index access. The table holds plain pointers, so the systems must outlive it.
 */
#include "engine/logic/spin/game_system_controller.h"

#include "engine/model/entity/component_type_cache.h"
#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace engine {

GameSystemController::GameSystemController(std::span<IComponentSystem* const> systems) {
  for (IComponentSystem* const system : systems) {
    const auto code = static_cast<std::size_t>(GameComponentTypeCache::GetHashCodeForType(system->HandledType()));
    // Codes without a system stay null: a first system with code 7 makes a table of 8 entries, 7
    // of them null.
    if (code >= _systems.size()) _systems.resize(code + 1);
    if (_systems[code]) {
      throw platform::Exception("Two systems handle " + platform::ShortTypeName(system->HandledType()));
    }
    _systems[code] = system;
  }
}

PhaseMask GameSystemController::GetPhases(const IGameComponent& component) {
  const IComponentSystem* const system = Find(component);
  return system ? system->GetPhases(component) : 0;
}

platform::Ptr<const IEntityGroupProvider> GameSystemController::GetTargets(const IGameComponent& component) const {
  const IComponentSystem* const system = Find(component);
  return system ? system->GetTargets(component) : nullptr;
}

IComponentSystem* GameSystemController::Find(const IGameComponent& component) const {
  const auto code = static_cast<std::size_t>(component.CachedHashCode());
  // A component type without a system may have a code beyond the table's end.
  return code < _systems.size() ? _systems[code] : nullptr;
}

}  // namespace engine
