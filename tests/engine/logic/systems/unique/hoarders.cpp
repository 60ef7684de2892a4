/*
 * Tests symbols and relics that store something in a counter and turn it into gains: collectors, a
 * thief, a savings pig and a reward that counts down. The sums show how rarity, bonuses and stake
 * combine, and the owned counts show who was consumed. Several tests spin again after the hoard
 * has stopped growing, because a counter goes on paying while there is nothing new to take.
 */
#include "engine/logic/nodes/values/entities.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "engine/logic/systems/unique/little_piggy.h"
#include "engine/logic/systems/unique/meta_resource_reward.h"
#include "engine/logic/systems/unique/symbol_collector.h"
#include "engine/logic/systems/unique/thief.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ComponentLifecycleType;

// The tests use a CounterIncrease of 2, so that a collected symbol with no bonus gives 2 points.
Ref<SymbolCollectorComponent> CollectorOf(const IEntityMetadata& food) {
  const auto collector = Make<SymbolCollectorComponent>();
  collector->TargetEntities = GroupOf({food.Id});
  collector->CounterIncrease = Constant(2);
  return collector;
}

TEST(SymbolCollector, CountsByRarityBoostBonusAndStakeAndPaysFromThenOn) {
  SpinBench bench({3, 1});
  const auto boost = Make<CollectionCounterBoostComponent>();
  boost->ToAdd = Constant(1);
  auto& food = bench.DefineSymbol(0, {boost});
  food.Rarity = RarityType::Rare;
  const auto collector = CollectorOf(food);
  collector->RarityCollectionBonus = {{RarityType::Rare, 3}};
  collector->ManaPerCounter = Constant(10);
  bench.Place({"cff"}, {{'c', bench.DefineSymbol(0, {collector})}, {'f', food}});
  for (int i = 0; i < 2; ++i) bench.Equip(Make<SymbolCollectorCollectBonusComponent>());
  bench.Stake = 3;

  EXPECT_EQ(bench.Spin(), 300);  // ((3 + 1) * 2 + 2) * 3 points
  // The event reports (3 + 1) * 2 + 2 = 10, the sum before the stake multiplies it.
  EXPECT_EQ(bench.EventsOf<ComplexComponentActivatedEvent<SymbolCollectorComponent::ComplexEventData>>()
                .at(0)
                ->ExtraData.CounterAfter,
            10);
  // The food at the far end is not adjacent and stays owned, so nothing is added here. The 300
  // comes from the counter filled in the first spin.
  EXPECT_EQ(bench.Spin(), 300);
  EXPECT_EQ(bench.CountOwned(food), 1);
}

TEST(SymbolCollector, TakesWildSymbolsWhereItMayAndWildcardsNever) {
  for (const bool allowsWild : {true, false}) {
    SpinBench bench({4, 1});
    auto& food = bench.DefineSymbol(0);
    // Being indestructible protects the food from removal but not from being counted.
    food.RemovalType = SymbolRemovalType::Indestructible;
    const auto& wild = bench.DefineSymbol(0, {Make<WildSymbolCollectibleComponent>()});
    const auto& wildcard = bench.DefineSymbol(0, {Make<IdentifierWildCardComponent>()});
    const auto collector = CollectorOf(food);
    collector->RequiresAdjacency = false;
    collector->AllowWildSymbols = Constant(allowsWild);
    bench.Place({"c?wf"}, {{'c', bench.DefineSymbol(0, {collector})}, {'?', wildcard}, {'w', wild}, {'f', food}});

    // The food gives 2 points, and the wild symbol gives 2 more where it is allowed. It is then
    // used up, while the wildcard stays in either case.
    EXPECT_EQ(bench.Spin(), allowsWild ? 4 : 2);
    EXPECT_THAT((std::array{bench.CountOwned(food), bench.CountOwned(wild), bench.CountOwned(wildcard)}),
                ElementsAre(1, !allowsWild, 1));
  }
}

TEST(AutoSymbolCollector, SweepsTheBoardAfterASpinAndTheInventoryAfterAPicker) {
  SpinBench bench({3, 1});
  const auto& food = bench.DefineSymbol(0);
  const auto collector = Make<AutoSymbolCollectorComponent>();
  collector->TargetEntities = GroupOf({food.Id});
  collector->CoinsPerCounter = Constant(10);
  Relic& relic = bench.Equip(collector);
  bench.Place({"fo."}, {{'f', food}, {'o', bench.DefineSymbol(1)}});
  // The o pays 1 and the collected food 1 * 10, still within the total of this spin.
  EXPECT_EQ(bench.Spin(), 11);

  // The dot leaves the o in its cell, which is why it still pays in the last spin.
  bench.Place({"f.f"}, {{'f', food}});
  EntityPickInputState picker;
  picker.PickMetadata = Make<SymbolPickEventMetadata>();
  for (const bool isInEffect : {false, true}) {
    relic.InEffect = isInEffect;
    // The signal alone triggers the sweep, with no spin in between, but a relic out of effect
    // ignores it and both pieces of food remain.
    bench.Get<GameSignalController>().SendSignal(
        EntityPickedSignal{bench.Context(), {PickActionType::Skip}, nullptr, picker});
    EXPECT_EQ(bench.CountOwned(food), isInEffect ? 0 : 2);
  }
  // The counter now holds 1 from the spin and 2 from the picker: 1 + 3 * 10 = 31.
  EXPECT_EQ(bench.Spin(), 31);
}

TEST(Thief, RobsListedNeighboursUntilTheyHaveNothing) {
  SpinBench bench({4, 1});
  const auto& rich = bench.DefineSymbol(0);
  const auto thief = Make<ThiefComponent>();
  thief->Targets = GroupOf({rich.Id});
  bench.Place({0, 0}, 0).SetCounter(9);
  bench.Place({1, 0}, 0, thief);
  bench.Place({2, 0}, rich).SetCounter(3);
  bench.Place({3, 0}, rich).SetCounter(9);
  bench.Equip(Make<ThiefCollectBonusComponent>());
  bench.Stake = 2;

  // The hoard pays again in every spin, so two robberies give 24 and then 48. The third spin adds
  // nothing, because the robbed neighbour has run out. The symbol at {0, 0} is not listed and the
  // one at {3, 0} is not adjacent, so their 9s do not help.
  EXPECT_EQ(bench.GainsOfSpins(3), Gains({24, 48, 48}));
}

// Each portion of 100 makes a coin that pays 500.
struct PiggyBench : SpinBench {
  // The body runs after the member initializers below, so Coin, Spending and Piggy already exist.
  // The settings still reach the placed piggy because Type shares the Spending component.
  PiggyBench(std::int32_t cells, std::int32_t savings) : SpinBench({cells, 1}) {
    const auto start = Make<StartWithCounterValueComponent>();
    start->StartingCounterValue = Constant(5);
    Coin.Components->Add(start);
    Spending->CreatedEntity = Make<ConstantEntityProvider>(Coin.Id);
    Piggy->SetCounter(savings);
  }

  // The order of these members matters: Type needs Spending, and Piggy needs Type.
  Ref<LittlePiggyComponent> Spending = Make<LittlePiggyComponent>();
  SymbolEntityMetadata& Coin = DefineSymbol(0);
  SymbolEntityMetadata& Type = DefineSymbol(0, {Spending});
  // The counter is read even after the piggy has broken, so the bench keeps a Ref of its own.
  Ref<Symbol> Piggy{&Place({0, 0}, Type)};
};

TEST(LittlePiggy, SpendsWholePortionsAndBreaksWhenEmpty) {
  // A coin costs 100 times the stake: 250 buys two coins at stake 1 but one at stake 2, with 50
  // left both times. Savings of 99 buy nothing, and 200 leave 0, which breaks the piggy. Coins
  // without a cell are still owned and paid for.
  const struct {
    std::int32_t Cells, Savings, Stake;
    int Coins, Gain, Left;
  } cases[] = {{3, 99, 1, 0, 0, 99},    {3, 250, 1, 2, 1000, 50}, {3, 200, 1, 2, 1000, 0},
               {3, 250, 2, 1, 500, 50}, {2, 250, 1, 2, 1000, 50},  // the second coin finds no cell
               {1, 250, 1, 2, 1000, 50}};
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    PiggyBench bench(test.Cells, test.Savings);
    bench.Stake = test.Stake;
    EXPECT_EQ(bench.Spin(), test.Gain);
    EXPECT_EQ(bench.CountOwned(bench.Coin), test.Coins);
    EXPECT_EQ(bench.Piggy->Counter(), test.Left);
    EXPECT_EQ(bench.CountOwned(bench.Type), test.Left > 0);
  }
}

TEST(LittlePiggy, RefusesPortionsThatCostNothing) {
  // A portion of 0 or less would never bring the savings down, so the component logs an error and
  // pays nothing.
  for (const std::int32_t portion : {0, -1}) {
    PiggyBench bench(2, 250);
    bench.Spending->AmountPerActivation = Constant(portion);
    EXPECT_EQ(bench.Spin(), 0);
    EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("endless while loop")));
  }
}

TEST(LittlePiggy, PaysHugeSavingsOutBitByBit) {
  PiggyBench bench(2, 2'000'000'000);
  bench.Spin();
  // The savings would buy 20,000,000 coins. A spin stops at 100 and logs that once.
  EXPECT_EQ(bench.CountOwned(bench.Coin), 100);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("more than one spin can pay out")));
}

TEST(LittlePiggy, StopsWhenItsSavingsDoNotFall) {
  PiggyBench transformed(2, 250);
  const platform::Guid stone = transformed.DefineSymbol(0).Id;
  // The piggy turns into a stone in its turn, after which it must not spend under its old type.
  transformed.Type.Components->Add(
      In(Self, [=](IGameSpinContext& context) { context.Logic().TransformEntity(context, stone); }));
  transformed.Spin();
  EXPECT_EQ(transformed.CountOwned(transformed.Coin), 0);

  PiggyBench repaid(2, 250);
  // Each coin pays its price of 100 straight back, so the savings return to 250. Spending has to
  // stop after this first coin, or it would go on without end.
  repaid.Coin.Components->Add(In(OnCreated, [&](IGameSpinContext&) { repaid.Piggy->AddToCounter(100); }));
  repaid.Spin();
  EXPECT_EQ(repaid.CountOwned(repaid.Coin), 1);
}

TEST(MetaResourceReward, PaysOnceWhenItHasCountedDown) {
  // An amount of 0 pays nothing and leaves the symbol in place, while a negative amount also pays
  // nothing but uses the symbol up.
  const struct {
    std::int32_t Amount, Paid, Left;
  } cases[] = {{25, 25, 0}, {0, 0, 1}, {-5, 0, 0}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Amount);
    constexpr auto Soft = MetaGameResourceType::SoftCurrency;
    SpinBench bench({1, 1});
    const auto currency = Make<ConstGameResourceValueProvider>();
    currency->ResourceType = Soft;
    const auto payment = Make<AddCurrencyAction>();
    payment->CurrencyType = currency;
    payment->AmountToAdd = Constant(test.Amount);
    const auto reward = Make<MetaGameResourceRewardComponent>();
    reward->AddCurrencyAction = payment;
    reward->StartingCounter = Constant(3);
    const auto& type = bench.DefineSymbol(0, {reward});
    bench.Place({0, 0}, type);
    // The creation step is run by hand so that the counter starts at 3. Two spins then pay
    // nothing, and the third one pays.
    bench.At({0, 0})->TryActivate(OnCreated, bench.ContextOf(bench.At({0, 0})));

    bench.GainsOfSpins(2);
    EXPECT_EQ(bench.Player.Resources.GetValueByType(Soft), 0);
    bench.Spin();
    EXPECT_EQ(bench.Player.Resources.GetValueByType(Soft), test.Paid);
    // The run keeps its own tally of the award beside the player's resources, and the two must
    // agree.
    EXPECT_EQ(bench.Game->MetaResourcesAwarded[Soft], test.Paid);
    EXPECT_EQ(bench.CountOwned(type), test.Left);
  }
}

}  // namespace

}  // namespace engine
