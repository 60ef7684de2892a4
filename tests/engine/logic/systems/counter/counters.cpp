/*
 * Checks how counters on symbols and relics are set, changed and listened to. The tests lay out a
 * small SpinBench board, spin it or send a signal, and then compare counters or the coins paid in
 * each cell. Counts supplies the changes and Listener turns what it hears into coins, so the cell
 * gains show how often a listener was woken and by which filters.
 */
#include "engine/logic/nodes/values/relic_values.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/systems/counter/adjacent_counter.h"
#include "engine/logic/systems/counter/counter_changed_listener.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "engine/model/entity/meta_components.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ComponentLifecycleType;

SpinBench::Component Counts(std::int32_t amount, ComponentLifecycleType phase = Self) {
  return In(phase, [=](IGameSpinContext& context) { context.Logic().AddToEntityCounter(context, amount, false); });
}

// Earns a coin for each change of a counter that it is told about.
Ref<CounterChangedListenerComponent> Listener() {
  const auto listener = Make<CounterChangedListenerComponent>();
  // The coin goes to the cell of the context's source, which is the listener itself, not to the
  // item whose counter changed. The container is dereferenced, so use this on a symbol that stands
  // on the board.
  listener->ToPerform = Does(
      [](IGameSpinContext& context) { context.Logic().AddValueGain(context, *context.Source()->Container, 1, false); });
  return listener;
}

TEST(AdjacentCounter, ChangesListedNeighboursByItsValueAndTheLastBuff) {
  SpinBench bench({3, 2});
  const auto& listed = bench.DefineSymbol(0);
  const auto changer = Make<ChangeAdjacentSymbolCounterComponent>();
  changer->TargetEntities = GroupOf({listed.Id});
  changer->Value = Constant(2);
  bench.Place({0, 0}, 0, changer);
  const Symbol& near = bench.Place({1, 1}, listed);
  const Symbol& far = bench.Place({2, 0}, listed);
  const Symbol& unlisted = bench.Place({0, 1}, 0);
  const Symbol& wildcard = bench.Place({1, 0}, 0, Make<IdentifierWildCardComponent>());
  // Both buffs are in effect, but they don't add up: the later one, 1, replaces the 5.
  for (const std::int32_t amount : {5, 1}) {
    const auto buff = Make<BuffChangeAdjacentCounterComponent>();
    buff->BuffAmount = Constant(amount);
    bench.Equip(buff);
  }
  bench.Stake = 2;

  bench.Spin();

  // The value 2 plus the last buff 1 makes 3, and the stake of 2 doubles it to 6 for the listed
  // diagonal neighbour. The listed symbol two columns away gets nothing, and neither does the
  // adjacent wildcard, which doesn't pass for a listed type here. The event carries the 3 from
  // before the stake.
  EXPECT_THAT((std::array{near.Counter(), far.Counter(), unlisted.Counter(), wildcard.Counter()}),
              ElementsAre(6, 0, 0, 0));
  EXPECT_EQ(bench.EventsOf<ComplexComponentActivatedEvent<std::int32_t>>().at(0)->ExtraData, 3);
}

TEST(CounterChangedListener, HearsTheChangesThatPassItsFilters) {
  SpinBench bench({6, 1});
  const auto& rising = bench.DefineSymbol(0, {Counts(1)});
  const auto& falling = bench.DefineSymbol(0, {Counts(-1)});
  const std::array listeners{Listener(), Listener(), Listener(), Listener()};
  for (const auto& listener : std::span(listeners).subspan(1)) {
    listener->TriggerOnCounterDecreaseAsWell = Constant(true);
  }
  listeners[2]->AffectedEntityFilter = GroupOf({falling.Id});
  listeners[3]->AffectingEntityFilter = GroupOf({rising.Id});
  for (std::int32_t x = 0; x < 4; ++x) bench.Place({x, 0}, 0, listeners[x]);
  bench.Place({4, 0}, rising);
  // The counter starts at 9 so that both spins have something to take away.
  bench.Place({5, 0}, falling).SetCounter(9);

  for (int spin = 0; spin < 2; ++spin) {
    bench.Spin();
    // Listener 0 hears just the rise, listener 1 hears both changes, listener 2 the fall of its
    // affected type, and listener 3 the rise that its affecting type causes. The second spin must
    // give the same result, so no listener is used up.
    EXPECT_EQ(bench.CellGains(), Gains({1, 2, 1, 1, 0, 0}));
  }
}

TEST(CounterChangedListener, IsNotWokenByListenersAndOutlivesTheirFailures) {
  SpinBench bench({2, 1});
  const auto echo = Make<CounterChangedListenerComponent>();
  echo->ToPerform = Does([](IGameSpinContext& context) {
    // The change is made before the throw and stays in force. If a change made by a listener woke
    // listeners again, this one would keep setting itself off.
    context.Logic().AddToEntityCounter(context, 10, false);
    throw platform::Exception("broken");
  });
  bench.Place({0, 0}, 0, echo);
  const Symbol& counted = bench.Place({1, 0}, 0, Counts(1));

  bench.GainsOfSpins(2);

  // Each of the two spins adds 1 from the symbol and 10 from the echo, which makes 22. The failure
  // in the first spin is logged and doesn't silence the listener in the second.
  EXPECT_EQ(counted.Counter(), 22);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("broken"), HasSubstr("broken")));
}

TEST(CounterChangedListener, StopsWhenItIsDestroyedAndNotWhenItDestroys) {
  SpinBench bench({3, 1});
  const auto destroyNeighbour =
      In(Self, [&](IGameSpinContext& context) { context.Logic().Destroy(context, bench.At({1, 0})); });
  bench.Place({0, 0}, bench.DefineSymbol(0, {Listener(), destroyNeighbour}));
  bench.Place({1, 0}, 0, Listener());
  // Counting in PostSpin puts the change after the destruction in the Self phase, so the destroyed
  // listener has already gone when there is something to hear.
  bench.Place({2, 0}, 0, Counts(1, PostSpin));

  bench.Spin();

  EXPECT_EQ(bench.CellGains(), Gains({1, 0, 0}));
}

TEST(StartingCounter, IsSetAtCreationAndAtTheRelicsNewLevel) {
  SpinBench bench({1, 1});
  const auto charges = Make<IntRelicParameter>();
  charges->Id = "Charges";
  charges->Options = {3, 7};
  const auto byLevel = Make<IntRelicValueProvider>();
  byLevel->EquipmentParameterId = charges->Id;
  const auto start = Make<StartWithCounterValueComponent>();
  const auto refill = Make<SetCounterOnRelicLevelUpComponent>();
  // Both components share one provider, so creation and level-up read the same options.
  start->StartingCounterValue = refill->CounterValue = byLevel;
  auto& type = bench.DefineRelic({start, refill});
  type.RelicParameters = {charges};
  bench.Load();
  PlayerRelicData& owned = bench.Player.RelicData.Relics[type.Id];
  const auto levelUp = [&](const platform::Guid& id) {
    bench.Get<GameSignalController>().SendSignal(PermaItemLeveledUpSignal{bench.Context(), id});
  };

  const BaseEntity& relic =
      bench.Get<EntityFactory>().Create(bench.Context(), RelicMetadataReferences(type.Id))->WrappedEntity();
  owned.Level = 1;
  // A level-up of some other item must leave the counter at 3, even though this relic's stored
  // level has already moved to 1.
  levelUp(platform::Guid::New());
  EXPECT_EQ(relic.Counter(), 3);
  // With its own id in the signal, the relic reads the option for level 1, which is 7.
  levelUp(type.Id);
  EXPECT_EQ(relic.Counter(), 7);
}

}  // namespace

}  // namespace engine
