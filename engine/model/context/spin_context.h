// Contexts of activations. Every entity meets every other one in a spin, and each meeting has a context of its own. The
// spin keeps those on its stack, as do others that visit many entities; whoever needs one for longer takes it from a
// pool, so that making one allocates nothing.
//
// Whoever answers a request, or simulates a spin, calls ReclaimAllContexts() when it is over: all contexts that the
// pool handed out, and the boards of those made outside of spins, end there.
#pragma once

#include <forward_list>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/model/board/board.h"
#include "platform/core/recycled.h"

namespace engine {

class GameSpinContextProvider;

class GameSpinContext final : public IGameSpinContext, public platform::Recycled {
 public:
  GameSpinContext(IGameContainer& container, std::size_t place) : IGameSpinContext(container), _place(place) {}
  // Of no pool: it ends with the activation for which the caller makes it. Else like CreateNewContext.
  GameSpinContext(const IGameSpinContext& parent, platform::Ptr<IEntityDecorator> source,
                  platform::Ptr<IEntityDecorator> target)
      : IGameSpinContext(parent.Container()) {
    Continue(parent, source, target);
  }

  IGameSpinContext& CreateNewContext(platform::Ptr<IEntityDecorator> newSource,
                                     platform::Ptr<IEntityDecorator> newTarget) const override;
  void UpdateSourceAndTargetByEntityId(IEntityDecorator& newEntity) override;

  std::string ToString() const;

 private:
  friend class GameSpinContextProvider;

  void Reset(platform::Ptr<IGameLogicController> logic, platform::Ptr<engine::Game> game,
             platform::Ptr<IEntityDecorator> source, platform::Ptr<IEntityDecorator> target,
             platform::Ptr<engine::Board> board, platform::Ptr<engine::Player> player,
             platform::Ptr<EventContainer> events);

  std::size_t _place = std::numeric_limits<std::size_t>::max();  // in the pool
};

// Used by one thread at a time; each worker that simulates spins has its own.
class GameSpinContextProvider {
 public:
  explicit GameSpinContextProvider(IGameContainer& container) : _container(container) {}

  GameSpinContext& CreateNew(platform::Ptr<IGameLogicController> logic, platform::Ptr<Game> game,
                             platform::Ptr<IEntityDecorator> source, platform::Ptr<IEntityDecorator> target,
                             platform::Ptr<Board> board, platform::Ptr<Player> player,
                             platform::Ptr<EventContainer> events);

  GameSpinContext& CreateNew(const IGameSpinContext& parent, platform::Ptr<IEntityDecorator> newSource,
                             platform::Ptr<IEntityDecorator> newTarget);

  // For work outside a spin: no source, no target, and an empty board of the run's size.
  GameSpinContext& CreateFromGameContext(const IGameContext& context, platform::Ptr<IGameLogicController> logic);

  // For an entity that is on no board: it lives as long as the contexts that may name it.
  IEntityDecorator& Keep(platform::Ref<IEntityDecorator> entity) { return *_entities.emplace_back(std::move(entity)); }

  // Gives one back early. One that is back already is left alone.
  void ReturnToPool(GameSpinContext& context);
  void ReclaimAllContexts();

 private:
  GameSpinContext& Claim();
  [[gnu::cold]] void Grow();

  IGameContainer& _container;
  // The ones handed out stand in front.
  std::vector<std::unique_ptr<GameSpinContext>> _contexts;
  std::size_t _claimedContexts = 0;
  std::forward_list<Board, platform::RecyclingAllocator<Board>> _boards;
  std::vector<platform::Ref<IEntityDecorator>> _entities;
};

}  // namespace engine
