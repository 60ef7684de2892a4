// The engine has no global run or player: every operation gets a context with everything that it works on. A context is
// valid for one request or one activation, and must not be stored.
//
// Contexts contain plain pointers, and their accessors are not virtual, because every activation in a spin calls them
// dozens of times. Using an absent run or player throws.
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

// The context of any request: the services and the player.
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

// The context of a request in a run. It also contains the run, and the container for events that the client will show.
class IGameContext : public IContext {
 public:
  platform::Ptr<engine::Game> Game() const { return _game; }
  platform::Ptr<EventContainer> EventsContainer() const { return _events; }

  // Returns this context as a spin context, or nothing outside of spins. It is faster than a cast, because content
  // calls it for every value that it computes.
  platform::Ptr<IGameSpinContext> AsSpinContext() const { return _spinContext; }

 protected:
  IGameContext(IGameContainer& container, platform::Ptr<engine::Game> game, platform::Ptr<engine::Player> player,
               platform::Ptr<EventContainer> events)
      : IContext(container, player), _game(game), _events(events) {}

  platform::Ptr<engine::Game> _game;
  platform::Ptr<EventContainer> _events;
  platform::Ptr<IGameSpinContext> _spinContext;
};

// The context of one activation in a spin: the source, the target, the board and the active component.
class IGameSpinContext : public IGameContext {
 public:
  IGameLogicController& Logic() const { return *_logic; }
  platform::Ptr<IEntityDecorator> Source() const { return _source; }
  platform::Ptr<IEntityDecorator> Target() const { return _target; }
  platform::Ptr<engine::Board> Board() const { return _board; }
  platform::Ptr<const IGameComponent> ActiveComponent() const { return _activeComponent; }

  // Returns a context of the same activation with another source and target. If one is absent, the current one is kept.
  virtual IGameSpinContext& CreateNewContext(platform::Ptr<IEntityDecorator> newSource,
                                             platform::Ptr<IEntityDecorator> newTarget) const = 0;

  // Starts a new activation with its own id.
  void SetActiveComponent(const IGameComponent& component);
  // Continues the activation of another context.
  void SetActiveComponent(const IGameSpinContext& spinContext) {
    _activeComponent = spinContext._activeComponent;
    _activation = spinContext._activation;
  }
  // The id that all events of this activation have. Empty before the first component is active.
  platform::Guid ActiveComponentEventId() const;

  // Replaces a transformed entity by its new form.
  virtual void UpdateSourceAndTargetByEntityId(IEntityDecorator& newEntity) = 0;

 protected:
  explicit IGameSpinContext(IGameContainer& container) : IGameContext(container, nullptr, nullptr, nullptr) {
    _spinContext = this;
  }

  // Continues the parent's activation with another source and target. If one is absent, the parent's is kept.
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
  // The number of the activation. It is converted to a Guid only when an event needs it, because that is slower.
  std::uint64_t _activation = 0;
  platform::Ptr<IEntityDecorator> _source;
  platform::Ptr<IEntityDecorator> _target;
};

// A value that content computes with a context: a number, a rarity, an entity or a group.
template <class TValue>
class IValueProvider : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual TValue Get(const IGameContext& context) const = 0;
};

}  // namespace engine
