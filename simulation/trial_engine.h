// An engine without a client, for measuring content. It has its own clock, and can use any folder of content.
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

// Prints errors and continues, because a single failed run among thousands doesn't affect a measurement.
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

  // Waits for the answer of a request.
  template <class T>
  T operator()(platform::Task<T> answer) {
    return Loop.RunUntil(std::move(answer));
  }
  void LogIn();
  void ForgetPlayer();

  // The current state of the player and the run. ReturnTo() restores it as often as needed, each time with another
  // seed.
  struct Moment {
    platform::Ref<engine::Player> Player;
    platform::Ref<engine::Game> Game;
  };
  Moment Remember();
  void ReturnTo(const Moment& moment, std::int32_t seed);

  // ---- Simulations on copies of the run, which don't change the run itself

  std::int64_t GainOfNextSpin(std::int32_t seed) { return _copies->ExecuteSpin(seed, Player(), Game()); }
  // The share of random seeds with which the next spin pays what the stage still costs.
  double ChanceToPayStage(std::int32_t seed);
  // The average gain of the next spins after a change to the run. With the same seed, all changes are compared with the
  // same random numbers.
  double GainAfter(platform::FunctionRef<void(const GameContext&)> change, int spins, int tries, std::int32_t seed);

 private:
  std::int64_t GainOnCopy(platform::FunctionRef<void(const GameContext&)> change, int spins, std::int32_t seed);

  std::unique_ptr<LightWeightSpinContainer> _copies;
};

}  // namespace engine
