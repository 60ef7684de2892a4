// Whose turn comes when in a spin. It grows while it is walked, and nothing ever leaves it.
#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/model/board/entity_decorator.h"
#include "platform/core/scratch_list.h"

namespace engine {

class ExecutionQueue {
 public:
  std::size_t Size() const { return _entities.size(); }
  IEntityDecorator& operator[](std::size_t place) const { return *_entities[place]; }

  void Reserve(std::size_t size) { _entities.reserve(size); }
  void Append(IEntityDecorator& entity) { Insert(Size(), entity); }
  // Those from that place on move back by one.
  void Insert(std::size_t place, IEntityDecorator& entity) {
    _entities.insert(_entities.begin() + static_cast<std::ptrdiff_t>(place), &entity);
    _nextActor.clear();
  }

  // The next entity, from a place on, that may act on others; the queue's size where there is none. A spin lets
  // everybody meet everybody, and most leave the others alone.
  std::size_t FindActorOnOthers(std::size_t from) {
    if (_nextActor.empty() || _componentChanges != EntityGameComponentController::ChangesOfThread()) FindActors();
    return _nextActor[from];
  }
  bool MayActOnOthers(std::size_t place) { return FindActorOnOthers(place) == place; }

 private:
  void FindActors();

  platform::ScratchList<IEntityDecorator*> _entities;
  platform::ScratchList<std::size_t> _nextActor;  // by place, with one for the end; empty when it has to be found anew
  std::uint32_t _componentChanges = 0;            // as of which it was found
};

}  // namespace engine
