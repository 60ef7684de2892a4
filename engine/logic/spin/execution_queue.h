// The order in which entities act in a spin. Entities may be added during the spin, but are never removed.
//
// The queue also knows which entities can act on which others. In principle each entity meets every other one, which
// means that it gets a chance to act on it. But most of these meetings have no effect: many entities don't act on
// others, and most of the rest act only on neighbours of a few types.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>

#include "engine/logic/spin/game_system_controller.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

class EntityGroup;

class ExecutionQueue {
 public:
  ExecutionQueue(GameSystemController& systems, const Board& board) : _systems(systems), _board(board) {}

  std::size_t Size() const { return _turns.size(); }
  IEntityDecorator& operator[](std::size_t place) const { return *_turns[place].Entity; }

  void Reserve(std::size_t size) { _turns.reserve(size); }
  void Append(IEntityDecorator& entity) { Insert(Size(), entity); }
  // Entities from that place on move back by one.
  void Insert(std::size_t place, IEntityDecorator& entity) {
    _turns.insert(_turns.begin() + static_cast<std::ptrdiff_t>(place), {&entity});
    _actorsBefore.clear();
  }

  // Whether the entity at that place acts on others and reaches the target.
  bool Reaches(std::size_t place, const IEntityDecorator& target) {
    Update();
    const std::uint32_t actor = _actorsBefore[place];
    return actor < _actorsBefore[place + 1] && IsInReach(_actors[actor], target.Spot());
  }
  // The first place, starting at `from`, whose entity reaches the target. Returns the queue's size if there is none.
  std::size_t FindWhoReaches(const IEntityDecorator& target, std::size_t from) {
    Update();
    const std::int32_t spot = target.Spot();
    for (auto actor = _actors.begin() + _actorsBefore[from]; actor != _actors.end(); ++actor) {
      if (IsInReach(*actor, spot)) return actor->Place;
    }
    return Size();
  }
  // The last such place, up to and including `place`.
  std::optional<std::size_t> FindLastWhoReaches(const IEntityDecorator& target, std::size_t place) {
    Update();
    const std::int32_t spot = target.Spot();
    for (auto end = _actors.begin() + _actorsBefore[place + 1]; end != _actors.begin(); --end) {
      if (IsInReach(end[-1], spot)) return end[-1].Place;
    }
    return std::nullopt;
  }
  // The only types that the entity at that place acts on; absent if it may act on all. Call it right after one of the
  // functions above.
  platform::Ptr<const EntityGroup> TargetsOf(std::size_t place) const { return _turns[place].Targets; }

 private:
  struct Turn {
    IEntityDecorator* Entity;
    const EntityGroup* Targets = nullptr;
    bool IsKnown = false;
    bool ActsOnOthers = false;
    bool ActsBeyondNeighbors = false;
  };
  // An entity that acts on others. The data that is needed for each target is stored together, for speed.
  struct Actor {
    const IEntityDecorator* Entity;
    std::int32_t Spot;
    std::uint32_t Place;
    bool ActsBeyondNeighbors;
  };

  static bool IsInReach(const Actor& actor, std::int32_t spot) {
    return IBoardContainer::AreBeside(actor.Spot, spot) || actor.ActsBeyondNeighbors ||
           actor.Entity->AdjacencyRequirementRemoved;
  }

  void Update() {
    if (_actorsBefore.empty() || _componentChanges != EntityGameComponentController::ChangesOfThread() ||
        _placements != _board.Placements()) {
      FindActors();
    }
  }
  [[gnu::noinline]] void FindActors();
  void GetToKnow(Turn& turn) const;

  GameSystemController& _systems;
  const Board& _board;
  platform::ScratchList<Turn> _turns;
  platform::ScratchList<Actor> _actors;
  // The number of actors before each place, and before the end; empty when it is out of date.
  platform::ScratchList<std::uint32_t> _actorsBefore;
  // The versions of the components and of the board for which the lists are valid.
  std::uint32_t _componentChanges = 0;
  std::uint32_t _placements = 0;
};

}  // namespace engine
