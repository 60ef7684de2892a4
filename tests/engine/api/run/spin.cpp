/*
 * Sends requests to start runs and to spin through the API of a bench, and checks both the reply
 * and the game behind it. Each test builds its own ApiBench, and most then start a run. Calling
 * the bench with a reply gives the response, while ExpectRefused takes a lambda that sends the
 * request and gives back what was logged. Stakes, spins and balances are written straight into the
 * game, which has to happen before the request that reads them.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/contracts/scratch_context.h"
#include "engine/dto/board_gain.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/context/spin_context.h"
#include "engine/model/events/game_events.h"
#include "tests/support/api_bench.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::ElementsAre;
using enum ResponseResultType;

TEST(NewGame, ANewPlayerIsLedIntoTheTutorialAndFindsTheSameRunAgain) {
  ApiBench bench;
  EXPECT_FALSE(bench.LogIn()->Game);
  // The id is freshly made, so no content has it. A new player still lands in the tutorial world.
  const auto first = bench(bench.Api.SetActiveGameToEventGame({platform::Guid::New(), HeroType::StartingHero}));
  EXPECT_EQ(first->Game->WorldId, bench.Content.GameConfig->TutorialConfig->TutorialWorldId);
  EXPECT_TRUE(platform::Is<PreRelicPickInputState>(first->InputState));
  EXPECT_TRUE(first->Player->GameRunsOverviewDto.GetCurrentlyActiveGameOverview());

  // Asking again, logging in and refreshing all have to find the state that is already waiting. A
  // second state in the queue would show in the count below.
  EXPECT_EQ(bench(bench.Api.SetActiveGameToHeroGame({HeroType::StartingHero}))->InputState, first->InputState);
  EXPECT_EQ(bench.LogIn()->InputState, first->InputState);
  EXPECT_EQ(bench(bench.Api.RefreshState())->InputState, first->InputState);
  EXPECT_EQ(bench.Game().InputQueue.Count(), 1u);
}

TEST(NewGame, NeedsAnUnlockedHeroAndAWorld) {
  ApiBench bench;
  bench.StartRun();
  const auto start = [&](HeroType hero) { return [&, hero] { return bench.Api.SetActiveGameToHeroGame({hero}); }; };
  EXPECT_THAT(bench.ExpectRefused(Fail, start(HeroType::Knight)),
              ElementsAre("Error: Attempted to start a game for a locked hero Knight"));
  bench.ExpectRefused(Fail, start(HeroType{77}));
  // The same request succeeded for the new player in the test above. After StartRun an unknown id
  // is refused.
  bench.ExpectRefused(Fail, [&] { return bench.Api.SetActiveGameToEventGame({platform::Guid::New(), {}}); });

  // The level is set to exactly the one that unlocks the hero, so the limit itself counts as
  // unlocked.
  bench.Player().Progress.XpData.Level =
      bench.Get<GameMetadataController>().GetHeroByType(HeroType::Knight)->PlayerLevelToUnlock;
  EXPECT_EQ(bench(start(HeroType::Knight)())->Result, Ok);
  EXPECT_EQ(bench.Game().InGameHeroType, HeroType::Knight);
}

TEST(Spin, PaysTheBoardAsOftenAsSpinsWereStaked) {
  ApiBench bench;
  bench.StartRun();
  bench.WaitFor<PreSpinInputState>().SpinInvestmentOptions = {1, 3};
  // A balance below zero shows that the gain is added and does not replace it: a gain of 10 would
  // give 3 * 10 - 1000 = -970.
  bench.Game().StageData.Balance = -1000;
  const std::int32_t spins = bench.Game().StageData.RemainingStageSpins;
  const auto spin = bench(bench.Api.Spin({3}));

  std::int64_t gain = 0;
  for (const auto& cell : spin->PostSpinBoard.Cells) gain += cell.Gains.CalculatedResult;
  EXPECT_GT(gain, 0);
  EXPECT_EQ(spin->Game->StageData.Balance, 3 * gain - 1000);
  EXPECT_EQ(spin->Game->StageData.RemainingStageSpins, spins - 3);
  EXPECT_EQ(spin->Game->GameSessionData.TotalAmountOfSpins, 3);
  // The three staked spins are played as one, so they end once.
  EXPECT_EQ(bench.EventsOf<SpinEndedEvent>(*spin).size(), 1u);
  EXPECT_TRUE(platform::Is<EntityPickInputState>(spin->InputState));
}

TEST(Spin, TakesOnlyAStakeThatIsOfferedAndLeft) {
  ApiBench bench;
  bench.StartRun();
  bench.WaitFor<PreSpinInputState>().SpinInvestmentOptions = {1, 3};
  // 2 lies between the offered stakes 1 and 3 but is not offered itself.
  for (const std::int32_t stake : {-1, 0, 2}) bench.ExpectRefused(Fail, [&] { return bench.Api.Spin({stake}); });
  EXPECT_THAT(bench.ExpectRefused(Fail, [&] { return bench.Api.Spin({4}); }),
              ElementsAre("Error: Spin investment 4 is higher than the maximum allowed 3"));
  // A stake of 1 is still on offer here, so the refusal comes from the missing spins.
  bench.Game().StageData.RemainingStageSpins = 0;
  bench.ExpectRefused(Fail, [&] { return bench.Api.Spin({1}); });
}

TEST(Spin, TheLastOneCompletesTheStageRatherThanEndingTheRunAndItsBalanceSaturates) {
  ApiBench bench;
  bench.StartRun();
  bench.Game().StageData.RemainingStageSpins = 1;
  // Any gain on top of this would overflow, and the spin still has to get as far as completing the
  // stage.
  bench.Game().StageData.Balance = std::numeric_limits<std::int64_t>::max();
  EXPECT_EQ(bench.EventsOf<StageCompletedEvent>(*bench(bench.Api.Spin({1}))).size(), 1u);
}

TEST(Spin, ShowsTheBoardAsLargeAsItHasMadeIt) {
  ApiBench bench;
  const auto lever = Make<RelicEntityMetadata>();
  lever->Id = platform::Guid::New();
  // The board grows while the spin runs, so a reply built from its size before the spin would have
  // too few cells.
  lever->Components->Add(In(ComponentLifecycleType::Self, [&](IGameSpinContext& context) {
    context.Container().GetInstance<GameBoardController>().ChangeBoardSize(CreateScratchContext(context), {9, 9},
                                                                           /*forceChange=*/true);
  }));
  bench.Content.Relics.push_back(lever);
  bench.Load();
  bench.StartRun();
  // The player owns the relic and the run holds it, both under the id in the content.
  bench.Player().RelicData.Relics.Set(lever->Id, {.TypeId = lever->Id});
  bench.Game().Inventory.Relics().push_back(Make<Relic>(RelicMetadataReferences(lever->Id)));
  EXPECT_EQ(bench(bench.Api.Spin({1}))->PostSpinBoard.Cells.size(), 81u);
}

TEST(Spin, GivesItsContextsBack) {
  ApiBench bench;
  bench.StartRun();
  auto& pool = bench.Get<GameSpinContextProvider>();
  // The pool starts with everything reclaimed, so the address noted next is the one it hands out
  // first. Seeing it again after the request means that no context was kept.
  pool.ReclaimAllContexts();
  const GameSpinContext* const first = &pool.CreateFromGameContext(bench.Context(), nullptr);
  bench(bench.Api.Spin({1}));
  EXPECT_EQ(&pool.CreateFromGameContext(bench.Context(), nullptr), first);
}

}  // namespace

}  // namespace engine
