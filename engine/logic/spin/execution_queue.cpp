#include "engine/logic/spin/execution_queue.h"

#include "engine/model/enumerations/entity_types.h"

namespace engine {

void ExecutionQueue::FindActors() {
  _componentChanges = EntityGameComponentController::ChangesOfThread();
  _nextActor.resize(Size() + 1);
  std::size_t next = Size();
  _nextActor[next] = next;
  for (std::size_t place = Size(); place-- > 0;) {
    if (_entities[place]->Components().MayActIn(ComponentLifecycleType::Other)) next = place;
    _nextActor[place] = next;
  }
}

}  // namespace engine
