// A run and its player, with the services that their rules ask for.
//
//   RunBench run;
//   run.Player.Progress.XpData.Level = 3;
//   EXPECT_TRUE(conditional.IsConditionalMet(run.Context));
#pragma once

#include "engine/contracts/context.h"
#include "engine/foundations/module.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "tests/support/test_clock.h"

namespace engine {

struct RunBench {
  DefaultGameContainer Services;
  RecordedDebug Debug;
  TestClock Clock{platform::DateTime::Utc(2024, 2, 28, 23, 59)};
  engine::Game Game;
  engine::Player Player;
  struct OwnContext final : IGameContext {
    explicit OwnContext(RunBench& run) : IGameContext(run.Services, run.Game, run.Player, nullptr) {}
  } Context{*this};

  RunBench() {
    RegisterSignalDispatcher(Services);
    Services.Container().RegisterInstance<IDebug>(Debug);
    Services.Container().RegisterInstance<ITimeUtils>(Clock);
  }
};

}  // namespace engine
