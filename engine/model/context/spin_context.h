// Contexts of activations. In a spin every entity meets every other one, and each meeting has its own context. The spin
// keeps these contexts on the stack, as does other code that visits many entities. Contexts that are needed for longer
// come from a pool, so that creating one allocates no memory.
//
// Code that answers a request or simulates a spin must call ReclaimAllContexts() at the end. This ends all contexts
// from the pool, and the boards of contexts that were created outside of spins.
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
  // A context on the stack, not from the pool. It ends with the activation for which the caller creates it. Apart from
  // that it works like CreateNewContext.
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

  std::size_t _place = std::numeric_limits<std::size_t>::max();  // its index in the pool
};

// Only one thread may use it at a time. Each thread that simulates spins has its own.
class GameSpinContextProvider {
 public:
  explicit GameSpinContextProvider(IGameContainer& container) : _container(container) {}

  GameSpinContext& CreateNew(platform::Ptr<IGameLogicController> logic, platform::Ptr<Game> game,
                             platform::Ptr<IEntityDecorator> source, platform::Ptr<IEntityDecorator> target,
                             platform::Ptr<Board> board, platform::Ptr<Player> player,
                             platform::Ptr<EventContainer> events);

  GameSpinContext& CreateNew(const IGameSpinContext& parent, platform::Ptr<IEntityDecorator> newSource,
                             platform::Ptr<IEntityDecorator> newTarget);

  // Creates a context for work outside a spin. It has no source, no target, and an empty board of the run's size.
  GameSpinContext& CreateFromGameContext(const IGameContext& context, platform::Ptr<IGameLogicController> logic);

  // For an entity that is on no board. It lives as long as the contexts that may refer to it.
  IEntityDecorator& Keep(platform::Ref<IEntityDecorator> entity) { return *_entities.emplace_back(std::move(entity)); }

  // Returns a context before the end. Does nothing if it was returned already.
  void ReturnToPool(GameSpinContext& context);
  void ReclaimAllContexts();

 private:
  GameSpinContext& Claim();
  [[gnu::cold]] void Grow();

  IGameContainer& _container;
  // The contexts in use come first.
  std::vector<std::unique_ptr<GameSpinContext>> _contexts;
  std::size_t _claimedContexts = 0;
  std::forward_list<Board, platform::RecyclingAllocator<Board>> _boards;
  std::vector<platform::Ref<IEntityDecorator>> _entities;
};

}  // namespace engine
