// Whose turn comes when in a spin. It grows while it is walked, and nothing ever leaves it.
//
// It also knows who acts on whom. A spin lets everybody meet everybody, and for most that ends here: some leave the
// others alone, and of the rest most act on their neighbours only.
#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

class ExecutionQueue {
 public:
  explicit ExecutionQueue(IGameSystemsController& systems) : _systems(systems) {}

  std::size_t Size() const { return _entities.size(); }
  IEntityDecorator& operator[](std::size_t place) const { return *_entities[place]; }

  void Reserve(std::size_t size) { _entities.reserve(size); }
  void Append(IEntityDecorator& entity) { Insert(Size(), entity); }
  // Those from that place on move back by one.
  void Insert(std::size_t place, IEntityDecorator& entity) {
    _entities.insert(_entities.begin() + static_cast<std::ptrdiff_t>(place), &entity);
    _reaches.clear();
  }

  // Whether the entity at that place acts on the target, unless one of them has left.
  bool ActsOn(std::size_t place, const IEntityDecorator& target) {
    FindReaches();
    return _reaches[place].NextActor == place && Reaches(place, target);
  }
  // The next one, from a place on, of whom that is true; the queue's size where there is none.
  std::size_t FindActorOn(const IEntityDecorator& target, std::size_t from) {
    FindReaches();
    std::size_t place = _reaches[from].NextActor;
    while (place < Size() && !Reaches(place, target)) place = _reaches[place + 1].NextActor;
    return place;
  }

 private:
  struct Reach {
    std::uint32_t NextActor;  // from this place on
    bool IsWholeBoard;
  };

  bool Reaches(std::size_t place, const IEntityDecorator& target) const {
    const IEntityDecorator& entity = *_entities[place];
    return _reaches[place].IsWholeBoard || entity.AdjacencyRequirementRemoved || entity.IsAdjacentTo(target);
  }

  void FindReaches() {
    if (_reaches.empty() || _componentChanges != EntityGameComponentController::ChangesOfThread()) FindReachesAnew();
  }
  [[gnu::noinline]] void FindReachesAnew();

  IGameSystemsController& _systems;
  platform::ScratchList<IEntityDecorator*> _entities;
  platform::ScratchList<Reach> _reaches;  // by place, with one for the end; empty when they have to be found anew
  std::uint32_t _componentChanges = 0;    // as of which they were found
};

}  // namespace engine
