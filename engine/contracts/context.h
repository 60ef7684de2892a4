// Engine logic never reaches for a current run or player: every operation receives a context that names what it works
// on. A context lends things for the length of a request or of one activation, and is never kept.
//
// Contexts hold plain pointers and their accessors are not virtual, since every activation of a spin asks dozens of
// times. Asking an absent run or player for something throws.
#pragma once

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/game_container.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class Board;
class Game;
class IEntityDecorator;
class IGameComponent;
class IGameLogicController;
class IGameSpinContext;
class Player;
struct EventContainer;

// Any request: the services and the player.
class IContext {
 public:
  IContext(const IContext&) = delete;
  IContext& operator=(const IContext&) = delete;
  virtual ~IContext() = default;

  IGameContainer& Container() const { return *_container; }
  platform::Ptr<engine::Player> Player() const { return _player; }

 protected:
  IContext(IGameContainer& container, platform::Ptr<engine::Player> player) : _container(&container), _player(player) {}

  IGameContainer* _container;
  platform::Ptr<engine::Player> _player;
};

// A request in a run: also the run, and the container that collects what the client is to show.
class IGameContext : public IContext {
 public:
  platform::Ptr<engine::Game> Game() const { return _game; }
  platform::Ptr<EventContainer> EventsContainer() const { return _events; }

  // This same context as the one of an activation, absent outside spins. Content asks for every value it computes, so
  // this costs less than a cast.
  platform::Ptr<IGameSpinContext> AsSpinContext() const { return _spinContext; }

 protected:
  IGameContext(IGameContainer& container, platform::Ptr<engine::Game> game, platform::Ptr<engine::Player> player,
               platform::Ptr<EventContainer> events)
      : IContext(container, player), _game(game), _events(events) {}

  platform::Ptr<engine::Game> _game;
  platform::Ptr<EventContainer> _events;
  platform::Ptr<IGameSpinContext> _spinContext;
};

// One activation of a spin: who acts on whom, on which board, through which component.
class IGameSpinContext : public IGameContext {
 public:
  IGameLogicController& Logic() const { return *_logic; }
  platform::Ptr<IEntityDecorator> Source() const { return _source; }
  platform::Ptr<IEntityDecorator> Target() const { return _target; }
  platform::Ptr<engine::Board> Board() const { return _board; }
  platform::Ptr<const IGameComponent> ActiveComponent() const { return _activeComponent; }

  // The same activation for another source and target; an absent one stays as it is here.
  virtual IGameSpinContext& CreateNewContext(platform::Ptr<IEntityDecorator> newSource,
                                             platform::Ptr<IEntityDecorator> newTarget) const = 0;

  // Begins a new activation, with an id of its own.
  void SetActiveComponent(const IGameComponent& component);
  // Continues the activation of another context.
  void SetActiveComponent(const IGameSpinContext& spinContext) {
    _activeComponent = spinContext._activeComponent;
    _activation = spinContext._activation;
  }
  // The id that the events of this activation share; empty before the first component.
  platform::Guid ActiveComponentEventId() const;

  // A transformed entity takes the place of what it was.
  virtual void UpdateSourceAndTargetByEntityId(IEntityDecorator& newEntity) = 0;

 protected:
  explicit IGameSpinContext(IGameContainer& container) : IGameContext(container, nullptr, nullptr, nullptr) {
    _spinContext = this;
  }

  // Continues the parent's activation for another source and target; an absent one stays as it is there.
  void Continue(const IGameSpinContext& parent, platform::Ptr<IEntityDecorator> newSource,
                platform::Ptr<IEntityDecorator> newTarget) {
    _player = parent._player;
    _game = parent._game;
    _events = parent._events;
    _logic = parent._logic;
    _board = parent._board;
    SetActiveComponent(parent);
    _source = newSource ? newSource : parent._source;
    _target = newTarget ? newTarget : parent._target;
  }

  platform::Ptr<IGameLogicController> _logic;
  platform::Ptr<engine::Board> _board;
  platform::Ptr<const IGameComponent> _activeComponent;
  // Activations are counted; the count becomes a Guid only when an event asks for it.
  std::uint64_t _activation = 0;
  platform::Ptr<IEntityDecorator> _source;
  platform::Ptr<IEntityDecorator> _target;
};

// A value that content computes in a context: a number, a rarity, an entity, a group.
template <class TValue>
class IValueProvider : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual TValue Get(const IGameContext& context) const = 0;
};

}  // namespace engine
