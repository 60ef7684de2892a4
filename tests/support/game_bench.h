// A whole engine with the game's own content, a new player and a run.
//
//   GameBench bench;
//   bench.Configure(&GameConfigMetadata::Revive).ReviveEntries.Values.clear();
//   bench.Get<GameStateController>().ProcessPostSpinState(bench.Context());
#pragma once

#include "engine/foundations/signals.h"
#include "engine/model/context/game_context.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/function_ref.h"
#include "tests/support/engine_bench.h"

namespace engine {

class GameBench : public EngineBench {
 public:
  // The run is in the first world of the first hero. It owns nothing and waits for nothing.
  GameBench();

  engine::Player Player;
  platform::Ref<engine::Game> Game;
  EventContainer Events;

  void Load();

  // Replaces the run by a new one of the first hero, as a player gets it: it waits for its first relic pick. Without
  // `worldId`, it is in the same world as the run before.
  void StartRun(std::optional<platform::Guid> worldId = {});
  // Does what the engine does after each answer of the player: it drops the current state, and the run moves on until
  // it waits again.
  void FinishRequest();

  GameContext Context() { return GameContext(Services, Game, Player, Events); }
  // `Send<GameOverSignal>(true)`: the bench's context, then the signal's other members.
  template <class Signal, class... Members>
  void Send(Members&&... members) {
    Get<GameSignalController>().SendSignal(Signal{Context(), std::forward<Members>(members)...});
  }

  template <class Event>
  std::vector<platform::Ptr<const Event>> EventsOf() const {
    return AllOf<Event>(Events.Events.Items());
  }

  // All notifications that the player has got so far.
  template <class Notification>
  std::vector<platform::Ptr<const Notification>> NotificationsOf() {
    CollectNotifications();
    return AllOf<Notification>(_notifications.Items());
  }

  // The states that the run waits for, beginning with the current one.
  template <class State = IGameInputState>
  std::vector<platform::Ptr<const State>> Queued() const {
    return AllOf<State>(Game->InputQueue.Query([](const IGameInputState&) { return true; }));
  }

  // Adds a plain common symbol to content, after `setUp` has changed it, and puts one of it into the inventory.
  Symbol& OwnNewSymbol(platform::FunctionRef<void(SymbolEntityMetadata&)> setUp = [](SymbolEntityMetadata&) {});

 private:
  void CollectNotifications();

  AppendOnlyList<platform::Ref<INotification>> _notifications;
};

}  // namespace engine
