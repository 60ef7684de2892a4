/*
 * Checks the actions that create, boost, upgrade, transform and destroy symbols, and those that
 * change the target's counter, gains and marks. The board is a single row of three cells with
 * Actor in the first; other symbols are placed beside it or kept in the inventory without a cell.
 * An action runs either in a spin, with Actor as source and a chosen column as target, or between
 * spins after loading. The tests then compare the inventory, the symbols, the events and the log,
 * where the events show what is told and not just what changed.
 */
#include "engine/config/entities/booster_metadata.h"
#include "engine/logic/nodes/actions/change_entity.h"
#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/nodes/actions/destroy.h"
#include "engine/logic/nodes/actions/target_values.h"
#include "engine/logic/nodes/base/temporary_variable.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/nodes/values/random_entities.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/lockers/content_locker.h"
#include "tests/support/recorded_checks.h"
#include "tests/support/scripted_values.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

using platform::Guid;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

struct EntityActions : testing::Test, SpinBench {
  // The members declared below are initialised before this body runs, so Locked already refers to
  // its type here. It asks for player level 50.
  EntityActions() : SpinBench({3, 1}) {
    const auto level = Make<PlayerLevelContentLocker>();
    level->Target = 50;
    const auto lock = Make<LockedContentComponent>();
    lock->LockConditions = level;
    Locked.Components->Add(lock);
  }

  // Runs the action with the symbol in the first cell as its source, and the one in that column as its target.
  bool Run(const IGameLogicAction& action, std::int32_t column = 0) {
    // With the default column the source is also its own target. Tests that must tell the two
    // apart pass another column.
    return action.TryExecute(ContextOf(At({0, 0}), At({column, 0})), SourceType::Entity);
  }
  bool RunBetweenSpins(const IGameLogicAction& action) {
    Load();
    return action.TryExecute(Context(), SourceType::Unknown);
  }

  Symbol& KeepOffBoard(const SymbolEntityMetadata& type) {
    // The symbol goes straight into the inventory and gets no cell. It needs an instance id from
    // the inventory's own counter, so that it cannot clash with those already owned.
    Symbol& symbol = *Game->Inventory.Symbols().emplace_back(Make<Symbol>(SymbolMetadataReferences(type.Id)));
    symbol.InstanceId = Game->Inventory.GenerateNextInstanceId();
    return symbol;
  }

  static auto Boosters(std::vector<Guid> ids) { return Make<ScriptedValue<Guid, IBoosterIdProvider>>(std::move(ids)); }

  SymbolEntityMetadata& Plain = DefineSymbol(1);
  SymbolEntityMetadata& Locked = DefineSymbol(1);
  Symbol& Actor = Place({0, 0}, 1);
  const Guid Booster = Content.EntityBoosters.front()->Id;
};

// ---- Creating

TEST_F(EntityActions, CreatesBeyondAFullBoardAndRunsItsActionsOnEachThatPassesTheCondition) {
  Place({1, 0}, 1);
  std::vector<bool> arePlaced;
  CreateEntityAction create;
  create.ToSpawnProvider = Make<ConstantEntityProvider>(Plain.Id);
  // Three symbols are made, so the third read is the one that counts; the two before it only help
  // to decide whether the action may run.
  create.AmountToSpawn = InTurn(1, 2, 3);
  // The first answer is for the action as a whole, the others for the three new symbols. The
  // second symbol fails the condition but is still created; just its sub-actions are skipped.
  create.Condition = When(InTurn(/* the whole */ true, true, false, true));
  create.SubActions = {Does([&](IGameSpinContext& context) {
    // Inside the sub-actions the outer target has become the source, and the new symbol is the
    // target.
    EXPECT_EQ(context.Source(), At({1, 0}));
    arePlaced.push_back(static_cast<bool>(context.Target()->Container));
  })};

  EXPECT_TRUE(Run(create, 1));
  EXPECT_EQ(CountOwned(Plain), 3);
  // One cell was free. The first symbol took it, and the third, the next to run the sub-actions,
  // has no cell.
  EXPECT_THAT(arePlaced, ElementsAre(true, false));

  create.AmountToSpawn = Constant(0);
  // An amount of zero still counts as done, unlike a condition that fails.
  EXPECT_TRUE(Run(create));
  create.Condition = When(Constant(false));
  EXPECT_FALSE(Run(create));
}

TEST_F(EntityActions, CreatesIntoTheCellThatTheTargetHasLeft) {
  Place({2, 0}, 1);
  const auto create = Make<CreateEntityAction>();
  create->ToSpawnProvider = Make<ConstantEntityProvider>(Plain.Id);
  // The middle cell is free as well, so a random choice would be possible. The unchanged seed
  // shows that the new symbol took the target's old cell without a draw.
  const std::int32_t seed = Random.GetSeed();

  Run(*DoesAll({Make<DestroyAction>(), create}), 2);
  EXPECT_EQ(At({2, 0})->TypeId(), Plain.Id);
  EXPECT_EQ(Random.GetSeed(), seed);
}

TEST_F(EntityActions, CreatesWithABoosterIfThereIsOneAndAnUpgradeIfThereIsOne) {
  SymbolEntityMetadata& upgradable = DefineSymbol(1);
  upgradable.UpgradedOverriddenValue = Constant(2);
  const auto isUpgraded = InTurn(true);
  std::vector<std::pair<std::optional<Guid>, bool>> made;
  CreateEntityAction create;
  // The first symbol gets the booster. The second gets an empty id, which means no booster rather
  // than an error.
  create.OptionalBoosterIdProvider = Boosters({Booster, Guid()});
  create.IsUpdated = isUpgraded;
  create.SubActions = {Does([&](IGameSpinContext& context) {
    const auto& references = platform::As<Symbol>(context.Target()->WrappedEntity())->References;
    made.emplace_back(references.BoosterId(), references.IsUpgraded());
  })};

  for (const Guid& id : {Plain.Id, upgradable.Id}) {
    create.ToSpawnProvider = Make<ConstantEntityProvider>(id);
    EXPECT_TRUE(RunBetweenSpins(create));
  }
  EXPECT_THAT(made, ElementsAre(Pair(Booster, false), Pair(std::nullopt, true)));
  // Plain has no upgraded value, so the question is not asked for it. The single read belongs to
  // the upgradable type.
  EXPECT_EQ(isUpgraded->Reads, 1u);
}

TEST_F(EntityActions, CreatingEndsWithTheFirstRefusalAndNeverGoesOnForever) {
  const SymbolEntityMetadata& unique = DefineSymbol(1, {Make<OnePerGameComponent>()});
  CreateEntityAction create;
  create.ToSpawnProvider = Make<ConstantEntityProvider>(unique.Id);
  create.AmountToSpawn = Constant(2'000'000'000);
  EXPECT_FALSE(Run(create));
  // One log entry for an amount of two billion: the loop stops at the first refusal instead of
  // trying the rest, and the run then returns false.
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("already exists")));

  create.ToSpawnProvider = Make<ConstantEntityProvider>(Plain.Id);
  // Each new symbol is destroyed at once, so the inventory does not fill up and no refusal ends
  // the loop. An exception has to.
  create.SubActions = {Make<DestroyAction>()};
  EXPECT_THROW(RunBetweenSpins(create), platform::Exception);
}

TEST_F(EntityActions, CreatingNeedsAllOrAnyOfItsOutcomesUnlocked) {
  using enum CreateEntityAction::EligibilityType;
  Load();
  // Only eligibility is asked here and nothing is created. One locked outcome spoils AllUnlocked,
  // while one unlocked outcome is enough for AnyUnlocked.
  const auto isEligible = [&](CreateEntityAction::EligibilityType eligibility, const std::vector<Guid>& outcomes) {
    const auto random = Make<RandomEntityProvider>();
    random->Options = GroupOf(outcomes);
    CreateEntityAction create;
    create.ToSpawnProvider = random;
    create.Eligibility = eligibility;
    return create.IsActionEligible(Context());
  };
  EXPECT_TRUE(isEligible(AllUnlocked, {Plain.Id}));
  EXPECT_FALSE(isEligible(AllUnlocked, {Plain.Id, Locked.Id}));
  EXPECT_TRUE(isEligible(AnyUnlocked, {Locked.Id, Plain.Id}));
  EXPECT_FALSE(isEligible(AnyUnlocked, {Locked.Id}));
}

TEST_F(EntityActions, WeightsMustNameJustTheRaritiesOfTheGroup) {
  Locked.Rarity = RarityType::Epic;
  const auto group = Make<EntityGroup>(Guid::New(), platform::OrderedSet<Guid>{Plain.Id, Locked.Id});
  Content.EntityGroups.push_back(group);
  Load();
  const auto picker = Make<WeightedRandomByRarityEntityPicker>();
  // The group holds Common and Epic, the weights name Common, Rare and Legendary. Epic therefore
  // lacks a weight and the other two have one too many; both mistakes are reported in one check.
  for (const RarityType rarity : {RarityType::Common, RarityType::Rare, RarityType::Legendary}) {
    picker->RarityWeights.push_back(Make<WeightedChance<RarityType>>(1, rarity));
  }
  const auto random = Make<RandomEntityProvider>();
  random->Options = Make<ConstantEntityGroupProvider>(group->Id);
  random->RandomProvider = picker;
  CreateEntityAction create;
  create.ToSpawnProvider = random;

  EXPECT_THAT(ChecksFailedBy(create, Services),
              ElementsAre("the following rarities are missing  in the weightedRarities: Epic",
                          "the following rarities have a weight but are not represented in the group: Rare,Legendary"));
}

TEST_F(EntityActions, SpawningFromTheInventoryCopiesWhatIsOffTheBoardAndMayBeCopied) {
  // Neither of these two may be copied, and Actor is on the board, so the first spawn finds no
  // candidate.
  KeepOffBoard(DefineSymbol(1, {Make<NonDuplicatableComponent>()}));
  KeepOffBoard(DefineSymbol(1, {Make<OnePerGameComponent>()}));
  const SpawnSymbolFromInventory spawn;
  EXPECT_FALSE(spawn.TryExecute(ContextOf(nullptr), SourceType::Unknown));

  KeepOffBoard(Plain);
  // The same spawn does nothing with Actor as source and target, and works with no source. The
  // kept symbol and its copy make 2.
  EXPECT_FALSE(Run(spawn));
  EXPECT_TRUE(spawn.TryExecute(ContextOf(nullptr), SourceType::Unknown));
  EXPECT_EQ(CountOwned(Plain), 2);
}

// ---- Changing

TEST_F(EntityActions, BoostsNeighboursAndDoesNotFallBackOnOthers) {
  const Symbol& neighbour = Place({1, 0}, Plain);
  Place({2, 0}, Plain);
  BoostRandomSymbolsAction boost;
  boost.BoosterProvider = Boosters({Booster});
  // Five are asked for but one neighbour is in reach, so the action takes what there is and still
  // returns true.
  boost.SymbolsToBoost = Constant(5);
  boost.RequireAdjacency = true;

  EXPECT_TRUE(Run(boost));
  // The neighbour already has its booster and the symbol two cells away is not adjacent. Without
  // the fallback nothing is left to boost, so no second event appears.
  EXPECT_FALSE(Run(boost));
  EXPECT_EQ(neighbour.References.BoosterId(), Booster);
  const auto events = EventsOf<SymbolBoostedEvent>();
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0]->BoostedSymbolId, neighbour.InstanceId);
}

TEST_F(EntityActions, ARelicHasNoNeighboursAndBoostsTheInventory) {
  Locked.IsBoostable = false;
  const Symbol& unfit = KeepOffBoard(Locked);
  const Symbol& fit = KeepOffBoard(Plain);
  const Relic& relic = Equip(DefineRelic());
  BoostRandomSymbolsAction boost;
  boost.BoosterProvider = Boosters({Booster});
  boost.SymbolsToBoost = Constant(5);
  boost.RequireAdjacency = true;

  // Adjacency cannot be judged from a relic. The action logs this and chooses from the whole
  // inventory instead, on the board and off it, still skipping types that are not boostable.
  EXPECT_TRUE(boost.TryExecute(ContextOf(InPlay(relic)), SourceType::Entity));
  EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("source is not a symbol")));
  EXPECT_TRUE(Actor.References.BoosterId() && fit.References.BoosterId());
  EXPECT_FALSE(unfit.References.BoosterId());
}

TEST_F(EntityActions, AnEmptyIdIsNoBooster) {
  BoostRandomSymbolsAction boost;
  boost.BoosterProvider = Boosters({Guid(), Booster});
  EXPECT_FALSE(RunBetweenSpins(boost));
  EXPECT_FALSE(Actor.References.BoosterId());
  EXPECT_TRUE(RunBetweenSpins(boost));
  // The boost between spins did take place, but no event tells of it.
  EXPECT_THAT(Events.Events.Items(), IsEmpty());
}

TEST_F(EntityActions, UpgradesASymbolOnceAndNothingElse) {
  const Relic& relic = Equip(DefineRelic());
  const UpgradeSymbolAction upgrade;
  EXPECT_TRUE(Run(upgrade));
  EXPECT_TRUE(Actor.References.IsUpgraded());
  // A symbol that is already upgraded is refused, and so are a relic and the empty cell tried
  // below.
  EXPECT_FALSE(Run(upgrade));
  EXPECT_FALSE(upgrade.TryExecute(ContextOf(nullptr, InPlay(relic)), SourceType::Entity));
  EXPECT_FALSE(upgrade.TryExecute(ContextOf(nullptr, GetEntityOrEmpty(Board()[1], Context())), SourceType::Entity));
}

TEST_F(EntityActions, TheSourceTransformsOnlyIntoAnUnlockedSymbol) {
  const Guid relic = DefineRelic().Id;
  Place({1, 0}, 1);
  TransformSelfAction transform;
  for (const Guid& refused : {Locked.Id, relic, Guid()}) {
    transform.TransformTo = Make<ConstantEntityProvider>(refused);
    // The target is another symbol than Actor, so a transformation of the wrong one would show. A
    // locked type, a relic and an empty id all leave Actor as it was.
    EXPECT_FALSE(Run(transform, 1));
    EXPECT_NE(Actor.TypeId(), refused);
  }
  transform.TransformTo = Make<ConstantEntityProvider>(Plain.Id);
  EXPECT_TRUE(Run(transform, 1));
  EXPECT_EQ(Actor.TypeId(), Plain.Id);
  // Exactly one Plain means that the target was not transformed along with the source.
  EXPECT_EQ(CountOwned(Plain), 1);
}

// ---- Destroying

TEST_F(EntityActions, DestroysATypeOnTheBoardAndOffIt) {
  Place({1, 0}, Plain);
  KeepOffBoard(Plain);
  KeepOffBoard(Plain);
  DestroyAllEntitiesOfTypeAction destroy;
  destroy.EntityTypesProvider = GroupOf({Plain.Id});

  // The action needs a spin: between spins it throws instead of returning false.
  EXPECT_THROW(RunBetweenSpins(destroy), platform::Exception);
  EXPECT_TRUE(Run(destroy));
  EXPECT_EQ(CountOwned(Plain), 0);
  // All three are gone, but there is one event, for the symbol that was on the board.
  EXPECT_EQ(EventsOf<EntityDestroyedEvent>().size(), 1u);
  EXPECT_FALSE(Run(destroy));

  KeepOffBoard(Plain);
  // A symbol off the board is enough for the action to count as done, even though no event
  // follows.
  EXPECT_TRUE(Run(destroy));
}

TEST_F(EntityActions, EmptyingTheInventorySparesRelicsAndTheSpinUnderWay) {
  EXPECT_THAT(FirstFailureOf(DestroyAllSymbolsFromInventory(), Services), HasSubstr("ConfirmAction must be set"));
  Equip(In(ComponentLifecycleType::PreSpin, Make<DestroyAllSymbolsFromInventory>(true)));
  // The relic empties the inventory before the first spin pays, yet Actor still pays its 1 in that
  // spin. The second spin has no symbols left and pays 0.
  EXPECT_EQ(GainsOfSpins(2), Gains({1, 0}));
  EXPECT_EQ(Game->Inventory.Relics().size(), 1u);
}

// ---- The target's values

TEST_F(EntityActions, ChangingACounterGrowsWithTheStakeAndSettingItDoesNot) {
  Stake = 7;
  ChangeCounterAction change;
  change.ToAdd = Constant(1);
  SetCounterAction set;
  set.ToSet = InTurn(3.9f, 3.0f, -2.0f);
  Run(change);
  for (int i = 0; i < 3; ++i) Run(set);

  std::vector<std::pair<std::int32_t, std::int32_t>> told;
  for (const auto event : EventsOf<CounterChangedEvent>()) {
    told.emplace_back(event->OldCounterValue, event->NewCounterValue);
  }
  // The stake turns 1 into 7, while 3.9 is set as 3. A set that alters the counter leaves two
  // events, first the value it really takes and then the value asked for: -2 is told as 0 and then
  // as -2. Setting 3 over 3 leaves one.
  EXPECT_THAT(told, ElementsAre(Pair(0, 7), Pair(7, 3), Pair(7, 3), Pair(3, 3), Pair(3, 0), Pair(3, -2)));
}

TEST_F(EntityActions, ACounterSetOutOfRangeStopsAtTheNearerEnd) {
  SetCounterAction set;
  // Both numbers are far outside a 32-bit integer. The upper end is the largest integer, but the
  // lower end is 0, since a counter is not set below zero.
  set.ToSet = InTurn(1e20f, -1e20f);
  Run(set);
  EXPECT_EQ(Actor.Counter(), std::numeric_limits<std::int32_t>::max());
  Run(set);
  EXPECT_EQ(Actor.Counter(), 0);
}

TEST_F(EntityActions, GainsMarksAndNotesGoToTheTarget) {
  const Symbol& target = Place({1, 0}, 0);
  const auto pay = Make<AddManaAction>();
  pay->Value = Constant(4);
  const auto multiply = Make<IncreaseMultiplierAction>();
  multiply->ToIncrease = Constant(1.5f);
  const auto note = Make<SetTemporaryVariableAction>();
  note->ValueToSet = Constant(2.5f);

  Run(*DoesAll({pay, multiply, note, Make<SetActivatedAction>()}), 1);
  // 4 times 1.5 makes 6, paid in the target's cell. The source's cell stays at 0, as only the
  // actions run here and not a whole spin.
  EXPECT_EQ(CellGains(), Gains({0, 6, 0}));
  EXPECT_EQ(InPlay(target).Components().GetOrCreateState<TemporaryVariableState>().Value, 2.5f);
  EXPECT_TRUE(target.WasActivated && !Actor.WasActivated);
}

}  // namespace

}  // namespace engine
