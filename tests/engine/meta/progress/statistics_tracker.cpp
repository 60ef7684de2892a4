/*
 * Checks the counters that spins and entity picks leave in the player's statistics. One test spins
 * a fixed board across a reset of the run's own statistics and compares the records kept per
 * entity and per group. The other sends picker signals directly and counts offers and choices.
 */
#include "engine/meta/progress/statistics_tracker.h"

#include "engine/model/entity/entity_group.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {

TEST(Statistics, SpinsAddUpByEntityAndByGroupAndTheLifetimeOutlastsTheRun) {
  SpinBench bench({3, 1});
  const SymbolEntityMetadata& frog = bench.DefineSymbol(10);
  const SymbolEntityMetadata& toad = bench.DefineSymbol(3);
  const auto group = Make<EntityGroup>(platform::Guid::New(), platform::OrderedSet{frog.Id, toad.Id});
  bench.Content.EntityGroups.push_back(group);
  bench.Place({0, 0}, frog).SetCounter(7);
  bench.Place({1, 0}, frog);
  bench.Place({2, 0}, toad);

  bench.GainsOfSpins(2);
  bench.Game->GameSessionData.GameStatistics = {};  // as in a new run
  bench.Spin();

  const StatisticsTracker& statistics = bench.Player.Progress.StatisticsTracker;
  const auto numbers = [](const GroupStatisticsTracker& of) {
    return Gains{of.MaxInstancesAmount, of.MaxCounter, of.MaxSpinGain, of.MaxGameGain, of.LifeTimeGain};
  };
  // A spin gives the frogs 10 + 10 = 20 and the group 20 + 3 = 23. Two spins make the best run, 40
  // and 46; the third comes after the reset and raises only the lifetime sums, to 60 and 69.
  EXPECT_EQ(numbers(statistics.EntitiesStatistics.At(frog.Id)), Gains({2, 7, 20, 40, 60}));
  EXPECT_EQ(numbers(statistics.GroupsStatistics.At(group->Id)), Gains({3, 7, 23, 46, 69}));
  EXPECT_EQ(statistics.SpinAmount, 3u);
  EXPECT_EQ(statistics.MaxSpinGain, 23);
}

TEST(Statistics, AnOfferAppearsWithItsRerollAndAgainWithItsAnswer) {
  SpinBench bench({1, 1});
  const Symbol& picked = bench.Place({0, 0}, 1);
  EntityPickInputState picker;
  picker.EntityMetadataReferencesList = {Make<SymbolMetadataReferences>(picked.TypeId())};

  bench.Send<RerolledPickerSignal>(picker);
  // A null entity is an answer without a choice: the offer counts as shown but not as selected, so
  // the three signals give 3 appearances and 1 selection.
  bench.Send<EntityPickedSignal>(PickEntityRequest(), nullptr, picker);
  bench.Send<EntityPickedSignal>(PickEntityRequest(), bench.At({0, 0}), picker);

  const StatisticsTracker& statistics = bench.Player.Progress.StatisticsTracker;
  EXPECT_EQ(statistics.RerolledAmount, 1u);
  EXPECT_EQ(statistics.EntitiesStatistics.At(picked.TypeId()).AppearedInPickerAmount, 3);
  EXPECT_EQ(statistics.EntitiesStatistics.At(picked.TypeId()).SelectedInPickerAmount, 1);
}

}  // namespace engine
