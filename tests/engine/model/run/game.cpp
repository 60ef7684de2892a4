/*
 * Builds a run filled with unusual values and uses it to test saving, loading and cloning for
 * simulation. Saves are compared as JSON text, which covers nested members without naming them,
 * and selected members are then checked directly. Cloning is tested for independence from the
 * original, for what it leaves out and for reuse of entities from an earlier clone. The last test
 * classifies a run by the world its content returns.
 */
#include "engine/model/run/game.h"

#include "engine/contracts/worlds.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "tests/support/empty_content.h"
#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using platform::DateTime;
using platform::Guid;
using platform::Make;
using platform::ReadJson;
using platform::Ref;
using platform::WriteJson;
using testing::IsEmpty;

// Puts a relic and an upgraded symbol into one list, so a save has to record the concrete type of
// each element to restore it.
Ref<EntityPickInputState> PickOfRelics() {
  const auto picker = Make<RelicPickEventMetadata>();
  picker->IsHeroRelicPicker = true;
  picker->RarityChanceGenerator = {Make<WeightedChance<RarityType>>(2.5f, RarityType::Epic)};
  auto pick = Make<EntityPickInputState>();
  pick->PickMetadata = picker;
  pick->EntityMetadataReferencesList = {Make<RelicMetadataReferences>(Guid::New()),
                                        Make<SymbolMetadataReferences>(Guid::New(), Guid::New(), true)};
  pick->RerollPrice = 2;
  pick->NewPicks.Add(Guid::New());
  return pick;
}

Ref<InGameShopInputState> Shop() {
  const auto symbol = Make<InGameEntityShopOffer>();
  symbol->MetadataReferences = Make<SymbolMetadataReferences>(Guid::New());
  symbol->Price = {5, 4, 3, 1};
  auto shop = Make<InGameShopInputState>();
  // The list mixes an offer that is still open with a bought one, two types that must both survive
  // saving.
  shop->Symbols = {symbol, Make<BoughtInGameShopOffer>(Guid::New())};
  shop->BoosterPacks = {Make<InGameBoosterPackShopOffer>()};
  shop->DiscountData = InGameShopViewOnlyDiscountData{{{SourceType::Evolve, 0.2f}}};
  shop->UpgradeSymbolData.SupportedEntities.Add(7);
  return shop;
}

// Every member differs from that of a new run.
Ref<Game> RunInFullSwing() {
  auto run = Make<Game>(Guid::New(), DateTime::Utc(2024, 5, 6), HeroType::Knight, 12);
  RecordedDebug debug;
  run->BoardSize = {4, 3};
  run->MaxBoardSize = SimpleVector2Int{6, 5};
  run->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::MaxSpinAmount, 30);
  run->SymbolPickData.QueuedPickers = {Make<SymbolPickEventMetadata>()};
  run->PickerGameData.ConsumedEntityIds = {Guid::New()};
  // The order matters to the tests: the pick goes in first and is therefore the current state,
  // while the shop and the relic to come are found by query.
  run->InputQueue.AddNewInputState(PickOfRelics(), false);
  run->InputQueue.AddNewInputState(Shop(), false);
  run->InputQueue.AddNewInputState(Make<PreSpinInputState>(std::vector{1, 2, 3}), false);
  const auto relicToCome = Make<PreRelicPickInputState>();
  relicToCome->RelicPickHeroType = HeroType::Knight;
  run->InputQueue.AddNewInputState(relicToCome, false);
  // The empty second slot has to keep its place through saving and cloning.
  run->Inventory.Symbols() = {Make<Symbol>(SymbolMetadataReferences(Guid::New(), Guid::New(), true)), nullptr};
  // Taking the id from the inventory also advances its counter, so the saved counter differs from
  // that of a new one.
  run->Inventory.Symbols()[0]->InstanceId = run->Inventory.GenerateNextInstanceId();
  run->Inventory.Relics() = {Make<Relic>(RelicMetadataReferences(Guid::New()))};
  // The balance exceeds 32 bits, so any narrowing on the way through JSON would show.
  run->StageData.Balance = 5'000'000'000;
  run->WorldData.IsEndlessMode = true;
  run->Parameters.ModifierValues.Set(Guid::New(), std::int64_t{3});
  run->PickerLuckData.IncreaseLuck(1.5f);
  run->GameLuckData.RarityPityCounters[RarityType::Epic] = 4;
  run->GameSessionData.Features.ToggleStates[FeatureType::Luck] = false;
  run->GameSessionData.GameStatistics.GameGainByEntity.Set(Guid::New(), 9);
  run->InGameConsecutiveLoginData.ActiveConsecutiveLoginModifiers.Add(Guid::New());
  run->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.AddValue(40);
  // The cooldown begins at the run's own starting time, so asking at StartingTimeUtc after loading
  // must find it active.
  run->InGameRvData.RelicRerollRvCooldown.TriggerCooldown(DateTime::Utc(2024, 5, 6), platform::TimeSpan::FromHours(1));
  run->LootGoblinData = InGameLootGoblinData{{Make<RewardDTO>(RewardType::HardCurrency, 5)}, Guid::New(), 8};
  run->WorldPredeterminedItemsData.PredeterminedItems.Add(Guid::New());
  run->MetaResourcesAwarded.Set(MetaGameResourceType::SoftCurrency, 70);
  run->GameModuleProvider.Add(Make<XpBonusGameModule>(), debug);
  return run;
}

TEST(Game, IsSavedWhole) {
  const Ref<Game> run = RunInFullSwing();
  const std::string saved = WriteJson(run);
  Ref<Game> read;
  EXPECT_THAT(ReadJson(saved, read), IsEmpty());
  // Equal text shows that reading lost nothing that was written. It cannot reveal a member that
  // writing leaves out, which is why single members are compared with the original below.
  EXPECT_EQ(WriteJson(read), saved);

  EXPECT_EQ(read->RunId, run->RunId);
  EXPECT_EQ(read->StartingTimeUtc, run->StartingTimeUtc);
  EXPECT_EQ(read->MaxBoardSize, run->MaxBoardSize);
  EXPECT_EQ(read->ActiveModifiers.NumericModifiers().GetModifierValue(NumericParameterType::MaxSpinAmount), 30);
  EXPECT_TRUE(platform::Is<SymbolPickEventMetadata>(read->SymbolPickData.QueuedPickers.at(0)));
  const auto pick = read->InputQueue.CurrentState().As<EntityPickInputState>();
  const auto picker = pick->PickMetadata.As<const RelicPickEventMetadata>();
  EXPECT_TRUE(picker->IsHeroRelicPicker);
  EXPECT_EQ(picker->RarityChanceGenerator.at(0)->Chance(), 2.5f);
  EXPECT_TRUE(platform::Is<SymbolMetadataReferences>(pick->EntityMetadataReferencesList.at(1)));
  const auto isRelicToCome = [](const IGameInputState& state) {
    const auto relicToCome = platform::As<const PreRelicPickInputState>(state);
    return relicToCome && relicToCome->RelicPickHeroType == HeroType::Knight;
  };
  // The concrete type and its hero must both be restored for this query to match.
  EXPECT_EQ(read->InputQueue.Query(isRelicToCome).size(), 1u);
  EXPECT_TRUE(read->Inventory.Symbols().at(0)->References.IsUpgraded());
  EXPECT_FALSE(read->Inventory.Symbols().at(1)) << "an empty slot";
  EXPECT_EQ(read->StageData.Balance, 5'000'000'000);
  EXPECT_EQ(read->Parameters.ModifierValues, run->Parameters.ModifierValues);
  EXPECT_EQ(read->PickerLuckData.LuckBonus(), 1.5f);
  EXPECT_FALSE(read->IsFeatureActive(FeatureType::Luck));
  // Reroll has no stored toggle and counts as active; only the explicit false for Luck turns a
  // feature off.
  EXPECT_TRUE(read->IsFeatureActive(FeatureType::Reroll));
  EXPECT_EQ(read->DynamicDifficultyData.AverageCoinsPerSpinSlidingWindow.Count(), 1);
  EXPECT_TRUE(read->InGameRvData.RelicRerollRvCooldown.IsInCooldown(run->StartingTimeUtc));
  EXPECT_EQ(read->LootGoblinData->Rewards.at(0)->Amount(), 5);
  EXPECT_TRUE(read->GameModuleProvider.TryGet<XpBonusGameModule>());
}

TEST(Game, KeepsItsDefaultsWhereASaveSaysNothing) {
  Game run;
  run.RunId = Guid();
  const std::string fresh = WriteJson(run);
  EXPECT_THAT(
      ReadJson(R"({"InputQueue": {}, "GameSessionData": {}, "DynamicDifficultyData": {}, "GameLuckData": {}})", run),
      IsEmpty());
  // Empty objects in a save must leave the defaults inside those members alone, not clear them.
  EXPECT_EQ(WriteJson(run), fresh);

  // The unknown modifier type and the unknown parameter name are each reported as a problem, yet
  // reading goes on and StageSpinAmount still arrives as 2.
  const auto problems = ReadJson(R"({"ActiveModifiers": {
      "_activeModifiers": [{"$type": "Gone.Modifier, Gone"}],
      "_numericModifiers": {"_modifiers": {"StageSpinAmount": 2, "Gone": 1}}}})",
                                 run);
  EXPECT_EQ(problems.size(), 2u);
  const GameNumericParameterModifiers& numbers = run.ActiveModifiers.NumericModifiers();
  EXPECT_EQ(numbers.GetModifierValue(NumericParameterType::StageSpinAmount), 2);
  // MaxSpinAmount is absent from the save, so its default of 1000 must outlast the reading of its
  // neighbours.
  EXPECT_EQ(numbers.GetModifierValue(NumericParameterType::MaxSpinAmount), 1000);
  run.ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::MaxSpinAmount, 12);
  EXPECT_EQ(numbers.GetModifierValue(NumericParameterType::MaxSpinAmount), 12);
}

TEST(Game, IsSimulatedOnCopies) {
  const Ref<Game> run = RunInFullSwing();
  const std::string before = WriteJson(run);
  // The clone carries over the inventory, input queue and stage data with equal content, but must
  // share no mutable object with the run.
  const Ref<Game> clone = run->CloneForSimulation();
  EXPECT_EQ(WriteJson(clone->Inventory), WriteJson(run->Inventory));
  EXPECT_EQ(WriteJson(clone->InputQueue), WriteJson(run->InputQueue));
  EXPECT_EQ(WriteJson(clone->StageData), WriteJson(run->StageData));

  // Changes to the clone must not change the run.
  const auto pick = clone->InputQueue.CurrentState().As<EntityPickInputState>();
  // These edits reach into nested objects on purpose. Copying just the lists of references would
  // pass the comparisons above and then alter the run here.
  pick->EntityMetadataReferencesList.at(1).As<SymbolMetadataReferences>()->SetEntityId(Guid());
  pick->NewPicks.Clear();
  const auto isShop = [](const IGameInputState& state) { return platform::Is<InGameShopInputState>(state); };
  const auto shop = clone->InputQueue.Query(isShop).at(0).As<InGameShopInputState>();
  shop->Symbols.at(0).As<InGameEntityShopOffer>()->Price = {};
  clone->Inventory.Symbols()[0]->SetCounter(5);
  clone->Inventory.Symbols()[0]->References.SetEntityId(Guid());
  clone->Inventory.Relics()[0]->InEffect = false;
  clone->StageData.Balance = 0;
  EXPECT_EQ(WriteJson(run), before);

  // Apart from what was copied, the clone is like a new run.
  Game fresh(run->WorldId, run->StartingTimeUtc, run->InGameHeroType, run->HeroRunNumber);
  // The constructor does not take the run id or the board sizes, so they are set by hand to match
  // what the clone keeps.
  fresh.RunId = run->RunId;
  fresh.BoardSize = run->BoardSize;
  fresh.MaxBoardSize = run->MaxBoardSize;
  // Clearing the three copied members leaves the rest for comparison. Modifiers, luck, statistics
  // and modules were all changed in the run, so any of them carried over would show up as a
  // difference.
  clone->Inventory = {};
  clone->InputQueue = {};
  clone->StageData = {};
  EXPECT_EQ(WriteJson(*clone), WriteJson(fresh));
}

TEST(Game, IsSimulatedOnCopiesMadeOfWhatTheLastOneHasLeft) {
  const Ref<Game> run = RunInFullSwing();
  // The stock links the two clones: the second one takes over entities of the first. An earlier
  // clone's entities must therefore not be relied on once the next is made from the same stock.
  Inventory::Stock stock;
  const auto last = run->CloneForSimulation(stock);
  const Ref<Symbol> symbol = last->Inventory.Symbols()[0];
  symbol->SetCounter(5);
  symbol->WasActivated = true;
  symbol->References.SetEntityId(Guid());
  // The symbol moves to slot 1 and the empty slot to 0. The next clone must restore the run's
  // order and not inherit this one.
  std::ranges::reverse(last->Inventory.Symbols());
  last->Inventory.Relics()[0]->InEffect = false;
  // Advances only this clone's counter; the next clone has to take the run's counter again.
  last->Inventory.GenerateNextInstanceId();

  const auto clone = run->CloneForSimulation(stock);
  // Compares the objects themselves, not their content: the same symbol is reused, and the line
  // below shows that its changes were overwritten.
  EXPECT_EQ(clone->Inventory.Symbols()[0], symbol);
  EXPECT_EQ(WriteJson(clone->Inventory), WriteJson(run->Inventory));
}

TEST(Game, KnowsTheKindOfItsWorld) {
  struct World : IWorldMetadata {
    explicit World(engine::GameModeType mode) : Mode(mode) {}
    engine::GameModeType GameModeType() const override { return Mode; }
    platform::Ptr<const IStageMetadata> GetStage(std::int64_t) const override { return nullptr; }
    engine::GameModeType Mode;
  };
  struct EventWorld final : World, IEventWorld {
    using World::World;
  };
  // Returns Known whatever id is asked for, so the run's own world id plays no part.
  struct Content final : EmptyContent {
    platform::Ptr<const IWorldMetadata> GetWorld(const Guid&) const override { return Known; }
    platform::Ptr<const IWorldMetadata> Known;
  } content;

  const World standard(GameModeType::Standard);
  const EventWorld tournament(GameModeType::Tournament);
  // An event world can be a tournament as well. Without a world all three answers are false, so a
  // run that is not standard need not be an event.
  const struct {
    platform::Ptr<const IWorldMetadata> World;
    bool IsStandard, IsEvent, IsTournament;
  } cases[] = {{standard, true, false, false}, {tournament, false, true, true}, {nullptr, false, false, false}};
  const Game game;
  for (const auto& [world, isStandard, isEvent, isTournament] : cases) {
    content.Known = world;
    EXPECT_EQ(game.IsStandardGame(content), isStandard);
    EXPECT_EQ(game.IsEventGame(content), isEvent);
    EXPECT_EQ(game.IsTournamentGame(content), isTournament);
  }
}

}  // namespace

}  // namespace engine
