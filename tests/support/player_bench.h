// A player in a request, with a clock to turn and a log to look at.
#pragma once

#include "engine/contracts/context.h"
#include "engine/model/player/player.h"
#include "tests/support/test_clock.h"

namespace engine {

struct PlayerBench {
  PlayerBench() { Container.Container().RegisterInstance<ITimeUtils>(Clock); }

  struct Services final : IGameContainer {};
  struct PlayerContext final : IGameContext {
    PlayerContext(IGameContainer& container, engine::Player& player)
        : IGameContext(container, nullptr, player, nullptr) {}
  };

  Services Container;
  TestClock Clock{platform::DateTime::Utc(2024, 2, 28, 23, 59)};
  RecordedDebug Debug;
  platform::Ref<engine::Player> Player = platform::Make<engine::Player>();
  PlayerContext Context{Container, *Player};
};

}  // namespace engine
