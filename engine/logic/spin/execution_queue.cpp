#include "engine/logic/spin/execution_queue.h"

#include "engine/logic/nodes/values/groups.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

void ExecutionQueue::FindActors() {
  const std::uint32_t changes = EntityGameComponentController::ChangesOfThread();
  const bool haveChanged = std::exchange(_componentChanges, changes) != changes;
  _nextActor.resize(Size() + 1);
  auto next = static_cast<std::uint32_t>(Size());
  _nextActor[Size()] = next;
  for (std::size_t place = Size(); place-- > 0;) {
    Turn& turn = _turns[place];
    if (haveChanged || !turn.IsKnown) GetToKnow(turn);
    if (turn.ActsOnOthers) next = static_cast<std::uint32_t>(place);
    _nextActor[place] = next;
  }
}

void ExecutionQueue::GetToKnow(Turn& turn) const {
  const EntityGameComponentController& components = turn.Entity->Components();
  turn = {.Entity = turn.Entity,
          .IsKnown = true,
          .ActsOnOthers = components.ActsIn(ComponentLifecycleType::Other, _systems),
          .ActsBeyondNeighbors = components.ActsBeyondNeighbors(_systems)};
  if (!turn.ActsOnOthers) return;

  int actors = 0;
  for (const auto& component : components) {
    if (!component || !component->ActsIn(ComponentLifecycleType::Other, _systems)) continue;
    turn.Targets = ++actors == 1 ? FindConstantGroup(_systems.GetTargets(*component)).Get() : nullptr;
  }
}

}  // namespace engine
