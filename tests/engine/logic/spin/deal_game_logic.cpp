#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/logic/systems/multiply/multiply_other.h"
#include "engine/model/board/cell_history.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum ComponentLifecycleType;

// Items that write down when they act: "a<" before the spin, "ab" a on b, "a=" on itself, "a>" after the spin.
struct Diary {
  // Adds the diary's entries to the given components. Each diary symbol is worth 1, so the total
  // of a spin tells how many of them paid.
  SymbolEntityMetadata& Symbol(SpinBench& bench, char name, SpinBench::Components more = {}) {
    SymbolEntityMetadata& symbol = bench.DefineSymbol(1, Components(std::move(more)));
    symbol.Name = name;
    return symbol;
  }

  SpinBench::Components Components(SpinBench::Components components = {}) {
    for (const auto& [phase, sign] : {std::pair{PreSpin, "<"}, {Other, ""}, {Self, "="}, {PostSpin, ">"}}) {
      // Each entry goes to the front of the list, so the diary writes before the caller's own
      // component of the same phase acts: "b<" stands ahead of all that a PreSpin effect of 'b'
      // sets off. The entries capture this, so the Diary must live as long as the bench spins.
      components.insert(components.begin(), In(phase, [this, phase, sign](IGameSpinContext& context) {
                          Text += context.Source()->EntityMetadata().Name +
                                  (phase == Other ? context.Target()->EntityMetadata().Name : sign) + " ";
                        }));
    }
    return components;
  }

  std::string Text;
};

// The effect keeps a reference to the type, so the definition must still exist when the effect
// runs. Without a position the choice of a cell is left to the logic.
Effect Spawns(const IEntityMetadata& type, std::optional<SimpleVector2Int> position = {}) {
  return [&type, position](IGameSpinContext& context) { context.Logic().CreateEntity(context, type.Id, position); };
}

Effect Becomes(const IEntityMetadata& type) {
  return [&type](IGameSpinContext& context) { context.Logic().TransformEntity(context, type.Id); };
}

// In phases such as Self and PostSpin the target is the acting symbol, so there this makes a
// symbol remove itself.
void DestroyTarget(IGameSpinContext& context) { context.Logic().Destroy(context, context.Target()); }

TEST(Spin, GoesColumnByColumnAndThenThroughTheRelicsInEffect) {
  SpinBench bench({2, 2});
  Diary diary;
  // 'b' is placed first and stands in row 0, yet 'a' leads the diary, because column 0 comes
  // before column 1.
  bench.Place({1, 0}, diary.Symbol(bench, 'b'));
  bench.Place({0, 1}, diary.Symbol(bench, 'a'));
  for (const bool inEffect : {false, true}) {
    RelicEntityMetadata& relic = bench.DefineRelic(diary.Components());
    relic.Name = inEffect ? "r" : "x";
    bench.Equip(relic).InEffect = inEffect;
  }
  // For each target in turn the others act on it first and then it acts on itself, as in "ba ra
  // a=". The relic 'x', which is not in effect, writes nothing, and the total of 2 comes from the
  // two symbols.
  EXPECT_EQ(bench.Spin(), 2);
  EXPECT_EQ(diary.Text, "a< b< r< ba ra a= ab rb b= ar br r= a> b> r> ");
}

TEST(Spin, LetsANewSymbolCatchUpAndGoNext) {
  // 'n' lands in the one free cell, column 2, and acts on 'a' right after 'b' has created it.
  // Created in PreSpin, it still goes through every phase; created in Self, it has no "n<" but
  // takes its turn as a target; created in PostSpin, it is left with "na" and "n>".
  const std::pair<ComponentLifecycleType, std::string_view> cases[] = {
      {PreSpin, "a< b< na n< ba a= ab nb b= an bn n= a> b> n> "},
      {Self, "a< b< ba a= ab b= na an bn n= a> b> n> "},
      {PostSpin, "a< b< ba a= ab b= a> b> na n> "}};
  for (const auto& [phase, expected] : cases) {
    SpinBench bench({3, 1});
    Diary diary;
    bench.Place({0, 0}, diary.Symbol(bench, 'a'));
    bench.Place({1, 0}, diary.Symbol(bench, 'b', {In(phase, Spawns(diary.Symbol(bench, 'n')))}));
    bench.Spin();
    EXPECT_EQ(diary.Text, expected);
  }
}

TEST(Spin, PutsANewSymbolWhereThereIsRoom) {
  SpinBench bench({2, 1});
  const auto& egg = bench.DefineSymbol(5);
  // The wanted cell is held by the spawner itself, so the first egg goes to column 1 and pays 5 on
  // top of 1. In the second spin the board is full: the new egg is owned but has no cell, so the
  // total stays at 6 and its event has no position.
  bench.Place({0, 0}, 1, In(Self, Spawns(egg, SimpleVector2Int{0, 0})));
  EXPECT_EQ(bench.GainsOfSpins(2), Gains({6, 6}));
  EXPECT_EQ(bench.CountOwned(egg), 2);
  EXPECT_FALSE(bench.EventsOf<EntityCreatedEvent>().at(0)->PositionOnBoard);
}

TEST(Spin, LetsAVictimPayAndActBeforeItLeaves) {
  SpinBench bench({3, 1});
  Diary diary;
  const auto& victim = diary.Symbol(bench, 'v');
  bench.Place({0, 0}, diary.Symbol(bench, 'a', {In(PreSpin, [&](IGameSpinContext& context) {
                                     context.Logic().Destroy(context, bench.At({1, 0}));
                                   })}));
  bench.Place({1, 0}, victim);
  const std::size_t slots = bench.Game->Inventory.Symbols().size();
  EXPECT_EQ(bench.Spin(), 2);
  // 'v' is gone before it can write "v<", but its destruction plays out the rest of its meetings
  // at once: it acts on itself, 'a' on it and it on 'a'. No "v>" follows.
  EXPECT_EQ(diary.Text, "a< v= av va a= a> ");
  EXPECT_EQ(bench.CountOwned(victim), 0);
  // Destroying a symbol empties its slot and does not shorten the list.
  EXPECT_EQ(bench.Game->Inventory.Symbols().size(), slots);
}

TEST(Spin, LetsTwoMeetOnceHoweverManySymbolsTheRunHasHad) {
  // Ids are used up until number - 1 has been handed out, so 'v' gets a far higher id than 'a',
  // which is placed before that.
  for (const std::int32_t number : {511, 512, 2000}) {
    SpinBench bench({2, 1});
    Diary diary;
    bench.Place({0, 0}, diary.Symbol(bench, 'a'));
    while (bench.Game->Inventory.GenerateNextInstanceId() < number - 1) continue;
    // When 'v' is destroyed, it meets all others again, but must not act on them a second time.
    bench.Place({1, 0}, diary.Symbol(bench, 'v', {In(PostSpin, DestroyTarget)}));
    bench.Spin();
    EXPECT_EQ(diary.Text, "a< v< va a= av v= a> v> ") << number;
  }
}

TEST(Spin, LetsNobodyActOnWhatSomebodyHasBecomeWhomItHasPassedBy) {
  for (const bool isGroupKnown : {false, true}) {
    SpinBench bench({2, 1});
    const auto& frog = bench.DefineSymbol(10);
    const auto lantern = Make<MultiplyOtherComponent>();
    lantern->TargetEntities = GroupOf({frog.Id});
    lantern->Value = Constant(2.0f);
    // Asking for the group's members ahead of the spin must not change the result.
    if (isGroupKnown) lantern->TargetEntities->Get(bench.Context());
    bench.Place({0, 0}, 1, In(Self, Becomes(frog)));
    bench.Place({1, 0}, 0, lantern);
    // The lantern has acted on column 0 before the symbol there turns into a frog, so the first
    // spin pays 1 + 10. In the second it meets a frog from the start and doubles it: 10 * 2.
    EXPECT_EQ(bench.GainsOfSpins(2), Gains({11, 20}));
  }
}

TEST(Spin, LetsASymbolActOnOthersAsSoonAsItLearnsTo) {
  SpinBench bench({3, 1});
  std::int32_t met = 0;
  bench.Place({0, 0}, 1, In(Self, [&](IGameSpinContext&) {
                // Column 0 has already had its turn as a target, and a symbol does not act on
                // itself in Other, so only column 2 is left to meet: one call.
                bench.At({1, 0})->Components().Add(In(Other, [&](IGameSpinContext&) { ++met; }));
              }));
  bench.Place({1, 0}, 1);
  bench.Place({2, 0}, 1);
  bench.Spin();
  EXPECT_EQ(met, 1);
}

TEST(Spin, SparesWhatIsIndestructible) {
  SpinBench bench({1, 1});
  auto& stone = bench.DefineSymbol(1, {In(Self, DestroyTarget)});
  stone.RemovalType = SymbolRemovalType::Indestructible;
  bench.Place({0, 0}, stone);
  // A stone that had been removed would pay nothing in the second spin.
  EXPECT_EQ(bench.GainsOfSpins(2), Gains({1, 1}));
}

TEST(Spin, FindsNobodyToDestroyInAnEmptyCell) {
  SpinBench bench({2, 1});
  bench.Place({0, 0}, 1, In(Self, [&](IGameSpinContext& context) {
                context.Logic().Destroy(context, &GetEntityOrEmpty((*context.Board())[{1, 0}], context));
              }));
  bench.Spin();
  EXPECT_THAT(bench.EventsOf<EntityDestroyedEvent>(), IsEmpty());
}

TEST(Spin, TransformsASymbolInPlaceAndPaysBothForms) {
  SpinBench bench({1, 1});
  const auto& frog = bench.DefineSymbol(10);
  // The reference stays good over the change, because the symbol object is reused: its type is
  // new, while its address and counter remain. The first spin pays 1 + 10, the second only the
  // frog's 10.
  Symbol& tadpole = bench.Place({0, 0}, 1, In(PreSpin, Becomes(frog)));
  tadpole.SetCounter(4);
  EXPECT_EQ(bench.GainsOfSpins(2), Gains({11, 10}));
  EXPECT_EQ(&bench.At({0, 0})->WrappedEntity(), &tadpole);
  EXPECT_EQ(tadpole.Counter(), 4);
}

TEST(Spin, PlacesOnlyWhatSurvivesItsCreation) {
  SpinBench bench({3, 1});
  const auto& moth = bench.DefineSymbol(10);
  // What stands on the board is what the OnCreated effects leave over: the pupa is a moth in
  // column 1, and column 2, the only cell free for the bubble, stays empty.
  const auto& pupa = bench.DefineSymbol(100, {In(OnCreated, Becomes(moth))});
  const auto& bubble = bench.DefineSymbol(100, {In(OnCreated, DestroyTarget)});
  bench.Place({0, 0},
              bench.DefineSymbol(0, {In(Self, Spawns(pupa, SimpleVector2Int{1, 0})), In(Self, Spawns(bubble))}));
  bench.Spin();
  EXPECT_EQ(bench.At({1, 0})->TypeId(), moth.Id);
  EXPECT_FALSE(bench.At({2, 0}));
}

TEST(Spin, EndsThoughItemsKeepSettingOneAnotherOff) {
  for (const ComponentLifecycleType phase : {OnCreated, PostSpin}) {
    SpinBench bench({1, 1});
    auto& phoenix = bench.DefineSymbol(1);
    // Added after the definition, because the effect refers to the phoenix itself. Each change
    // sets off the next, so the spin has to cut the chain on its own; the two phases report this
    // with different messages.
    phoenix.Components->Add(In(phase, Becomes(phoenix)));
    bench.Place({0, 0}, 1, In(PreSpin, Becomes(phoenix)));
    bench.Spin();
    EXPECT_THAT(bench.TakeLog(), testing::Contains(HasSubstr(phase == OnCreated ? "keep setting" : "does not end")));
  }
}

TEST(Spin, EndsThoughEachNewSymbolMakesTwoMoreAndGoesOnWithTheOthers) {
  SpinBench bench({2, 1});
  auto& hydra = bench.DefineSymbol(0);
  // Two new hydras for each one make every generation double, 1, 2, 4, 8 and so on, so a limit on
  // depth alone would still let a huge number through.
  hydra.Components->Add(In(OnCreated, Spawns(hydra)));
  hydra.Components->Add(In(OnCreated, Spawns(hydra)));
  bench.Place({0, 0}, 0, In(PreSpin, Spawns(hydra)));
  // Its turn comes after the runaway PreSpin of column 0, so the 7 shows that the spin went on.
  bench.Place({1, 0}, 0, In(Self, [](IGameSpinContext& context) { context.Logic().AddValueGain(context, 7, true); }));
  EXPECT_EQ(bench.Spin(), 7);
  EXPECT_THAT(bench.TakeLog(), testing::Contains(HasSubstr("keep setting")));
}

TEST(Spin, ScalesCountersAndLuckByTheStake) {
  SpinBench bench({2, 1});
  bench.Stake = 3;
  // With a stake of 3 the scaled symbol gets 2 * 3 = 6 and then 1, which the last argument exempts
  // from the stake: 7. The steady one ignores the stake and gets 2 + 1 = 3. Luck adds up to 0.5 *
  // 3 + 0.5 = 2.
  const auto grow = In(Self, [](IGameSpinContext& context) {
    context.Logic().AddToEntityCounter(context, -1, false);  // stays at 0, and no listener is told
    context.Logic().AddToEntityCounter(context, 2, false);
    context.Logic().AddToEntityCounter(context, 1, true);
    context.Logic().IncreaseLuck(context, 0.5f);
  });
  auto& steady = bench.DefineSymbol(0, {grow});
  steady.ShouldIgnoreSpinMultiplier = true;
  const Symbol& scaled = bench.Place({0, 0}, 0, grow);
  const Symbol& unscaled = bench.Place({1, 0}, steady);
  bench.Spin();
  EXPECT_EQ(scaled.Counter(), 7);
  EXPECT_EQ(unscaled.Counter(), 3);
  EXPECT_EQ(bench.Game->PickerLuckData.BaseLuckBonus, 2);
  EXPECT_EQ(bench.EventsOf<CounterChangedEvent>().size(), 4);
}

TEST(Spin, MultipliesNoLossAndIntoNoLoss) {
  SpinBench bench({3, 1});
  const auto times = [](float factor) {
    return In(Self, [factor](IGameSpinContext& context) { context.Logic().MultiplyGain(context, factor); });
  };
  bench.Place({0, 0}, 3, times(1.5f));
  bench.Place({1, 0}, -3, times(2));
  bench.Place({2, 0}, 3, times(-2));
  bench.Spin();
  // 3 * 1.5 = 4.5 is counted as 5, a loss of 3 is not doubled, and 3 * -2 stops at 0 instead of
  // becoming a loss.
  EXPECT_EQ(bench.CellGains(), Gains({5, -3, 0}));
}

TEST(Spin, TellsAnActivationBeforeItsEffectsAndOnlyWhenItIsReal) {
  SpinBench bench({1, 1});
  bench.Place({0, 0}, 2, In(Self, [](IGameSpinContext& context) { context.Logic().AddValueGain(context, 3, true); }));
  EXPECT_EQ(bench.Spin(), 5);
  // A reference to the live list, so the check after the second spin sees the events of that spin.
  const auto& events = bench.Events.Events.Items();
  ASSERT_EQ(events.size(), 2);
  EXPECT_TRUE(platform::Is<ComponentActivatedEvent>(events[0]));
  // The gain carries the id of the activation that caused it, which ties the two events together.
  EXPECT_EQ(std::get<EntityEventSourceContext>(events[1]->SourceContext).CorrelatedComponentActivationEventId,
            events[0]->EventId);
  EXPECT_EQ(bench.Board()[0].History()->History().size(), 2);

  // Without events the total must stay the same, and the cell's history is left empty too.
  bench.WritesEvents = false;
  EXPECT_EQ(bench.Spin(), 5);
  EXPECT_THAT(events, IsEmpty());
  EXPECT_THAT(bench.Board()[0].History()->History(), IsEmpty());
}

TEST(Spin, GoesOnAfterAComponentFails) {
  SpinBench bench({1, 1});
  // The first component throws before the second has run; the second still turns 1 into 4, and the
  // failure leaves exactly one log line.
  bench.Place({0, 0}, bench.DefineSymbol(
                          1, {In(Self, [](IGameSpinContext&) { throw platform::Exception("broken"); }),
                              In(Self, [](IGameSpinContext& context) { context.Logic().MultiplyGain(context, 4); })}));
  EXPECT_EQ(bench.Spin(), 4);
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("[entity error] component LifecycleActionComponent from Symbol "
                                                     "tried to active on Symbol  during Self and failed")));
}

TEST(EmptyCell, HasAStandInThatNobodyMistakesForAnEntity) {
  SpinBench bench({1, 1});
  const IEntityDecorator& standIn = GetEntityOrEmpty(bench.Board()[0], bench.Context());
  EXPECT_EQ(standIn.InstanceId(), InstanceId::EmptyId);
  EXPECT_EQ(standIn.Container.Get(), &bench.Board()[0]);
  EXPECT_FALSE(bench.At({0, 0}));
}

TEST(BetweenSpins, EffectsChangeTheInventoryAndRefuseWhatNeedsABoard) {
  SpinBench bench({2, 1});
  const auto& frog = bench.DefineSymbol(
      1, {In(OnCreated, [](IGameSpinContext& context) { context.Logic().AddToEntityCounter(context, 2, false); })});
  const auto& tadpole = bench.DefineSymbol(1);
  bench.Load();
  IGameSpinContext& scratch = CreateScratchContext(bench.Context());
  IGameLogicController& logic = scratch.Logic();
  // The tadpole is created without a position, and the new context makes it the target of the
  // calls below.
  IGameSpinContext& context = scratch.CreateNewContext(nullptr, logic.CreateEntity(scratch, tadpole.Id, {}));
  const auto grown = logic.TransformEntity(context, frog.Id);
  EXPECT_EQ(bench.CountOwned(frog), 1);
  // The counter of 2 comes from the frog's OnCreated effect, which therefore runs outside a spin
  // as well.
  EXPECT_EQ(grown->WrappedEntity().Counter(), 2);
  EXPECT_THROW(logic.AddValueGain(context, (*context.Board())[0], 1, true), platform::Exception);
  logic.Destroy(context, grown);
  EXPECT_EQ(bench.CountOwned(frog), 0);
}

TEST(EntityFactory, UsesUpEmptySlotsAndRefusesWhatTheRunCannotHave) {
  SpinBench bench({1, 1});
  const auto& unique = bench.DefineSymbol(1, {Make<OnePerGameComponent>()});
  bench.Load();
  auto& factory = bench.Get<EntityFactory>();
  const auto& slots = bench.Game->Inventory.Symbols();
  const std::size_t slotCount = slots.size();

  // Takes the last empty slot, which is why the number of slots does not change.
  BaseEntity& first = factory.Create(bench.Context(), SymbolMetadataReferences(unique.Id, {}, true))->WrappedEntity();
  EXPECT_EQ(slots.back().Get(), &first);
  EXPECT_EQ(slots.size(), slotCount);
  // Three refusals, each answered with null and one log line: a second copy of a one-per-game
  // symbol, an id without metadata, and an instance that is not owned.
  EXPECT_FALSE(factory.Create(bench.Context(), SymbolMetadataReferences(unique.Id)));
  EXPECT_FALSE(factory.Create(bench.Context(), SymbolMetadataReferences(platform::Guid::New())));
  EXPECT_FALSE(factory.Duplicate(bench.Context(), 99));
  EXPECT_THAT(bench.TakeLog(), ElementsAre(HasSubstr("already exists"), HasSubstr("can't find metadata"),
                                           HasSubstr("Can't find symbol")));

  first.SetCounter(3);
  // Duplicate is not held to the one-per-game rule that stopped Create above. The copy gets an id
  // of its own but takes over the counter and the upgrade.
  factory.Duplicate(bench.Context(), first.InstanceId);
  EXPECT_NE(slots.back()->InstanceId, first.InstanceId);
  EXPECT_EQ(slots.back()->Counter(), 3);
  EXPECT_TRUE(slots.back()->References.IsUpgraded());
}

}  // namespace

}  // namespace engine
