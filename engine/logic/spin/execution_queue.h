// Whose turn comes when in a spin. It grows while it is walked, and nothing ever leaves it.
//
// It also knows who acts on whom. A spin lets everybody meet everybody, and nearly always nothing comes of it: some
// leave the others alone, and of the rest most act on neighbours only, and there on a few kinds.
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
  // Those from that place on move back by one.
  void Insert(std::size_t place, IEntityDecorator& entity) {
    _turns.insert(_turns.begin() + static_cast<std::ptrdiff_t>(place), {&entity});
    _actorsBefore.clear();
  }

  // Whether the entity at that place acts on others and reaches this one.
  bool Reaches(std::size_t place, const IEntityDecorator& target) {
    Update();
    const std::uint32_t actor = _actorsBefore[place];
    return actor < _actorsBefore[place + 1] && IsInReach(_actors[actor], target.Spot());
  }
  // The first one, from a place on, of whom that is true; the queue's size where there is none.
  std::size_t FindWhoReaches(const IEntityDecorator& target, std::size_t from) {
    Update();
    const std::int32_t spot = target.Spot();
    for (auto actor = _actors.begin() + _actorsBefore[from]; actor != _actors.end(); ++actor) {
      if (IsInReach(*actor, spot)) return actor->Place;
    }
    return Size();
  }
  // The last one, up to a place.
  std::optional<std::size_t> FindLastWhoReaches(const IEntityDecorator& target, std::size_t place) {
    Update();
    const std::int32_t spot = target.Spot();
    for (auto end = _actors.begin() + _actorsBefore[place + 1]; end != _actors.begin(); --end) {
      if (IsInReach(end[-1], spot)) return end[-1].Place;
    }
    return std::nullopt;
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
  // Who acts on others. All that is asked of each for every target lies together.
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
  platform::ScratchList<std::uint32_t> _actorsBefore;  // how many, for each place and the end; empty when out of date
  // As of which all this is known.
  std::uint32_t _componentChanges = 0;
  std::uint32_t _placements = 0;
};

}  // namespace engine
