// An engine without a client, for measuring content: on a clock of its own, with any folder of content.
#pragma once

#include <iostream>
#include <memory>

#include "engine/api/game_api.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/trials/spin_container.h"
#include "engine/model/context/game_context.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/async/main_loop.h"
#include "platform/core/function_ref.h"

namespace engine {

// An error is worth a look, but one run in thousands doesn't spoil a measurement.
class TrialDebug final : public IDebug {
 public:
  void Log(std::string_view text, DebugMessageType type) override {
    if (type >= DebugMessageType::Error) std::cerr << std::string(text) + '\n';
  }
  void Log(const std::exception& failure) override {
    Log(platform::DescribeException(failure), DebugMessageType::Exception);
  }
};

class TrialClock final : public ITimeUtils {
 public:
  using ITimeUtils::ITimeUtils;
  platform::DateTime GetCurrentUtcDateTime() const override { return Now; }

  platform::DateTime Now = platform::DateTime::Utc(2024, 2, 28, 8, 0);
};

class TrialEngine {
 public:
  explicit TrialEngine(const GameMetadataInitData& content);

  TrialDebug Debug;
  TrialClock Clock{Debug};
  RandomProvider Random;
  platform::MainLoop Loop;
  DefaultGameContainer Services;
  std::unique_ptr<GameApi> Api;

  template <class Service>
  Service& Get() {
    return Services.GetInstance<Service>();
  }
  const GameMetadataController& Content() { return Get<GameMetadataController>(); }
  engine::Player& Player();
  engine::Game& Game();
  GameContext Context();

  // Waits for the answer.
  template <class T>
  T operator()(platform::Task<T> answer) {
    return Loop.RunUntil(std::move(answer));
  }
  void LogIn();
  void ForgetPlayer();

  // The player and the run as they are now, to which one can return as often as one likes, each time with other luck.
  struct Moment {
    platform::Ref<engine::Player> Player;
    platform::Ref<engine::Game> Game;
  };
  Moment Remember();
  void ReturnTo(const Moment& moment, std::int32_t seed);

  // ---- On copies of the run, which leave nothing behind

  std::int64_t GainOfNextSpin(std::int32_t seed) { return _copies->ExecuteSpin(seed, Player(), Game()); }
  // The share of fair deals in which the next spin pays what the stage still lacks.
  double ChanceToPayStage(std::int32_t seed);
  // What the next spins gain on average after a change to the run. The same seed deals the same luck to all changes.
  double GainAfter(platform::FunctionRef<void(const GameContext&)> change, int spins, int tries, std::int32_t seed);

 private:
  std::int64_t GainOnCopy(platform::FunctionRef<void(const GameContext&)> change, int spins, std::int32_t seed);

  std::unique_ptr<LightWeightSpinContainer> _copies;
};

}  // namespace engine
