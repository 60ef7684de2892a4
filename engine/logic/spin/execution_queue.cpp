#include "engine/logic/spin/execution_queue.h"

#include "engine/model/enumerations/entity_types.h"

namespace engine {

void ExecutionQueue::FindReachesAnew() {
  _componentChanges = EntityGameComponentController::ChangesOfThread();
  _reaches.resize(Size() + 1);
  auto nextActor = static_cast<std::uint32_t>(Size());
  _reaches[Size()] = {nextActor, false};
  for (std::size_t place = Size(); place-- > 0;) {
    const EntityGameComponentController& components = _entities[place]->Components();
    if (components.ActsIn(ComponentLifecycleType::Other, _systems)) nextActor = static_cast<std::uint32_t>(place);
    _reaches[place] = {nextActor, components.ActsBeyondNeighbors(_systems)};
  }
}

}  // namespace engine
