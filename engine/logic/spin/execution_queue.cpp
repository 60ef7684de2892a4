/*
 * Rebuilds the list of acting entities that the header's lookups search. What an entity can do is
 * asked again only if components have changed or the entity is new, while spots and counts are
 * rebuilt in each call.
 */
#include "engine/logic/spin/execution_queue.h"

#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

void ExecutionQueue::FindActors() {
  const std::uint32_t changes = EntityGameComponentController::ChangesOfThread();
  const bool haveChanged = std::exchange(_componentChanges, changes) != changes;
  _placements = _board.Placements();
  _actors.clear();
  _actors.reserve(Size());
  _actorsBefore.clear();
  _actorsBefore.reserve(Size() + 1);
  std::uint32_t actors = 0;
  for (Turn& turn : _turns) {
    if (haveChanged || !turn.IsKnown) GetToKnow(turn);
    const auto place = static_cast<std::uint32_t>(_actorsBefore.size());
    _actorsBefore.push_back(actors);
    if (!turn.ActsOnOthers) continue;
    _actors.push_back({turn.Entity, turn.Entity->Spot(), place, turn.ActsBeyondNeighbors});
    ++actors;
  }
  // Closes the last range: if places 0 and 2 of three act, the counts are 0, 1, 1, 2, and a place
  // acts where the next count is higher.
  _actorsBefore.push_back(actors);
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
    // Targets are kept only for a single acting component; a second one resets them to null, which
    // means no restriction.
    const auto targets = ++actors == 1 ? _systems.GetTargets(*component) : nullptr;
    turn.Targets = targets ? targets->Constant().Get() : nullptr;
  }
}

}  // namespace engine
