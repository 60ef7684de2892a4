// A logged-in player who is in no run, and has unlocked every feature outside runs.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "tests/support/api_bench.h"

namespace engine {

struct LobbyBench : ApiBench {
  // Logs the player in and unlocks the features. A test that changes content or services does so before this call.
  void Enter(std::int32_t level = 10) {
    if (!Get<IGameDataAccess>().GetPlayerState()) LogIn();
    Player().Progress.XpData.Level = level;
    // Some features unlock after a number of runs, and others after a number of days.
    Player().Progress.StatisticsTracker.GamesPlayed = static_cast<std::uint32_t>(level);
    Player().CreationTime = Clock.UnixTimeNow() - std::int64_t{level} * 24 * 3600;
    Get<GameSignalController>().SendSignal(PlayerLoggedInSignal{Context()});
    Wait({});
  }

  // Moves the clock on, and lets the engine notice it.
  platform::Ref<RefreshPlayerDataResponse> Wait(platform::TimeSpan time) {
    Clock.Now += time;
    return (*this)(Api.RefreshPlayerData({}));
  }

  // Completes the stage with a real spin. Then the run waits for whatever follows the stage.
  void CompleteStage() {
    Game().StageData.Balance = 1'000'000;
    ASSERT_EQ((*this)(Api.Spin({1}))->Result, ResponseResultType::Ok);
  }

  std::int64_t Gems() { return Player().Resources.GetValueByType(MetaGameResourceType::HardCurrency); }
  std::int64_t Coins() { return Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency); }
  void AddGems(std::int64_t amount) { Player().Resources.TryToAdd(MetaGameResourceType::HardCurrency, amount); }
  void AddCoins(std::int64_t amount) { Player().Resources.TryToAdd(MetaGameResourceType::SoftCurrency, amount); }

  static std::vector<std::int64_t> AmountsOf(const ConcreteRewards& rewards) {
    std::vector<std::int64_t> amounts;
    for (const auto& reward : rewards) amounts.push_back(reward->Amount());
    return amounts;
  }
};

// Matches the result of ExpectRefused if it is a single problem that contains this text.
inline auto Logged(const std::string& text) { return testing::ElementsAre(testing::HasSubstr(text)); }

}  // namespace engine
