#include "engine/logic/pickers/entity_picker.h"

#include <map>

#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/pickers/entity_pool.h"
#include "engine/logic/pickers/picker_luck.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/requests/pick_entity_request.h"
#include "platform/core/description.h"
#include "tests/support/picker_bench.h"
#include "tests/support/scripted_random.h"

namespace engine {
namespace {

using platform::Make;
using enum RarityType;

PickerOptions Generate(PickerBench& bench, const auto& builder) {
  return bench.Get<EntityPickerService>().GeneratePicks(bench.Context(), *builder.Build(bench.Context()));
}

bool IsUpgraded(const platform::Ref<IEntityMetadataReferences>& option) {
  return platform::As<SymbolMetadataReferences>(option)->IsUpgraded();
}

// ---- Options

TEST(EntityPicker, DrawsRarityThenUpgradeThenSymbolForEachPlaceThatIsLeftToChance) {
  PickerBench bench;
  ScriptedRandom random{/* forced rarity */ 0.9f, 0.9f, /* all by chance */ 0.9f, 0.1f, 0.1f};
  bench.Services.Container().RegisterInstance<IRandomProvider>(random);
  const auto first = bench.AddSymbol().Id;
  const auto second = bench.AddSymbol().Id;
  bench.AddSymbol(Rare);
  SymbolEntityMetadata& upgradable = bench.AddSymbol(Rare);
  upgradable.UpgradedOverriddenValue = Constant(2);

  const auto options = Generate(bench, SymbolPicker(3)
                                           .WithPredeterminedEntityIds({first})
                                           .WithForceRarities({Legendary, Common})
                                           .WithRarityGenerator(Weights({1, 1}))
                                           .WithUpgradeChance(0.5f));

  EXPECT_EQ(IdsOf(options), (Ids{first, second, upgradable.Id}));
  EXPECT_FALSE(IsUpgraded(options[1]));
  EXPECT_TRUE(IsUpgraded(options[2]));
  EXPECT_TRUE(random.Draws.empty());
}

TEST(EntityPicker, CutsAPickerThatWouldTakeAllMemory) {
  PickerBench bench;
  bench.AddSymbol();
  EXPECT_EQ(Generate(bench, SymbolPicker(2'000'000'000).WithAllowDuplicates(true)).size(), 100u);
  EXPECT_THAT(bench.Debug.Messages, testing::Contains(testing::HasSubstr("is cut to")));
}

TEST(EntityPicker, LooksBelowAnEmptyRarityAndForRelicsThenAbove) {
  PickerBench bench;
  Ids symbols, relics;
  for (const RarityType rarity : {Common, Rare, Epic, Legendary}) {
    symbols.push_back(bench.AddSymbol(rarity).Id);
    relics.push_back(bench.AddRelic({}, rarity).Id);
  }
  const std::vector allRare(5, Rare);

  EXPECT_EQ(bench.Offered(SymbolPicker(3).WithForceRarities(allRare)), (Ids{symbols[1], symbols[0], symbols[1]}));
  EXPECT_EQ(bench.Debug.Messages, std::vector<std::string>{"Warning: using fallback entity pool for type Symbol"});
  EXPECT_THROW(bench.Open(RelicPicker(5).WithForceRarities(allRare)), EmptyEntityPoolException);
  EXPECT_EQ(bench.Offered(RelicPicker(4).WithForceRarities(allRare)),
            (Ids{relics[1], relics[0], relics[2], relics[3]}));
}

TEST(EntityPicker, PassesOverARarityWhoseSymbolsCannotTakeWhatIsForced) {
  PickerBench bench;
  bench.AddSymbol(Epic).IsBoostable = false;
  bench.Content.Symbols.back()->UpgradedOverriddenValue = Constant(2);
  bench.AddSymbol(Rare);
  SymbolEntityMetadata& fit = bench.AddSymbol();
  fit.UpgradedOverriddenValue = Constant(2);
  const auto picker =
      SymbolPicker(1).WithForceRarities({Epic}).WithForceUpgraded(1).WithForceBoosterIds({platform::Guid::New()});

  EXPECT_EQ(bench.DrawsOf([&] { EXPECT_EQ(IdsOf(Generate(bench, picker)), Ids{fit.Id}); }), 3);
}

TEST(EntityPicker, OffersASymbolOnceThoughThePoolHasItTwice) {
  PickerBench bench;
  const auto twice = bench.AddSymbol().Id, once = bench.AddSymbol().Id;
  for (int i = 0; i < 10; ++i) {
    EXPECT_THAT(bench.Offered(SymbolPicker(2).WithEntityPool({twice, twice, once})),
                testing::UnorderedElementsAre(twice, once));
  }
}

TEST(EntityPicker, OffersNoLockedRarityUnlessItIsTheMinimum) {
  PickerBench bench;
  const auto common = bench.AddSymbol().Id;
  const auto rare = bench.AddSymbol(Rare).Id;
  const auto epic = bench.AddSymbol(Epic).Id;
  bench.Luck.RarityLuckConfigs[Rare].MinStageNumber = bench.Luck.RarityLuckConfigs[Epic].MinStageNumber = 3;
  auto picker = SymbolPicker(5).WithAllowDuplicates(true).WithRarityGenerator(Weights({1, 1e4f, 1e8f}));

  bench.Game->GameSessionData.StagesCompleted = 2;
  EXPECT_EQ(bench.Offered(picker), Ids(5, common));
  EXPECT_EQ(bench.Offered(picker.WithMinimumPickRarity(Rare)), Ids(5, rare));
  bench.Game->GameSessionData.StagesCompleted = 3;
  EXPECT_EQ(bench.Offered(picker), Ids(5, epic));
}

TEST(EntityPicker, FavoursNewSymbolsAndTheHerosOwn) {
  PickerBench bench;
  // The symbols have the weights 1, 1 + 2 and (1 + 2) * 2.
  ScriptedRandom random{0.09f, 0.11f, 0.39f, 0.41f};
  bench.Services.Container().RegisterInstance<IRandomProvider>(random);
  const auto known = bench.AddSymbol().Id;
  const auto fresh = bench.AddSymbol().Id;
  SymbolEntityMetadata& own = bench.AddSymbol();
  own.HeroPoolType = HeroType::StartingHero;
  bench.AddSymbol().AppearsInPicker = false;
  bench.Picks.HeroSymbolsSpawnChanceMultiplier = 2;
  NewEntityLuckConfig& newness = bench.Luck.NewEntityLuckConfig;
  newness.NewEntityWeights[NewEntityWeightType::Regular] = 0;
  newness.NewEntityWeights[NewEntityWeightType::High] = 2;
  newness.MaxAmountOfPicksForAnyLuckModifer = 1;
  bench.Player.Progress.StatisticsTracker.EntitiesStatistics[known].SelectedInPickerAmount = 1;
  bench.Player.Progress.StatisticsTracker.GamesPlayed = 0;  // the tutorial makes no draw for upgrades

  EXPECT_EQ(bench.Offered(SymbolPicker(4).WithAllowDuplicates(true).WithForceRarities(std::vector(4, Common))),
            (Ids{known, fresh, fresh, own.Id}));
  EXPECT_TRUE(bench.Debug.Messages.empty());
}

// ---- The pool

struct PaysBetweenRuns final : SharedPoolLimitedComponent {
  static void Describe(platform::Description<PaysBetweenRuns>& type) { type.Base<SharedPoolLimitedComponent>(); }
};
const bool isRegistered = (platform::RegisterTypes<PaysBetweenRuns>(), true);

TEST(EntityPool, LeavesOutWhatTheRunMayNotBeOffered) {
  PickerBench bench;
  EntityPickerGameData& data = bench.Game->PickerGameData;
  auto& switches = bench.Game->GameSessionData.Features.ToggleStates;
  const RelicEntityMetadata& key = bench.AddRelic();
  const auto lock = Make<LockedContentComponent>();
  const auto level = Make<PlayerLevelContentLocker>();
  level->Target = 5;
  lock->LockConditions = level;
  const auto dependency = Make<AppearsInPickerOnlyIfAnyDependentEntityInInventoryComponent>();
  dependency->EntityTypes = Make<InlineEntityGroupProvider>(Ids{key.Id});

  // A different rule keeps each symbol out of the pool. The function beside it lifts that rule.
  std::vector<std::pair<platform::Guid, std::function<void()>>> cases{
      {bench.AddSymbol().Id, [&] { data.ExcludedFromEntityPool.Clear(); }},
      {bench.AddSymbol().Id, [&] { data.ReservedByPickersEntityIds.Clear(); }},
      {bench.AddSymbol().Id, [&] { bench.Game->InGameHeroType = HeroType::Knight; }},
      {bench.AddSymbol(Common, Make<OnePerGameComponent>()).Id, [&] { data.ConsumedEntityIds.clear(); }},
      {bench.AddSymbol(Common, lock).Id, [&] { switches[FeatureType::FilterLockedEntities] = false; }},
      {bench.AddSymbol(Common, Make<PaysBetweenRuns>()).Id, [&] { data.MetaResourceEntitiesPicksLeft = 1; }},
      {bench.AddSymbol(Common, dependency).Id, [&] { bench.PutIntoRun(key); }},
      {bench.AddSymbol(Common, Make<OnlyIfFeatureAvailableComponent>()).Id,
       [&] { switches[FeatureType::Reroll] = true; }}};
  data.ExcludedFromEntityPool.Add(cases[0].first);
  data.ReservedByPickersEntityIds.Add(cases[1].first);
  bench.Content.Symbols[2]->HeroPoolType = HeroType::Knight;
  data.ConsumedEntityIds.push_back(cases[3].first);
  switches[FeatureType::Reroll] = false;

  const auto& pools = bench.Get<EntityPoolController>();
  Ids expected;
  EXPECT_EQ(pools.GetFilteredEntityPool(bench.Context(), EntityType::Symbol), expected);
  for (const auto& [id, giveWay] : cases) {
    giveWay();
    expected.push_back(id);
    EXPECT_EQ(pools.GetFilteredEntityPool(bench.Context(), EntityType::Symbol), expected);
  }

  const auto ofKnight = bench.AddRelic(HeroType::Knight).Id;
  const Ids asked{expected[0], platform::Guid::New(), key.Id, bench.AddRelic(HeroType::CrimeWorld).Id, ofKnight};
  EXPECT_EQ(pools.GetFilteredEntityPool(bench.Context(), EntityType::Relic, asked), Ids{ofKnight});
}

TEST(PickBuilders, TakeFromTheRunWhatContentLeavesOpen) {
  PickerBench bench;
  const auto excluded = bench.AddSymbol().Id;
  const auto inPool = bench.AddSymbol().Id;
  const auto other = bench.AddSymbol().Id;
  bench.Game->PickerGameData.ExcludedFromEntityPool.Add(excluded);
  bench.Reset(&GameConfigMetadata::UpgradedSymbolInPickerConfig);
  bench.Game->StageData.StageMetaDataIndex = 9;
  bench.Game->PickerLuckData.SkipLuckBonus = 10;
  EntityPickMetadataEditorProxy proxy;
  proxy.EntityPool = Make<InlineEntityGroupProvider>(Ids{excluded, inPool});
  proxy.PredeterminedEntitiesPositions = {{1, inPool}, {0, other}};

  const auto picker = EntityPickEventMetadataBuilderFactory::FromProxy(proxy, bench.Context()).Build(bench.Context());

  EXPECT_EQ(picker->EntityPool, Ids{inPool});
  EXPECT_EQ(picker->FallbackEntityPool, (Ids{inPool, other}));
  EXPECT_EQ(picker->PredeterminedEntityIds, (Ids{other, inPool}));
  EXPECT_EQ(picker->LuckModifierSnapshot->LuckBonus(), 10);
  EXPECT_FLOAT_EQ(picker->UpgradeSpawnChance, 0.0375f);

  proxy.PredeterminedEntitiesPositions.Remove(0);
  EXPECT_THROW(EntityPickEventMetadataBuilderFactory::FromProxy(proxy, bench.Context()), platform::Exception);
}

// ---- Luck

TEST(PickerLuck, ShiftsWeightsTowardsHigherRaritiesOnlyAboveOne) {
  PickerBench bench;
  const std::pair<float, std::array<float, 4>> cases[] = {
      {2, {3, 3.5198f, 4.1748f, 5}}, {0.5f, {1.5f, 1.3969f, 1.315f, 1.25f}}, {-0.5f, {1, 1, 1, 1}}};
  for (const auto& [luck, weights] : cases) {
    WeightedChanceGenerator<RarityType> rarities(bench.Random, Weights({1, 1, 1, 1}));
    bench.Get<PickerLuckModifiersController>().ApplyLuckModifierOnWeightGenerator(rarities, luck);
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(rarities.Chances()[i].Chance(), weights[i], 1e-4) << luck;
  }
}

TEST(PickerLuck, AddsUpThenIsCappedThenLessenedByDifficulty) {
  PickerBench bench;
  bench.Configure(&GameConfigMetadata::DynamicDifficultyConfig).LowestLuckModifierDifficultyMultiplier = 0.5f;
  bench.BeginnersLuck.LuckModifier = 2;
  bench.Player.Progress.StatisticsTracker.SpinAmount = 75;
  bench.Luck.PerSpinLuckModifier = 0.25f;
  bench.Luck.MaxLuckModifierFromSpins = 2;
  bench.Game->GameSessionData.TotalAmountOfSpins = 100;
  bench.Game->PickerLuckData.BaseLuckBonus = 4;
  const auto picker = SymbolPicker(1).Build(bench.Context());
  const auto luck = [&] {
    return bench.Get<PickerLuckModifiersController>().SymbolLuckModifier(bench.Context(), *picker);
  };

  EXPECT_EQ(luck(), 4 + 2 + 1.5f);
  bench.BeginnersLuck.DurationInSpins = 0;
  bench.Player.Progress.StatisticsTracker.SpinAmount = 0;
  EXPECT_EQ(luck(), 4 + 2);
  bench.Luck.MaxLuckModifier = 5;
  bench.Game->DynamicDifficultyData.LastSpinDdaModifier = 1;
  EXPECT_EQ(luck(), 2.5f);
}

TEST(PickerLuck, GrowsWithSkipsAndAPickEndsOnlyTheRow) {
  PickerBench bench;
  bench.Luck.MaxLuckModifierFromSkips = 0.25f;
  const auto picked =
      bench.Get<EntityFactory>().Create(bench.Context(), SymbolMetadataReferences(bench.AddSymbol().Id));
  EntityPickInputState state;
  state.PickMetadata = RelicPicker(1).Build(bench.Context());  // any picker will do
  using enum PickActionType;
  for (const auto& [action, luck] : {std::pair{Skip, 0.1f}, {AutoSkip, 0.25f}, {Skip, 0.3f}, {Pick, 0.05f}}) {
    bench.Get<GameSignalController>().SendSignal(
        EntityPickedSignal{bench.Context(), {action}, action == Pick ? picked : nullptr, state});
    EXPECT_FLOAT_EQ(bench.Game->PickerLuckData.LuckBonus(), luck);
  }
}

TEST(PickerLuck, OfARarityComesFromItsAbsenceAndFromTheLatestStageListed) {
  PickerBench bench;
  bench.AddSymbol();
  RarityLuckConfig& epic = bench.Luck.RarityLuckConfigs[Epic];
  epic.LuckModifierFromStageNumber = {{3, 20}, {4, 30}, {1, 10}};
  epic.PityCounterLuckModifier = 0.5f;
  bench.Game->GameSessionData.StagesCompleted = 2;
  bench.Game->GameLuckData.RarityPityCounters[Common] = 7;
  for (int i = 0; i < 3; ++i) bench.Open(SymbolPicker(1));
  const auto luck = [&] {
    return bench.Get<PickerLuckModifiersController>().CalculateRarityBasedSymbolLuckModifier(bench.Context(), Epic);
  };

  EXPECT_EQ(bench.Game->GameLuckData.RarityPityCounters[Common], 0);
  EXPECT_EQ(luck(), 20.5f);
  epic.PityCounterMaxLuckModifier = 9;
  EXPECT_EQ(luck(), 21.5f);
}

}  // namespace
}  // namespace engine
