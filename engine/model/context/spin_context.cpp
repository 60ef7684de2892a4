/*
 * Hands out contexts from a pool, which is one array with a count: the slots below the count are
 * in use, the others are free. Claim() takes the first free slot, and Reset() or Continue() then
 * fills it. ReturnToPool() moves one context behind the count, and ReclaimAllContexts() frees them
 * all at once without deleting them. A freed context still exists and will be filled again for
 * another caller, so nobody may hold on to it.
 */
#include "engine/model/context/spin_context.h"

#include <fmt/format.h>

#include "engine/model/board/entity_decorator.h"
#include "engine/model/run/game.h"

namespace engine {

void GameSpinContext::Reset(platform::Ptr<IGameLogicController> logic, platform::Ptr<engine::Game> game,
                            platform::Ptr<IEntityDecorator> source, platform::Ptr<IEntityDecorator> target,
                            platform::Ptr<engine::Board> board, platform::Ptr<engine::Player> player,
                            platform::Ptr<EventContainer> events) {
  _logic = logic;
  _game = game;
  _source = source;
  _target = target;
  _board = board;
  _player = player;
  _events = events;
  // A context from the pool may have served before, so these two are cleared as well, or the
  // earlier activation would show through.
  _activeComponent = nullptr;
  _activation = 0;
}

IGameSpinContext& GameSpinContext::CreateNewContext(platform::Ptr<IEntityDecorator> newSource,
                                                    platform::Ptr<IEntityDecorator> newTarget) const {
  return Container().GetInstance<GameSpinContextProvider>().CreateNew(*this, newSource, newTarget);
}

void GameSpinContext::UpdateSourceAndTargetByEntityId(IEntityDecorator& newEntity) {
  // Compares the ids of the entities, not the wrappers, because one entity can have several
  // wrappers. If it is both source and target, both are replaced.
  const auto isReplaced = [&newEntity](platform::Ptr<IEntityDecorator> entity) {
    return entity && entity->WrappedEntity().InstanceId == newEntity.WrappedEntity().InstanceId;
  };
  if (isReplaced(_source)) _source = newEntity;
  if (isReplaced(_target)) _target = newEntity;
}

std::string GameSpinContext::ToString() const {
  return fmt::format("{}: {}, {}: {}", "Source", _source ? _source->ToString() : "", "Target",
                     _target ? _target->ToString() : "");
}

GameSpinContext& GameSpinContextProvider::CreateNew(platform::Ptr<IGameLogicController> logic, platform::Ptr<Game> game,
                                                    platform::Ptr<IEntityDecorator> source,
                                                    platform::Ptr<IEntityDecorator> target, platform::Ptr<Board> board,
                                                    platform::Ptr<Player> player,
                                                    platform::Ptr<EventContainer> events) {
  GameSpinContext& context = Claim();
  context.Reset(logic, game, source, target, board, player, events);
  return context;
}

GameSpinContext& GameSpinContextProvider::CreateNew(const IGameSpinContext& parent,
                                                    platform::Ptr<IEntityDecorator> newSource,
                                                    platform::Ptr<IEntityDecorator> newTarget) {
  GameSpinContext& context = Claim();
  context.Continue(parent, newSource, newTarget);
  return context;
}

GameSpinContext& GameSpinContextProvider::Claim() {
  if (_claimedContexts == _contexts.size()) Grow();
  return *_contexts[_claimedContexts++];
}

void GameSpinContextProvider::Grow() {
  // The size before the push is the index of the new slot, as _place must be. Earlier contexts
  // keep their addresses when the array grows, because it holds only pointers to them.
  _contexts.push_back(std::make_unique<GameSpinContext>(_container, _contexts.size()));
}

GameSpinContext& GameSpinContextProvider::CreateFromGameContext(const IGameContext& context,
                                                                platform::Ptr<IGameLogicController> logic) {
  platform::Ptr<Board> board;
  // The list does not move its elements when it grows, so boards of earlier contexts stay valid.
  // Without a run there is no board.
  if (context.Game()) board = _boards.emplace_front(context.Game()->BoardSize, 1);
  return CreateNew(logic, context.Game(), nullptr, nullptr, board, context.Player(), context.EventsContainer());
}

void GameSpinContextProvider::ReturnToPool(GameSpinContext& context) {
  // A free context has a place at or above the count. So does a context on the stack, whose place
  // is the largest number.
  if (context._place >= _claimedContexts) return;
  --_claimedContexts;
  // The last context in use fills the gap. With places 0, 1 and 2 in use, returning 0 lowers the
  // count to 2 and swaps slots 0 and 2.
  std::swap(_contexts[context._place], _contexts[_claimedContexts]);
  // context._place is still the old index here, so this finds the context that was moved into the
  // gap.
  std::swap(_contexts[context._place]->_place, context._place);
}

void GameSpinContextProvider::ReclaimAllContexts() {
  _claimedContexts = 0;
  _boards.clear();
  _entities.clear();
}

}  // namespace engine
