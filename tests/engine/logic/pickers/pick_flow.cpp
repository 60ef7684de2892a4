#include "engine/logic/pickers/pick_flow.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/notifications/run.h"
#include "engine/model/rewards/reward_dto.h"
#include "tests/support/picker_bench.h"
#include "tests/support/scripted_random.h"

namespace engine {
namespace {

using platform::Make;
using enum RarityType;

using Boosters = std::vector<std::optional<platform::Guid>>;

Boosters BoostersOf(const PickerOptions& options) {
  Boosters boosters;
  for (const auto& option : options) boosters.push_back(platform::As<SymbolMetadataReferences>(option)->BoosterId());
  return boosters;
}

// ---- Opening a picker

TEST(PickerFactory, KeepsOnePerGameSymbolsAndRelicsOutOfOtherOpenPickers) {
  PickerBench bench;
  const auto plain = bench.AddSymbol().Id;
  const auto unique = bench.AddSymbol(Rare, Make<OnePerGameComponent>()).Id;
  bench.AddRelic();
  // This picker is built before the first one opens.
  const auto second = SymbolPicker(1).WithForceRarities({Rare}).Build(bench.Context());

  EXPECT_EQ(bench.Offered(SymbolPicker(2).WithForceRarities({Rare})), (Ids{unique, plain}));
  EXPECT_EQ(IdsOf(bench.Get<EntityPickerService>().GeneratePicks(bench.Context(), *second)), Ids{plain});
  EXPECT_TRUE(bench.Debug.Messages.empty());
  bench.Open(RelicPicker(1));
  EXPECT_THROW(bench.Open(RelicPicker(1)), EmptyEntityPoolException);
}

TEST(PickerFactory, MarksWhatThePlayerHasSeldomMet) {
  PickerBench bench;
  bench.Luck.NewEntityLuckConfig.MaxAmountOfAppearancesForAnyLuckModifer = 4;
  bench.Luck.NewEntityLuckConfig.MaxAmountOfPicksForAnyLuckModifer = 1;
  const auto seldom = bench.AddSymbol().Id;
  auto& statistics = bench.Player.Progress.StatisticsTracker.EntitiesStatistics;
  statistics[seldom].AppearedInPickerAmount = 4;
  statistics[bench.AddSymbol().Id].AppearedInPickerAmount = 5;

  EXPECT_EQ(bench.Open(SymbolPicker(2))->NewPicks, platform::OrderedSet<platform::Guid>{seldom});
}

TEST(PickerFactory, OffersAnAdvertRerollFromTheSecondRelicOnAndNotInItsCooldown) {
  PickerBench bench;
  bench.Relics.RelicPickerRvRerollConfig.RerollOfferChance01 = 1;
  for (int i = 0; i < 3; ++i) bench.AddRelic();

  EXPECT_EQ(bench.DrawsOf([&] { EXPECT_FALSE(bench.Open(RelicPicker(1))->HasRvReroll); }), 2);
  bench.PutIntoRun(bench.AddRelic());
  EXPECT_EQ(bench.DrawsOf([&] { EXPECT_TRUE(bench.Open(RelicPicker(1))->HasRvReroll); }), 3);
  bench.Game->InGameRvData.RelicRerollRvCooldown.TriggerCooldown(bench.Clock.Now, platform::TimeSpan::FromMinutes(1));
  EXPECT_FALSE(bench.Open(RelicPicker(1))->HasRvReroll);
}

// ---- Boosters

TEST(BoosterGenerator, GrowsLikelierWithEveryPickerThatHadNone) {
  PickerBench bench;
  ScriptedRandom random{0.11f, 0.31f, 0.36f, /* a booster */ 0.34f, 0, 0};
  bench.Services.Container().RegisterInstance<IRandomProvider>(random);
  const auto picker = SymbolPicker(1).WithPredeterminedEntityIds({bench.AddSymbol().Id});
  const auto booster = bench.AddBooster(Common).Id;
  bench.Boosters.BoosterSpawnChance = 0.1f;
  bench.BoosterPity.PityCounterLuckModifier = 0.2f;
  bench.BoosterPity.PityCounterMaxLuckModifier = 0.25f;

  for (int i = 0; i < 3; ++i) EXPECT_EQ(BoostersOf(bench.Open(picker)->EntityMetadataReferencesList), Boosters(1));
  EXPECT_EQ(BoostersOf(bench.Open(picker)->EntityMetadataReferencesList), Boosters{booster});
  EXPECT_EQ(bench.Game->GameLuckData.BoosterPityCounter, 0);
}

TEST(BoosterGenerator, ForcesByPlaceExceptInTheTutorialOrWhenSwitchedOff) {
  PickerBench bench;
  const auto symbol = bench.AddSymbol().Id;
  SymbolEntityMetadata& unboostable = bench.AddSymbol();
  unboostable.IsBoostable = false;
  const auto booster = bench.AddBooster(Epic).Id;
  const auto picker = SymbolPicker(4)
                          .WithPredeterminedEntityIds({unboostable.Id, symbol, symbol, symbol})
                          .WithForceBoosterIds({booster, booster, platform::Guid()});
  const auto boosters = [&] { return BoostersOf(bench.Open(picker)->EntityMetadataReferencesList); };

  EXPECT_EQ(boosters(), (Boosters{{}, booster, {}, {}}));
  EXPECT_EQ(bench.Debug.Messages,
            std::vector{"Error: Forced booster for non-boostable entity " + unboostable.Id.ToString()});
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::EntityBoosters] = false;
  EXPECT_EQ(boosters(), Boosters(4));
  EXPECT_EQ(bench.Game->GameLuckData.BoosterPityCounter, 0);
  bench.Game->GameSessionData.Features.ToggleStates[FeatureType::EntityBoosters] = true;
  bench.Player.Progress.StatisticsTracker.GamesPlayed = 0;
  EXPECT_EQ(boosters(), Boosters(4));
}

TEST(BoosterGenerator, StepsDownToARarityThatHasOneForTheHero) {
  PickerBench bench;
  const auto rare = bench.AddBooster(Rare).Id;
  bench.AddBooster(Epic).HeroType = HeroType::Knight;
  bench.AddBooster(Legendary);
  const auto& generator = bench.Get<BoosterGeneratorService>();

  EXPECT_EQ(generator.SelectBoosterId(bench.Player, *bench.Game, Epic), rare);
  EXPECT_EQ(generator.SelectBoosterId(bench.Player, *bench.Game, Common), std::nullopt);
  EXPECT_EQ(bench.Debug.Messages, std::vector<std::string>{"Error: No unlocked boosters for rarity Common"});
}

TEST(BoosterGenerator, UsesTheShopsOwnChancesAndLeavesPityAlone) {
  PickerBench bench;
  InGameShopConfig& shop = bench.Configure(&GameConfigMetadata::InGameShopConfig);
  shop.BoosterSpawnChance = 1;
  shop.BoosterRarityChances = Weights({0, 1000});
  bench.Luck.RarityLuckConfigs[Rare].MinStageNumber = 9;
  bench.Game->GameLuckData.BoosterPityCounter = 3;
  const auto booster = bench.AddBooster(Rare).Id;
  const PickerOptions offers{Make<SymbolMetadataReferences>(bench.AddSymbol().Id)};

  bench.Get<BoosterGeneratorService>().GenerateBoostersForInGameShop(bench.Context(), offers);

  EXPECT_EQ(BoostersOf(offers), Boosters{booster});
  EXPECT_EQ(bench.Game->GameLuckData.BoosterPityCounter, 3);
}

// ---- When pickers come

TEST(SymbolPicks, TakeQueuedPickersFirstAndThenThreeForcedRaritiesAtATime) {
  PickerBench bench;
  for (int i = 0; i < 3; ++i) bench.AddSymbol();
  bench.Picks.SetBaseRarityChances(Weights({1, 1, 1}));
  SymbolPickData& data = bench.Game->SymbolPickData;
  const auto queued = SymbolPicker(1).Build(bench.Context());
  data.QueuedPickers = {queued};
  data.ForcedRarities = {Rare, Epic, Rare, Legendary};
  data.MinimalRarity = Epic;

  for (int i = 0; i < 3; ++i) bench.Get<SymbolPickController>().AddSymbolPickerState(bench.Context(), Rare);

  const auto pickers = bench.Queued<EntityPickInputState>();
  ASSERT_EQ(pickers.size(), 3u);
  EXPECT_EQ(pickers[0]->EntityMetadataReferencesList.size(), 1u);
  EXPECT_EQ(pickers[0]->PickMetadata->MinimumPickRarity, Rare);
  EXPECT_EQ(queued->MinimumPickRarity, std::nullopt);
  EXPECT_EQ(pickers[1]->PickMetadata->MinimumPickRarity, Epic);
  EXPECT_EQ(pickers[1]->PickMetadata->ForceRarities, (std::vector{Rare, Epic, Rare}));
  EXPECT_EQ(pickers[2]->PickMetadata->ForceRarities, std::vector{Legendary});
}

TEST(StageEndPicks, AnnounceTheRelicOfTheCompletedStageOrOpenASymbolPicker) {
  PickerBench bench;
  for (int i = 0; i < 3; ++i) bench.AddSymbol();
  bench.Relics.SlotUnlockConfigs = {Slot(1, 1, /*isHeroSpecific=*/true)};
  const auto& controller = bench.Get<EntityPickStageEndController>();

  for (const int completed : {1, 2}) {
    bench.Game->GameSessionData.StagesCompleted = completed;
    controller.CreateAndEnqueueEntityPickStageEndEvent(RelicPickStageEndEventMetadata(), bench.Context());
  }
  controller.CreateAndEnqueueEntityPickStageEndEvent(SymbolPickStageEndEventMetadata(), bench.Context());

  EXPECT_EQ(bench.Debug.Messages, std::vector<std::string>{"Error: No relic slot unlock config found for stage!"});
  const auto queue = bench.Queued();
  ASSERT_EQ(queue.size(), 2u);
  EXPECT_EQ(platform::As<const PreRelicPickInputState>(queue[0])->RelicPickHeroType, HeroType::StartingHero);
  EXPECT_EQ(platform::As<const EntityPickInputState>(queue[1])->PickMetadata->SourceType, SourceType::StageEndEvent);
}

TEST(RelicPickers, NeedEnoughRelicsOfTheRunsHeroAndGoBeforeASpinOnly) {
  PickerBench bench;
  auto& service = bench.Get<RelicPickService>();
  const auto slot = Slot(-1, 2, /*isHeroSpecific=*/true);
  bench.Relics.SlotUnlockConfigs = {slot};
  bench.Relics.RelicPickerLuckConfig.Levels.emplace_back().GuaranteedRarities = {Epic};
  bench.Game->GameLuckData.RelicPickerLuckLevelIndex = 5;
  bench.Game->InputQueue.AddNewInputState(Make<PreSpinInputState>(), false);
  const auto common = bench.AddRelic(HeroType::StartingHero).Id;
  bench.AddRelic(HeroType::Knight);
  bench.AddRelic();

  service.TryEnqueueRelicPicker(bench.Context(), slot);
  service.TryAddMissingRelicPickerInputState(bench.Context(), true);
  EXPECT_EQ(bench.Queued().size(), 1u);

  const auto epic = bench.AddRelic(HeroType::StartingHero, Epic).Id;
  service.TryEnqueueRelicPicker(bench.Context(), slot);
  service.TryEnqueueRelicPicker(bench.Context(), slot);
  const auto queue = bench.Queued();
  ASSERT_EQ(queue.size(), 3u);
  EXPECT_EQ(IdsOf(platform::As<const EntityPickInputState>(queue[0])->EntityMetadataReferencesList), Ids{epic});
  EXPECT_EQ(IdsOf(platform::As<const EntityPickInputState>(queue[2])->EntityMetadataReferencesList), Ids{common});
  EXPECT_FALSE(bench.Queued<EntityPickInputState>()[0]->PickMetadata->IsSkippable);
}

TEST(RelicPickers, ThatAStoredRunMissedComeOnceWhenThePlayerGainsARelic) {
  for (const bool ofHero : {false, true}) {
    PickerBench bench;
    const auto hero = ofHero ? std::optional(HeroType::StartingHero) : std::nullopt;
    // The slots are filled, announced, missed, of the other kind, still locked and not reached.
    bench.Relics.SlotUnlockConfigs = {Slot(-1, 1, ofHero), Slot(0, 1, ofHero), Slot(1, 3, ofHero),
                                      Slot(2, 1, !ofHero), Slot(3, 4, ofHero), Slot(4, 1, ofHero)};
    bench.Game->GameSessionData.StagesCompleted = 4;
    bench.PutIntoRun(bench.AddRelic(hero));
    const auto announced = Make<PreRelicPickInputState>();
    announced->RelicPickHeroType = hero;
    bench.Game->InputQueue.AddNewInputState(announced, false);
    bench.Get<IGameDataAccess>().SetGameState(bench.Game);
    bench.AddRelic(hero);
    const ConcreteRewards rewards{Make<RewardDTO>(RewardType::SoftCurrency, 5),
                                  Make<ExtendedRewardDTO<RelicInstanceRewardData>>(
                                      RewardType::Relic, 1, RelicInstanceRewardData{bench.AddRelic(hero).Id})};
    const GameContext betweenRuns(bench.Services, nullptr, bench.Player, nullptr);

    for (int i = 0; i < 2; ++i) {
      bench.Get<GameSignalController>().SendSignal(NewRewardWasAddedSignal{betweenRuns, rewards});
    }

    EXPECT_EQ(bench.Queued<EntityPickInputState>().size(), 1u);
    EXPECT_EQ(bench.NotificationsOf<RefreshStateNotification>().size(), 1u);
    EXPECT_TRUE(bench.Debug.Messages.empty());
  }
}

TEST(RelicPickers, ThatWereMissedComeAsFarAsTheRelicsGoRound) {
  PickerBench bench;
  bench.Relics.AmountOfRelicsInGenericPicker = 2;
  bench.Relics.SlotUnlockConfigs = {Slot(-1, 2), Slot(0, 3)};
  bench.Game->GameSessionData.StagesCompleted = 1;
  for (int i = 0; i < 3; ++i) bench.AddRelic();

  bench.Get<RelicPickService>().TryAddMissingRelicPickerInputState(bench.Context(), false);

  EXPECT_EQ(bench.Queued().size(), 1u);
  EXPECT_EQ(bench.NotificationsOf<RefreshStateNotification>().size(), 1u);
}

}  // namespace
}  // namespace engine
