// A whole engine with the game's own content, a new player and a run.
//
//   GameBench bench;
//   bench.Configure(&GameConfigMetadata::Revive).ReviveEntries.Values.clear();
//   bench.Get<GameStateController>().ProcessPostSpinState(bench.Context());
#pragma once

#include <string_view>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/context/game_context.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/notifications/notification.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/function_ref.h"
#include "tests/support/test_clock.h"

namespace engine {

// Read once for all tests, so nothing in it may be changed.
const GameMetadataInitData& OwnContent();

class GameBench {
 public:
  // The run is as good as empty: the first hero's first world, and nothing owned or queued.
  GameBench();

  RecordedDebug Debug;
  TestClock Clock{platform::DateTime::Utc(2024, 2, 28, 12, 0)};
  RandomProvider Random;  // seeded
  // A test may add records or replace them, and then calls Load().
  GameMetadataInitData Content = OwnContent();
  engine::Player Player;
  platform::Ref<engine::Game> Game;
  EventContainer Events;
  // Until a service has been asked for, a test may register another in its place.
  DefaultGameContainer Services;

  void Load();

  // Replaces the run by a real one of the first hero, as a player gets it: it waits for its first relic pick. Without a
  // world, in the one that the bench's run is in.
  void StartRun(std::optional<platform::Guid> worldId = {});
  // What follows every answer of the player: the current state is dropped, and the run moves on until it waits again.
  void FinishRequest();

  // A copy of one section of the configuration, which takes its place in this bench.
  template <class Section>
  Section& Configure(platform::Ref<const Section> GameConfigMetadata::* section) {
    const auto copy = platform::Make<Section>(*((*_config).*section));
    (*_config).*section = copy;
    return *copy;
  }

  template <class Service>
  Service& Get() {
    return Services.GetInstance<Service>();
  }

  GameContext Context() { return GameContext(Services, Game, Player, Events); }

  // Of the symbol or relic with that name.
  platform::Guid IdOf(std::string_view name);

  template <class Event>
  std::vector<platform::Ptr<const Event>> EventsOf() const {
    return AllOf<Event>(Events.Events.Items());
  }

  // All that the player has been told so far.
  template <class Notification>
  std::vector<platform::Ptr<const Notification>> NotificationsOf() {
    CollectNotifications();
    return AllOf<Notification>(_notifications.Items());
  }

  // What the run waits for, head first.
  template <class State = IGameInputState>
  std::vector<platform::Ptr<const State>> Queued() const {
    return AllOf<State>(Game->InputQueue.Query([](const IGameInputState&) { return true; }));
  }

  // Adds a plain common symbol, as `setUp` changes it, to content, and one of it to the inventory.
  Symbol& OwnNewSymbol(platform::FunctionRef<void(SymbolEntityMetadata&)> setUp = [](SymbolEntityMetadata&) {});

 private:
  template <class T, class List>
  static std::vector<platform::Ptr<const T>> AllOf(const List& list) {
    std::vector<platform::Ptr<const T>> found;
    for (const auto& element : list) {
      if (const auto match = platform::As<const T>(element)) found.push_back(match);
    }
    return found;
  }

  void CollectNotifications();

  AppendOnlyList<platform::Ref<INotification>> _notifications;
  platform::Ref<GameConfigMetadata> _config;
};

}  // namespace engine
