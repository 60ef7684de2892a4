/*
 * Supplies what activation events are made of: target lists without absent entries, the source
 * that identifies the acting component, and contexts that buffer events.
 */
#include "engine/logic/systems/base/component_events.h"

#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/spin_context.h"

namespace engine {

void EventTargets::Add(std::vector<InstanceId>& list, platform::Ptr<const IEntityDecorator> entity) {
  if (entity) list.push_back(entity->InstanceId());
}

void EventTargets::Add(std::vector<SimpleVector2Int>& list, platform::Ptr<const IBoardContainer> cell) {
  if (cell && cell->Position()) list.push_back(*cell->Position());
}

EntityEventSourceContext CreateActivationSource(const IGameSpinContext& context, const IGameComponent& component) {
  return {context.ActiveComponentEventId(), context.Source()->InstanceId(), component.Id};
}

// The returned context writes into this container's own list, so it must not be used after the
// container is gone.
IGameSpinContext& TemporaryEventContainer::CreateContext(platform::Ptr<IEntityDecorator> target) {
  IGameSpinContext& buffered = _context.Container().GetInstance<GameSpinContextProvider>().CreateNew(
      _context.Logic(), _context.Game(), _context.Source(), target ? target : _context.Target(), _context.Board(),
      _context.Player(), _events);
  // CreateActivationSource reads the active event id from the context, so buffered events need it
  // copied to name the same activation.
  buffered.SetActiveComponent(_context);
  return buffered;
}

void TemporaryEventContainer::Flush() {
  if (_context.EventsContainer()) _context.EventsContainer()->Events.AddRange(_events.Events.Items());
  _events.Events.Clear();
}

}  // namespace engine
