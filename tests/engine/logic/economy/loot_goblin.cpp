/*
 * Follows a loot goblin through a run on a board of one cell: it joins when a stage starts, and is
 * later caught for its reward or about to escape. GoblinBench sets thresholds that are just met,
 * so that a test can break one by a small step. Tests about catching place the goblin themselves,
 * with the counter they need, instead of waiting for one to appear. Results are read from the
 * inventory, the input queue, the notifications and the player's resources.
 */
#include "engine/logic/systems/unique/loot_goblin.h"

#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/logic/economy/loot_goblin_service.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/model/notifications/run.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {
namespace {

using platform::TimeSpan;

// Pays a fixed amount, so that the number tells where loot came from: 9 is configured for new
// goblins, 5 belongs to one that a test places by hand.
struct Gems final : IPlayerReward {
  explicit Gems(std::int64_t amount) : Amount(amount) {}
  ConcreteRewards CreateConcreteRewards(const IGameContext&) const override {
    return {Make<RewardDTO>(RewardType::HardCurrency, Amount)};
  }
  std::vector<RewardType> GetAllRewardTypes() const override { return {RewardType::HardCurrency}; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  std::int64_t Amount;
};

// Every condition for a loot goblin to appear is just met.
struct GoblinBench : SpinBench {
  GoblinBench() : SpinBench({1, 1}) {
    // The members below are initialised before this body, so the goblin's symbol is already
    // defined when Load() runs.
    Load();
    Config.LootGoblinId = Make<ConstantEntityProvider>(Type.Id);
    Config.CapturingReward = Make<Gems>(9);
    Config.InitialCounterAmount = Config.AmountOfSpinsToAdd = Constant(3);
    Config.ContentLocker = UnlockedContentLocker::Instance();
    Config.MinimalStageIndexToAppear = Config.MinimalAmountOfSymbolsInInInventoryToAppear =
        Config.MinimalAmountOfSpinsInStageToAppear = Constant(0);
    Config.MinimalTimeBetweenAppearances = Config.MinimalTimeSincePlayerCreation = TimeSpan::FromHours(1);
    Config.ChanceToAppear = 1;
    // Both times lie exactly one hour back, which is the configured minimum. One second less is
    // already too early.
    Player.CreationTime = Clock.UnixTimeNow() - 3600;
    Player.LootGoblinData.LastAppearanceTimeUtc = Clock.Now - TimeSpan::FromHours(1);
  }

  // Whether a goblin appears is decided on this signal.
  void StartStage() { Get<GameSignalController>().SendSignal(NewStageStartedSignal{Context()}); }

  const SymbolEntityMetadata& Type = DefineSymbol(0, {Make<LootGoblinComponent>()});
  LootGoblinConfig& Config = Configure(&GameConfigMetadata::LootGoblinConfig);
};

TEST(LootGoblin, ComesWithItsCounterAndNeverTwice) {
  GoblinBench bench;
  bench.StartStage();
  const InstanceId id = bench.NotificationsOf<LootGoblinAppearedNotification>().at(0)->InstanceGoblinId;
  EXPECT_EQ(bench.Game->Inventory.GetSymbolByInstanceId(id)->Counter(), 3);
  EXPECT_EQ(bench.Game->LootGoblinData.value().Rewards.at(0)->Amount(), 9);
  EXPECT_EQ(bench.Player.LootGoblinData.LastAppearanceTimeUtc, bench.Clock.Now);

  // Two hours are more than has to pass between appearances, so it is not the clock that keeps a
  // second goblin away.
  bench.Clock.Now += TimeSpan::FromHours(2);
  bench.StartStage();
  EXPECT_EQ(bench.CountOwned(bench.Type), 1);
}

TEST(LootGoblin, AnyUnmetConditionKeepsItAway) {
  // Each obstacle breaks one condition on a bench of its own. Lambdas without captures convert to
  // plain function pointers, and the distance from the start of the array tells which case failed.
  void (*const obstacles[])(GoblinBench&) = {
      [](GoblinBench& bench) { ++bench.Player.CreationTime; },
      [](GoblinBench& bench) { *bench.Player.LootGoblinData.LastAppearanceTimeUtc += TimeSpan::FromSeconds(1); },
      [](GoblinBench& bench) { bench.Config.MinimalStageIndexToAppear = Constant(1); },
      [](GoblinBench& bench) {
        // The added slot holds no real symbol, so it must not count towards the minimum of 1.
        bench.Game->Inventory.AddEmptySymbol();
        bench.Config.MinimalAmountOfSymbolsInInInventoryToAppear = Constant(1);
      },
      [](GoblinBench& bench) { bench.Config.MinimalAmountOfSpinsInStageToAppear = Constant(1000); },
      [](GoblinBench& bench) { bench.Config.ChanceToAppear = 0; },
  };
  for (const auto& obstacle : obstacles) {
    GoblinBench bench;
    obstacle(bench);
    bench.StartStage();
    EXPECT_EQ(bench.CountOwned(bench.Type), 0) << "obstacle " << &obstacle - obstacles;
  }
}

TEST(LootGoblin, IsAboutToEscapeAfterTheLastSpinUnlessThatCatchesIt) {
  GoblinBench bench;
  Symbol& goblin = bench.Place({0, 0}, bench.Type);
  goblin.SetCounter(4);
  // This goblin carries its own reward of 5, and that is paid out below instead of the configured
  // 9.
  bench.Game->LootGoblinData = {Gems(5).CreateConcreteRewards(bench.Context()), bench.Type.Id, goblin.InstanceId};
  bench.Game->StageData.RemainingStageSpins = 1;
  bench.Spin();
  EXPECT_TRUE(bench.Queued().empty());

  bench.Game->StageData.RemainingStageSpins = 0;
  // No spins are left and the goblin is still uncaught, so its escape is queued, with the
  // configured 3 spins to add.
  bench.Spin();
  EXPECT_EQ(bench.Queued<LootGoblinEscapingInputState>().at(0)->AmountOfSpinsToAdd, 3);
  bench.Game->InputQueue.TryProgressToNextState();

  bench.Stake = 3;
  // If each spin took one from the counter, the 4 would now be at 1 and the goblin still free. The
  // stake of 3 makes this spin catch it.
  bench.Spin();
  EXPECT_TRUE(bench.Queued().empty());
  EXPECT_EQ(bench.CountOwned(bench.Type), 0);
  EXPECT_EQ(bench.Player.Resources.GetValueByType(MetaGameResourceType::HardCurrency), 5);
  EXPECT_EQ(bench.NotificationsOf<LootGoblinCaughtNotification>().size(), 1u);
}

TEST(LootGoblin, IsCaughtWithoutAnyLootInASimulatedSpin) {
  GoblinBench bench;
  bench.Place({0, 0}, bench.Type).SetCounter(1);
  // Switching events off makes the spin a simulated one. The goblin still leaves when its counter
  // runs out, but the player is paid nothing.
  bench.WritesEvents = false;
  bench.Spin();
  EXPECT_EQ(bench.CountOwned(bench.Type), 0);
  EXPECT_EQ(bench.Player.Resources.GetValueByType(MetaGameResourceType::HardCurrency), 0);
}

}  // namespace
}  // namespace engine
