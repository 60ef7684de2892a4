/*
 * Computes the two values that a component caches about itself, on the first request for each.
 */
#include "engine/model/entity/component.h"

#include "engine/model/entity/component_type_cache.h"
#include "platform/core/description.h"

namespace engine {

// Here typeid gives the concrete class, not IGameComponent. Threads may get here together, but
// they all store the same number, so relaxed order is enough.
int IGameComponent::FindTypeCode() const {
  const int code = GameComponentTypeCache::GetHashCodeForType(typeid(*this));
  _typeCode.store(code, std::memory_order_relaxed);
  return code;
}

PhaseMask IGameComponent::FindPhases(IGameSystemsController& systems) const {
  const PhaseMask phases = systems.GetPhases(*this);
  _phases.store(phases, std::memory_order_relaxed);
  return phases;
}

void IGameComponent::Describe(platform::Description<IGameComponent>& type) { type.Member<&IGameComponent::Id>("Id"); }

}  // namespace engine
