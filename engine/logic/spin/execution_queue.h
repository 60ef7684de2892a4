// Whose turn comes when in a spin. It grows while it is walked, and nothing ever leaves it.
//
// It also knows who acts on whom. A spin lets everybody meet everybody, and nearly always nothing comes of it: some
// leave the others alone, and of the rest most act on neighbours only, and there on a few kinds.
#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/logic/spin/game_system_controller.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

class EntityGroup;

class ExecutionQueue {
 public:
  explicit ExecutionQueue(GameSystemController& systems) : _systems(systems) {}

  std::size_t Size() const { return _turns.size(); }
  IEntityDecorator& operator[](std::size_t place) const { return *_turns[place].Entity; }

  void Reserve(std::size_t size) { _turns.reserve(size); }
  void Append(IEntityDecorator& entity) { Insert(Size(), entity); }
  // Those from that place on move back by one.
  void Insert(std::size_t place, IEntityDecorator& entity) {
    _turns.insert(_turns.begin() + static_cast<std::ptrdiff_t>(place), {&entity});
    _nextActor.clear();
  }

  // Whether the entity at that place acts on others and reaches this one.
  bool Reaches(std::size_t place, const IEntityDecorator& target) {
    Update();
    return _nextActor[place] == place && IsInReach(_turns[place], target);
  }
  // The next one, from a place on, of whom that is true; the queue's size where there is none.
  std::size_t FindWhoReaches(const IEntityDecorator& target, std::size_t from) {
    Update();
    std::size_t place = _nextActor[from];
    while (place < Size() && !IsInReach(_turns[place], target)) place = _nextActor[place + 1];
    return place;
  }
  // The only kinds that the entity at that place acts on; absent where it may act on all. Right after one of the above.
  platform::Ptr<const EntityGroup> TargetsOf(std::size_t place) const { return _turns[place].Targets; }

 private:
  struct Turn {
    IEntityDecorator* Entity;
    const EntityGroup* Targets = nullptr;
    bool IsKnown = false;
    bool ActsOnOthers = false;
    bool ActsBeyondNeighbors = false;
  };

  // By the distance, which takes one branch. Where symbols lie is anybody's guess, also the processor's.
  static bool IsInReach(const Turn& turn, const IEntityDecorator& target) {
    return turn.ActsBeyondNeighbors || turn.Entity->AdjacencyRequirementRemoved ||
           turn.Entity->GetDistance(target) == 1;
  }

  void Update() {
    if (_nextActor.empty() || _componentChanges != EntityGameComponentController::ChangesOfThread()) FindActors();
  }
  [[gnu::noinline]] void FindActors();
  void GetToKnow(Turn& turn) const;

  GameSystemController& _systems;
  platform::ScratchList<Turn> _turns;
  platform::ScratchList<std::uint32_t> _nextActor;  // from each place on, and from the end; empty when out of date
  std::uint32_t _componentChanges = 0;              // as of which all this is known
};

}  // namespace engine
