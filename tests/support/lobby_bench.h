// A logged-in player between runs, who has reached every feature there.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "tests/support/api_bench.h"

namespace engine {

struct LobbyBench : ApiBench {
  // A test that sets up content or services does so before it enters.
  void Enter(std::int32_t level = 10) {
    if (!Get<IGameDataAccess>().GetPlayerState()) LogIn();
    Player().Progress.XpData.Level = level;
    // Some things wait for runs, and others for days.
    Player().Progress.StatisticsTracker.GamesPlayed = static_cast<std::uint32_t>(level);
    Player().CreationTime = Clock.UnixTimeNow() - std::int64_t{level} * 24 * 3600;
    Get<GameSignalController>().SendSignal(PlayerLoggedInSignal{Context()});
    Wait({});
  }

  // Lets the time pass, and the engine notice it.
  platform::Ref<RefreshPlayerDataResponse> Wait(platform::TimeSpan time) {
    Clock.Now += time;
    return (*this)(Api.RefreshPlayerData({}));
  }

  // With a real spin, after which the run waits for whatever follows its stage.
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

// Of what ExpectRefused returns: one problem, with that text in it.
inline auto Logged(const std::string& text) { return testing::ElementsAre(testing::HasSubstr(text)); }

}  // namespace engine
