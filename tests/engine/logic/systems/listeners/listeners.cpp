/*
 * Checks the components that react to stages, picks, spins, creations, destructions and
 * multiplications. Where a single system is under test, Tell hands it a signal directly; otherwise
 * the signal goes through GameSignalController or arises from a spin. PaysTarget and TargetIs
 * serve as the action and the filter of many listeners, so the gains show who was acted on and how
 * often. Several tests build chains that would feed themselves for ever and check that they are
 * cut and logged.
 */
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/generation/placement_components.h"
#include "engine/logic/systems/counter/counter_changed_listener.h"
#include "engine/logic/systems/listeners/board_listeners.h"
#include "engine/logic/systems/listeners/cell_multiplied_listener.h"
#include "engine/logic/systems/listeners/entity_created_listener.h"
#include "engine/logic/systems/listeners/reduce_stage_cost.h"
#include "engine/logic/systems/listeners/relic_counters.h"
#include "engine/logic/systems/listeners/stage_gifts.h"
#include "engine/logic/systems/listeners/transform_to_destroyed.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "engine/model/requests/pick_entity_request.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Ptr;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using enum ComponentLifecycleType;

// Sends the signal to a single system, because most of these signals would also reach the run's services.
template <class System, class Signal>
void Tell(SpinBench& bench, const Signal& signal) {
  bench.Load();
  // A new system is built for each signal, so anything that must be remembered from one signal to
  // the next has to live in the game's data.
  System system;
  static_cast<ISignalReceiver<Signal>&>(system).OnSignalReceived(signal);
}

SpinBench::Component DestroysItself() {
  return In(Self, [](IGameSpinContext& context) { context.Logic().Destroy(context, context.Source()); });
}

Ref<const IGameLogicAction> PaysTarget(std::int64_t amount) {
  // No recipient is named, so the gain goes to the target that the calling listener has put in the
  // context.
  return Does([=](IGameSpinContext& context) { context.Logic().AddValueGain(context, amount, false); });
}

Ref<const BaseConditional> TargetIs(const IEntityMetadata& type) {
  struct IsType final : BaseConditional {
    // The id is copied, so the condition doesn't hold on to the metadata. The target is
    // dereferenced unchecked, so the condition belongs where the context has one.
    platform::Guid Id;
    bool ExecuteInternal(IGameSpinContext& context) const override { return context.Target()->TypeId() == Id; }
  };
  const auto conditional = Make<IsType>();
  conditional->Id = type.Id;
  return conditional;
}

// ---- Stages

TEST(StageGifts, APickerComesEverySoManyStages) {
  // With a step of 2, stages 2 and 4 out of five bring a picker each. A step of 0 turns the gift
  // off and must not end in a division by zero.
  for (const auto& [every, pickers] : {std::pair{2, 2u}, {0, 0u}}) {
    SpinBench bench({1, 1});
    bench.StartRun();
    const auto gift = Make<AddEntityPickerEveryStageCompletionComponent>();
    gift->PickMetadata.emplace();
    gift->EveryStageAmount = Constant(every);
    bench.Equip(gift);
    for (std::int32_t stages = 1; stages <= 5; ++stages) {
      // The signal goes to one system alone, so the test has to advance the number of completed
      // stages itself.
      bench.Game->GameSessionData.StagesCompleted = stages;
      Tell<AddEntityPickerEveryStageCompletionSystem>(bench, StageCompletedSignal{bench.Context(), 0});
    }
    EXPECT_EQ(bench.Queued<EntityPickInputState>().size(), pickers);
  }
}

TEST(StageGifts, OnlyTokensThatTheRunUsesAreGiven) {
  SpinBench bench({1, 1});
  for (const TokenType type : {TokenType::RerollToken, TokenType::RemoveToken}) {
    const auto gift = Make<AddTokensOnStageCompletedListenerComponent>();
    gift->TokenType = type;
    gift->IncreaseAmount = Constant(2);
    bench.Equip(gift);
    // The same gift is equipped a second time but out of effect. It must add nothing, which is why
    // 2 tokens are expected below and not 4.
    bench.Equip(gift).InEffect = false;
  }
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::Reroll] = false;
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::Remove] = true;

  Tell<AddTokensOnStageCompletedPaidListenerSystem>(bench, StageCompletedSignal{bench.Context(), 0});

  EXPECT_EQ(bench.Game->Inventory.RerollTokens, 0);
  EXPECT_EQ(bench.Game->Inventory.RemoveTokens, 2);
}

TEST(ReduceStageCost, CountsTheRelicsThatTheRunStartsWith) {
  SpinBench bench({1, 1});
  const auto discount = Make<ReduceStageCostComponent>();
  discount->MultiplyCostBy = Constant(-0.25f);
  const RelicMetadataReferences relic(bench.DefineRelic({discount}).Id);
  bench.Load();
  bench.Game->InputQueue.AddNewInputState(Make<PreSpinInputState>(), false);

  // Two relics exist before the new game is announced and a third comes after it. The expected
  // -0.5 is twice -0.25, so the late one leaves the modifier as it is.
  for (int i = 0; i < 2; ++i) bench.Get<EntityFactory>().Create(bench.Context(), relic);
  bench.Get<GameSignalController>().SendSignal(NewGameStartedSignal{bench.Context()});
  bench.Get<EntityFactory>().Create(bench.Context(), relic);

  EXPECT_EQ(bench.Game->ActiveModifiers.NumericModifiers().GetModifierValue(NumericParameterType::StageCurrencyCost),
            -0.5f);
}

// ---- Relics that count

TEST(RelicCounters, CountPicksAndSkipsOfTheirKind) {
  SpinBench bench({3, 1});
  auto& wanted = bench.DefineSymbol(0);
  auto& common = bench.DefineSymbol(0);
  auto& stranger = bench.DefineSymbol(0);
  // The common symbol passes the group filter but not the rarity, and the stranger passes the
  // rarity but not the group. That leaves the wanted symbol as the one that passes both filters.
  wanted.Rarity = stranger.Rarity = RarityType::Rare;
  bench.Place({"wcs"}, {{'w', wanted}, {'c', common}, {'s', stranger}});
  const auto choosy = Make<IncreaseCounterOnEntityPickerSelectedListenerComponent>();
  const auto anyRarity = Make<IncreaseCounterOnEntityPickerSelectedListenerComponent>();
  const auto skips = Make<IncreaseCounterOnPickerSkippedListenerComponent>();
  choosy->ActivateOnPickerTypes = anyRarity->ActivateOnPickerTypes = skips->ActivateOnPickerType = {EntityType::Symbol};
  choosy->ActivateOnSelectedEntityRarities->Add(RarityType::Rare);
  choosy->EntityGroupFilter = GroupOf({wanted.Id, common.Id});
  // An unset rarity list lets all rarities through, unlike a list that names some.
  anyRarity->ActivateOnSelectedEntityRarities.reset();
  const std::array relics{&bench.Equip(choosy), &bench.Equip(anyRarity), &bench.Equip(skips)};

  EntityPickInputState ofSymbols, ofRelics;
  ofSymbols.PickMetadata = Make<SymbolPickEventMetadata>();
  ofRelics.PickMetadata = Make<RelicPickEventMetadata>();
  // Both pickers send the same three picks and two skips, where a null entity stands for a skip.
  // The relic picker's five signals must count for nothing, since the components are set to
  // symbols.
  for (const EntityPickInputState* const picker : {&ofSymbols, &ofRelics}) {
    for (const Ptr<IEntityDecorator> picked : {bench.At({0, 0}), bench.At({1, 0}), bench.At({2, 0}), {}, {}}) {
      bench.Get<GameSignalController>().SendSignal(
          EntityPickedSignal{bench.Context(), {picked ? PickActionType::Pick : PickActionType::Skip}, picked, *picker});
    }
  }

  // The choosy relic counts one pick, the one without rarity or group filter counts three, and the
  // last counts the two skips.
  EXPECT_THAT((std::array{relics[0]->Counter(), relics[1]->Counter(), relics[2]->Counter()}), ElementsAre(1, 3, 2));
}

TEST(RelicCounters, CountSpinsAndRemovalsWhateverTheStake) {
  SpinBench bench({1, 1});
  const auto down = Make<IncreaseCounterOnSpinEndedComponent>();
  down->IncreaseAmount = Constant(-2);
  const auto never = Make<IncreaseCounterOnSpinEndedComponent>();
  // The condition names a symbol that is not on the board, so it doesn't hold and this relic stays
  // at 0.
  never->Conditional = TargetIs(bench.DefineSymbol(0));
  const std::array relics{&bench.Equip(down), &bench.Equip(never),
                          &bench.Equip(Make<IncreaseCounterOnSymbolRemovedComponent>())};
  relics[0]->SetCounter(5);
  bench.Stake = 3;

  bench.GainsOfSpins(3);
  bench.Get<GameSignalController>().SendSignal(EntityRemovedSignal{bench.Context(), Symbol()});

  // The first counter goes from 5 to 3 and then to 1; a third step of -2 would reach -1, and the
  // counter stays at 1. The removal counts as 1. The stake of 3 multiplies neither the steps nor
  // the removal.
  EXPECT_THAT((std::array{relics[0]->Counter(), relics[1]->Counter(), relics[2]->Counter()}), ElementsAre(1, 0, 1));
}

TEST(RelicCounters, CountDestructionsForTheStakeAndListenersMayActOnIt) {
  SpinBench bench({2, 1});
  bench.Place({"dd"}, {{'d', bench.DefineSymbol(0, {DestroysItself()})}});
  const Relic& relic = bench.Equip(Make<IncreaseCounterOnEntityDestroyedListenerComponent>());
  const auto listener = Make<CounterChangedListenerComponent>();
  listener->ToPerform = PaysTarget(5);
  bench.Equip(listener);
  bench.Stake = 3;

  // The two destructions make two counter changes, and the listener pays 5 for each, so the total
  // is 10. The payment follows the number of changes, not their size.
  EXPECT_EQ(bench.Spin(), 10);
  // Here the stake does count: two destructions times 3 make 6.
  EXPECT_EQ(relic.Counter(), 6);
}

// ---- Creations and destructions

TEST(EntityCreatedListener, AChainThatFeedsItselfIsCutAndTheNextOneRuns) {
  SpinBench bench({1, 1});
  const auto& rabbit = bench.DefineSymbol(0);
  const auto& stone = bench.DefineSymbol(0);
  const auto breeder = Make<EntityCreatedListenerComponent>();
  breeder->Filter = GroupOf({rabbit.Id});
  breeder->ToPerform = Does([](IGameSpinContext& context) {
    // Each rabbit brings two more, so an uncut chain would double without end.
    for (int i = 0; i < 2; ++i) context.Logic().CreateEntity(context, context.Target()->TypeId(), {});
  });
  bench.Equip(breeder);
  bench.Load();

  // The stone doesn't pass the filter and starts no chain. The second rabbit shows that a cut ends
  // just the running chain and that the listener still answers afterwards.
  for (const auto* const type : {&rabbit, &stone, &rabbit}) {
    bench.Get<EntityFactory>().Create(bench.Context(), SymbolMetadataReferences(type->Id));
  }

  // One message is logged for each rabbit created here, not one for each creation that was
  // dropped. The bound of 200 is loose on purpose, because the exact length of a chain is not part
  // of the rule.
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("setting one another off"), HasSubstr("setting one another off")));
  EXPECT_LT(bench.CountOwned(rabbit), 200);
}

TEST(EntityDestroyedListener, ActsOnVictimAndDestroyerWhereBothPassItsFilters) {
  SpinBench bench({4, 1});
  const auto& prey = bench.DefineSymbol(0);
  const auto& hunter = bench.DefineSymbol(0, {In(Self, [&](IGameSpinContext& context) {
                                            // The hunter destroys a prey and a symbol of another
                                            // type, so the second victim fails the victim filter
                                            // although its destroyer passes.
                                            for (const std::int32_t x : {1, 2}) {
                                              context.Logic().Destroy(context, bench.At({x, 0}));
                                            }
                                          })});
  bench.Place({"hpop"}, {{'h', hunter}, {'p', prey}, {'o', bench.DefineSymbol(0)}});
  const auto listener = Make<EntityDestroyedListenerComponent>();
  listener->DestroyerFilters = TargetIs(hunter);
  listener->DestroyedTargetFilters = TargetIs(prey);
  listener->ToPerformOnDestroyedEntity = PaysTarget(1);
  listener->ToPerformOnDestroyer = PaysTarget(10);
  // The copy that is out of effect would double the payments if it were heard.
  bench.Equip(listener).InEffect = false;
  // The relic destroys the last prey itself, so this time the victim passes its filter and the
  // destroyer does not.
  bench.Equip(bench.DefineRelic({listener, In(PostSpin, [&](IGameSpinContext& context) {
                                   context.Logic().Destroy(context, bench.At({3, 0}));
                                 })}));

  bench.Spin();

  // One destruction passes both filters: 10 for the hunter's cell and 1 for the cell where the
  // prey stood, although the prey is already destroyed.
  EXPECT_EQ(bench.CellGains(), Gains({10, 1, 0, 0}));
}

TEST(EntityDestroyedListener, AChainThatFeedsItselfIsCut) {
  SpinBench bench({2, 1});
  bench.Place({0, 0}, 0, DestroysItself());
  const platform::Guid chaff = bench.DefineSymbol(0).Id;
  const auto mill = Make<EntityDestroyedListenerComponent>();
  mill->ToPerformOnDestroyedEntity = Does([=](IGameSpinContext& context) {
    // Each destruction makes a new symbol without a cell and destroys it at once, which calls this
    // action again. Nothing in the action itself ends the chain.
    context.Logic().Destroy(context, context.Logic().CreateEntity(context, chaff, {}));
  });
  bench.Equip(mill);

  bench.Spin();

  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("setting one another off")));
}

TEST(TransformToDestroyed, BecomesASymbolThatWentInThisSpin) {
  SpinBench bench({5, 1});
  const auto& mimic = bench.DefineSymbol(0, {Make<TransformToDestroyedSymbolComponent>()});
  const auto& victim = bench.DefineSymbol(0, {DestroysItself()});
  // The victim goes in a spin of its own, before a mimic is placed. The mimic must not pick it up
  // later, as it looks at the current spin alone.
  bench.Place({1, 0}, victim);
  bench.Spin();

  // The mimic never becomes a relic, a loot goblin, its own kind, a symbol that can't be removed, or one that a run
  // gets only once.
  const Symbol& symbol = bench.Place({0, 0}, mimic);
  bench.Place({1, 0}, mimic);
  bench.Place({2, 0}, 0, Make<LootGoblinComponent>()).SetCounter(9);
  auto& debt = bench.DefineSymbol(0);
  debt.RemovalType = SymbolRemovalType::NonRemovable;
  bench.Place({3, 0}, debt);
  bench.Place({4, 0}, 0, Make<OnePerGameComponent>());
  bench.Equip(In(PreSpin, [&](IGameSpinContext& context) {
    // The relic destroys itself last, so a relic is among the things that went in this spin.
    for (const auto gone : {bench.At({1, 0}), bench.At({2, 0}), bench.At({3, 0}), bench.At({4, 0}), context.Source()}) {
      context.Logic().Destroy(context, gone);
    }
  }));
  bench.Spin();
  EXPECT_EQ(symbol.TypeId(), mimic.Id);

  // A symbol with this component is still a fit model for the mimic, unlike the kinds above.
  const auto& regular = bench.DefineSymbol(0, {Make<AlwaysOnBoardComponent>()});
  bench.Place({1, 0}, regular);
  bench.Spin();
  // The change happens in place: the reference taken when the mimic was placed still serves and
  // now reports the new type.
  EXPECT_EQ(symbol.TypeId(), regular.Id);
}

// ---- Multiplications

TEST(CellMultipliedListener, AnswersTheMultiplicationsThatItIsSetTo) {
  using Listener = OnCellMultipliedListenerComponent;
  const struct {
    std::function<void(Listener&, const IEntityMetadata& bystander)> SetUp;
    Gains Expected;  // gains of the multiplier, the symbol and the empty cell that it doubles, and the listener
  } cases[] = {
      {[](Listener&, auto&) {}, {0, 6, 6, 0}},
      {[](Listener& listener, auto&) { listener.AllowEmptyCellTargets = false; }, {0, 6, 2, 0}},
      {[](Listener& listener, auto&) { listener.IsAdjacentToSourceRequired = true; }, {0, 2, 2, 0}},
      {[](Listener& listener, auto& bystander) { listener.SourceFilter = TargetIs(bystander); }, {0, 2, 2, 0}},
      {[](Listener& listener, auto&) {
         listener.BoostMultiplierBy = nullptr;
         listener.ToPerformOnMultiplierSource = PaysTarget(7);
         listener.ToPerformOnMultiplierTarget = PaysTarget(4);
       },
       {14, 10, 10, 0}},
  };
  for (const auto& test : cases) {
    SpinBench bench({4, 1});
    bench.Place({0, 0}, 0, In(Self, [](IGameSpinContext& context) {
                  // Without a gain of its own the empty cell would stay at 0 when doubled, and the
                  // cases could not tell whether it was boosted.
                  context.Logic().AddValueGain(context, (*context.Board())[2], 1, false);
                  for (const std::int32_t x : {1, 2}) context.Logic().MultiplyGain(context, {x, 0}, 2);
                }));
    const auto& bystander = bench.DefineSymbol(1);
    bench.Place({1, 0}, bystander);
    const auto listener = Make<Listener>();
    listener->BoostMultiplierBy = Constant(3.0f);
    test.SetUp(*listener, bystander);
    bench.Place({3, 0}, 0, listener);

    bench.Spin();

    // The pointer difference prints the index of the failing case.
    EXPECT_EQ(bench.CellGains(), test.Expected) << &test - cases;
  }
}

}  // namespace

}  // namespace engine
