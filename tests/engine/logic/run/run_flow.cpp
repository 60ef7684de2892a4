/*
 * Takes runs through their whole course: start, spins, completed stages, questions between them,
 * defeat or victory, and storage in between. The fixture builds a small world, and its Spin
 * imitates a spin by changing the stage's counters before it lets the state controller decide what
 * comes next. FinishRequest then leaves the current question behind and moves the queue on, so
 * most tests alternate between the two. Stages, world and hero are shared with the loaded content,
 * which lets a test adjust them until the run starts. The last test plays the game's own worlds in
 * place of this one.
 */
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/run/revive_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/tournament.h"
#include "engine/logic/modifiers/disable_feature.h"
#include "engine/logic/modifiers/rules/run_rules.h"
#include "engine/logic/nodes/actions/picks.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/run/game_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/events/game_events.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/core/json.h"
#include "tests/support/game_bench.h"
#include "tests/support/scripted_values.h"

namespace engine {
namespace {

using platform::Guid;
using platform::Make;
using platform::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A world of two stages, which cost 10 and 20 and end with a pick of symbols.
struct RunFlow : testing::Test, GameBench {
  RunFlow() {
    // The members declared below are already made when the constructor's body runs.
    for (const auto& stage : {First, Second}) {
      // Taken before the stage is added: with 0 stages the cost is 10, with 1 it is 20.
      stage->Cost = 10 * std::ssize(World->Stages()) + 10;
      stage->Spins = 4;
      stage->EndEvent = Make<SymbolPickStageEndEventMetadata>();
      World->StagesTemplate.Stages.push_back(stage);
    }
    First->BoardSize = {2, 2};
    Second->BoardSize = {3, 2};
    World->Id = Guid::New();
    World->TargetStagesToComplete = 2;
    World->MaxOrDefaultBoardSize = {3, 3};
    Content.Worlds.push_back(World);
    Hero->Id = Guid::New();
    Content.Heroes = {Hero};
    // Modifiers for consecutive logins would change the numbers that the tests expect.
    Configure(&GameConfigMetadata::ConsecutiveLogInModifiersConfig).ModifiersByLogins = {};
    Load();
  }

  // A new run first waits for a relic to be picked; finishing that request brings it to the spin.
  void StartAtFirstSpin() {
    StartRun(World->Id);
    FinishRequest();
  }

  void Spin(std::int64_t gain) {
    // A failed ASSERT leaves this method but not the test that called it.
    ASSERT_TRUE(WaitsFor<PreSpinInputState>());
    // No board is spun. The controller sees just the spin that is used up and the balance that has
    // grown.
    --Game->StageData.RemainingStageSpins;
    Game->StageData.Balance += gain;
    Get<GameStateController>().ProcessPostSpinState(Context());
    FinishRequest();
  }

  // Gives null when the current state is of another kind, so the result also serves as a
  // condition.
  template <class State>
  platform::Ptr<const State> WaitsFor() {
    return platform::As<const State>(Game->InputQueue.CurrentState());
  }

  void SaveAndReload() { Reload(platform::WriteJson(Game)); }

  // The old run is dropped first, so whatever is found afterwards comes from the text. Members
  // that the reader doesn't know are reported and fail the test.
  void Reload(const std::string& text) {
    Game = nullptr;
    EXPECT_THAT(
        platform::ReadJson(text, platform::TypeOf<Ref<engine::Game>>(), &Game, platform::UnknownMembers::Report),
        IsEmpty());
  }

  std::vector<Guid> OwnedTypes() {
    std::vector<Guid> types;
    for (const BaseEntity& entity : Game->Inventory.GetAllEntities(false)) types.push_back(entity.TypeId());
    return types;
  }

  Ref<WorldMetadata> World = Make<WorldMetadata>();
  Ref<StageMetadata> First = Make<StageMetadata>();
  Ref<StageMetadata> Second = Make<StageMetadata>();
  Ref<HeroMetadata> Hero = Make<HeroMetadata>();
};

// ---- Starting

TEST_F(RunFlow, ANewRunOwnsWhatHeroAndWorldGiveAndWaitsForItsFirstRelic) {
  // The new run doesn't take over these two symbols; their types are what the hero and the world
  // give below.
  const Guid ofHero = OwnNewSymbol().TypeId();
  const Guid ofWorld = OwnNewSymbol().TypeId();
  const auto isQuiet = [](const auto& relic) { return relic->Name == "Old Boots"; };  // it brings no pick of its own
  const Guid relic = (*std::ranges::find_if(Content.Relics, isQuiet))->Id;
  Hero->StartingEntities = {ofHero};
  // The id in the middle belongs to nothing. It is logged and skipped, and the symbol behind it
  // must still arrive.
  World->StartingEntityIds = {relic, Guid::New(), ofWorld};
  PlayerHeroData& hero = Player.Progress.HeroCatalog.GetOrCreateHeroDataByType(HeroType::StartingHero);
  // A run in another mode, which must not count for the standard one: both numbers below are 1 and
  // not 2.
  hero.IncrementAmountOfRuns(GameModeType::Tournament);

  StartRun(World->Id);

  // The hero's gift comes before the world's, and the relic follows the symbols although the world
  // lists it first.
  EXPECT_THAT(OwnedTypes(), ElementsAre(ofHero, ofWorld, relic));
  EXPECT_THAT(Debug.Messages, testing::Contains(HasSubstr("failed to find entity")));
  EXPECT_EQ(Game->Inventory.Symbols().size(), 2u * 2 + 5);
  EXPECT_EQ(Game->StageData.RemainingStageSpins, 4);
  EXPECT_EQ(Game->HeroRunNumber, 1);
  EXPECT_EQ(hero.GetAmountOfRuns(GameModeType::Standard), 1);
  EXPECT_EQ(Player.LastActiveGameId, Game->RunId);
  // The relic to pick is the one question in the queue, which is why the relic given above must
  // not ask anything itself.
  EXPECT_EQ(Queued().size(), 1u);
  EXPECT_EQ(WaitsFor<PreRelicPickInputState>()->RelicPickHeroType, std::nullopt) << "the first slot is for any";
}

TEST_F(RunFlow, AStoredRunGoesOnUntilItsWorldIsGone) {
  const Guid otherWorld = Game->WorldId;
  StartRun(World->Id);
  const Guid stored = Game->RunId;
  // The stored run wins over the world that is asked for, and the mismatch is just logged.
  StartRun(otherWorld);
  EXPECT_EQ(Game->RunId, stored);
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("different world")));

  // The fixture added its world last, so this takes away the world of the stored run.
  Content.Worlds.pop_back();
  Load();
  // Neither can the stored run go on nor can a new one start in a world that is gone.
  EXPECT_THROW(StartRun(World->Id), platform::ArgumentException);
  StartRun(otherWorld);
  EXPECT_EQ(Game->WorldId, otherWorld);
  // The new run has replaced the stored one and doesn't stand beside it.
  EXPECT_THAT(Get<IGameDataAccess>().GetAllGames(), ElementsAre(Game));
}

TEST_F(RunFlow, ARequestIsAboutTheStoredPlayerAndTheirLastRunUnlessItNamesOthers) {
  StartRun();
  // A second player besides the bench's own, so that the checks can tell which of the two a
  // context has found.
  const auto stored = Make<engine::Player>();
  Get<IGameDataAccess>().SetPlayerState(stored);
  const auto& inGame = Get<GameContextProvider>();
  const auto& outOfGame = Get<ContextProvider>();

  EXPECT_EQ(inGame.GetGameContext(Player, Events).Game().Get(), Game.Get());
  EXPECT_EQ(inGame.GetGameContext(Player, Events).Player().Get(), &Player);
  EXPECT_EQ(outOfGame.GetContext(Player, nullptr).Player().Get(), &Player);

  // Without a player in the request the stored one steps in, also when the request names a run.
  EXPECT_EQ(outOfGame.GetContext(nullptr, nullptr).Player().Get(), stored.Get());
  EXPECT_EQ(inGame.GetGameContext(Game, nullptr, Events).Player().Get(), stored.Get());
  // The stored player has no last run yet; once LastActiveGameId names one, the same call finds
  // it.
  EXPECT_FALSE(inGame.GetGameContext(nullptr, Events).Game());
  stored->LastActiveGameId = Game->RunId;
  EXPECT_EQ(inGame.GetGameContext(nullptr, Events).Game().Get(), Game.Get());
}

TEST_F(RunFlow, AStoredRunGetsPastAQuestionMarkThatIsGone) {
  First->EndEvent = Make<QuestionMarkStageEndEventMetadata>();
  StartAtFirstSpin();
  Spin(10);
  // The stored run goes on here and must still have its question, as the event exists so far.
  StartRun();
  ASSERT_TRUE(WaitsFor<QuestionMarkInputState>());

  // The queued question now refers to an event that the content no longer has.
  Content.QuestionMarkEvents.clear();
  Load();
  StartRun();
  EXPECT_TRUE(WaitsFor<PreSpinInputState>());
  // Passing over the question also leaves the first stage, whose end event it was.
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 1);
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("QuestionMarkInputState is passed over")));
}

TEST_F(RunFlow, ATournamentsRunGetsTheDaysModifiersAndThenTheExclusions) {
  const auto noRerolls = Make<DisableFeatureModifier>();
  noRerolls->Id = Guid::New();
  noRerolls->FeatureType = FeatureType::Reroll;
  Content.Modifiers.push_back(noRerolls);
  // Gives the same modifiers for any date, so the test doesn't depend on the clock.
  struct OneDay final : ITournamentModifierProvider {
    const TournamentModifiersConfig& GetTournamentModifiers(platform::DateTime) const override { return Day; }
    TournamentModifiersConfig Day;
  } provider;
  provider.Day.ModifiersIds = {noRerolls->Id};
  Services.Container().RegisterInstance<ITournamentModifierProvider>(provider);
  // Works on a copy, which then takes the place of the configuration in the content.
  const auto tournament = Make<TournamentConfig>(*Content.TournamentConfig);
  const Guid banned = Guid::New();
  tournament->TournamentGlobalMetadata.ExcludedEntityIds = {banned};
  Content.TournamentConfig = tournament;
  Load();
  const Guid world = tournament->TournamentGlobalMetadata.TournamentWorldId;

  // The tournament's module is missing, so the start fails, and it must not leave half a run in
  // the storage.
  EXPECT_THROW(StartRun(world), platform::Exception);
  EXPECT_THAT(Get<IGameDataAccess>().GetAllGames(), IsEmpty());

  const Ref<IGameModule> modules[] = {Make<TournamentGameModule>()};
  // The factory creates and stores the run with its module, so the next start finds it and goes on
  // with it.
  Get<GameFactory>().GetOrCreate(Context(), HeroType::StartingHero, world, modules);
  StartRun(world);
  // All that follows is checked on the run that was read back, so the modifiers must still be able
  // to undo their effects after a reload.
  SaveAndReload();
  EXPECT_FALSE(Game->IsFeatureActive(FeatureType::Reroll));
  EXPECT_TRUE(Game->PickerGameData.ExcludedFromEntityPool.Contains(banned));
  EXPECT_EQ(Game->ActiveModifiers.Get<IGameModifier>()->Id, noRerolls->Id);

  // Takes the first modifier off until none is left, after which the feature and the excluded
  // entities must be as before.
  while (const auto modifier = Game->ActiveModifiers.Get<IGameModifier>()) {
    Game->ActiveModifiers.UnRegisterModifier(Context(), *modifier);
  }
  EXPECT_TRUE(Game->IsFeatureActive(FeatureType::Reroll));
  EXPECT_TRUE(Game->PickerGameData.ExcludedFromEntityPool.IsEmpty());
}

// ---- From stage to stage

TEST_F(RunFlow, ACompletedStagePaysAndIsLeftOnceItsEndEventIsAnswered) {
  // Leaves the multiplier and the unused spins as the sources of the currency.
  Configure(&GameConfigMetadata::InGameShopConfig).InGameCurrencyFromStageIndexCompletion = {};
  StartAtFirstSpin();
  Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(
      NumericParameterType::InGameCurrencyFromStageCompletionMultiplier, 6.5f);
  // 9 is short of the cost of 10, so this picker belongs to the spin and the stage goes on. With 3
  // more the balance is 12.
  Spin(9);
  ASSERT_TRUE(WaitsFor<EntityPickInputState>());
  FinishRequest();
  Spin(3);

  const auto completed = EventsOf<StageCompletedEvent>().at(0);
  // Two of the four spins are unused, hence the factor of 2.
  EXPECT_EQ(completed->InGameCurrencyAwarded, 7 + 2 * Content.GameConfig->MidRunShopTokensPerSpinRemaining);
  EXPECT_EQ(Game->Inventory.InGameCurrencyAmount, completed->InGameCurrencyAwarded);
  EXPECT_EQ(completed->NextStageCost, 20);
  EXPECT_EQ(completed->NewBoardSize, Second->BoardSize);
  EXPECT_THAT(completed->StageEndRewards, IsEmpty());
  EXPECT_EQ(WaitsFor<EntityPickInputState>()->PickMetadata->SourceType, SourceType::StageEndEvent);
  // The stage is paid and the player's counter has moved, but the run stays at index 0 until the
  // picker is answered.
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 0);
  EXPECT_EQ(Player.Cooldown.StageCounter, 1u);

  // A cost that rises after the payment doesn't reopen the stage.
  Game->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost, 1);
  FinishRequest();
  EXPECT_TRUE(WaitsFor<PreSpinInputState>());
  EXPECT_EQ(Game->StageData.Balance, 0) << "what was earned beyond the toll doesn't count for the next one";
  EXPECT_EQ(Game->StageData.RemainingStageSpins, 4);
  EXPECT_EQ(Game->BoardSize, Second->BoardSize);
  EXPECT_EQ(NotificationsOf<NewStageStartedNotification>().back()->StageIndex, 1);
}

TEST_F(RunFlow, AStageCompletedWhileAnItemAsksSomethingIsPaidAfterwardsAndOnlyOnce) {
  StartAtFirstSpin();
  Game->StageData.RemainingStageSpins = 1;
  // Not put first, so it waits behind the spin and turns up as soon as that is done.
  Game->InputQueue.AddNewInputState(Make<PreRelicPickInputState>(), false);
  // The last spin earns the full cost, yet the stage doesn't count as completed while the relic
  // question is open.
  Spin(10);
  EXPECT_EQ(Queued().size(), 1u);
  EXPECT_EQ(Game->GameSessionData.StagesCompleted, 0);

  FinishRequest();
  EXPECT_TRUE(WaitsFor<EntityPickInputState>());
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 0);

  // Stored between payment and departure. The run must remember that it has paid, or the stage
  // would be counted a second time.
  SaveAndReload();
  FinishRequest();
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 1);
  EXPECT_EQ(Game->GameSessionData.StagesCompleted, 1);
}

TEST_F(RunFlow, AClearedWorldRepeatsItsLastStageAndTheRunEndsAsAWin) {
  // Without a season pass the player could not be given its currency, which the rewards below
  // contain.
  Player.SeasonPass.emplace();
  StartAtFirstSpin();
  const auto bonus = Make<SeasonPassCurrencyBonusGameModule>();
  bonus->AddBonus(SourceType::Entity, 1.5f);
  Game->GameModuleProvider.Add(bonus, Debug);
  // The second stage reaches the world's target of 2 and starts the endless mode; the third round
  // plays the last stage again. A gain of 20 is enough in each.
  for (int stage = 1; stage <= 3; ++stage) {
    Spin(20);
    EXPECT_EQ(Game->WorldData.IsEndlessMode, stage >= 2);
    ASSERT_TRUE(WaitsFor<EntityPickInputState>());
    FinishRequest();
  }
  // Three stages were completed, but reaching the target is announced once.
  EXPECT_EQ(EventsOf<CompletedRequiredStagesEvent>().size(), 1u);
  EXPECT_EQ(EventsOf<StageCompletedEvent>().back()->StageEndRewards.at(0)->Amount(), 4);
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 1);

  Game->StageData.RemainingStageSpins = 1;
  // One short of the 20 on the last spin. The run ends here, but the world was cleared before and
  // so it counts as won.
  Spin(19);
  EXPECT_TRUE(WaitsFor<GameOverInputState>()->DidWin);
}

TEST_F(RunFlow, ARunOutOfSpinsIsLostAndOfferedItsNextRevive) {
  const auto entries = Make<EscalatingReviveConfig>();
  // A single entry: there is a revive for a count of 0 and none for a count of 1.
  entries->Values = {Make<ReviveConfigEntry>()};
  Configure(&GameConfigMetadata::Revive).ReviveEntries = entries;
  First->Spins = 1;
  StartAtFirstSpin();
  // The only spin brings 9 of the 10 that the stage costs.
  Spin(9);
  EXPECT_FALSE(WaitsFor<GameOverInputState>()->DidWin);
  EXPECT_TRUE(WaitsFor<GameOverInputState>()->ReviveData);

  Game->Parameters.ReviveCount = 1;
  FinishRequest();
  EXPECT_FALSE(WaitsFor<GameOverInputState>()->ReviveData);
}

TEST_F(RunFlow, APickerThatTheLastSpinHasOpenedIsAnsweredBeforeTheRunEnds) {
  First->Spins = 1;
  StartAtFirstSpin();
  const auto letter = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(3).Build(Context());
  // The picker waits behind the spin, as if the spin had opened it.
  Game->InputQueue.AddNewInputState(Get<IEntityPickInputStateFactory>().Create(Context(), letter), false);
  // One short with no spin left, so the run is lost, but the picker still comes before the end.
  Spin(9);
  ASSERT_TRUE(WaitsFor<EntityPickInputState>());
  FinishRequest();
  EXPECT_TRUE(WaitsFor<GameOverInputState>());
}

TEST_F(RunFlow, HigherStakesAreOfferedOnceTheyAreUnlocked) {
  const auto secondLevel = Make<PlayerLevelContentLocker>();
  secondLevel->Target = 2;
  SpinInvestmentConfig& investment = Configure(&GameConfigMetadata::SpinInvestmentConfig);
  investment.ContentLocker = secondLevel;
  investment.MaxInvestment = 5;
  investment.SpinsToInvestmentIncreaseRatio = 2;
  StartAtFirstSpin();
  EXPECT_THAT(WaitsFor<PreSpinInputState>()->SpinInvestmentOptions, ElementsAre(1));
  // Level counts from zero, so this is the second level, which the locker asks for.
  Player.Progress.XpData.Level = 1;
  // The options are worked out anew when the spin comes up again. They end at 2, below the maximum
  // of 5.
  FinishRequest();
  EXPECT_THAT(WaitsFor<PreSpinInputState>()->SpinInvestmentOptions, ElementsAre(1, 2));
}

TEST_F(RunFlow, AChallengesSymbolsStayForItsStageOnlyAlsoAcrossAReload) {
  const Guid fog = OwnNewSymbol().TypeId();
  const auto challenge = Make<ChallengeStageMetadata>();
  // The same type as the symbol that the run owns, so the end of the stage has to tell them apart
  // by instance and not by type.
  challenge->TemporalSymbols = {fog, fog, fog};
  First->ChallengeData = challenge;
  World->StartingEntityIds = {fog};
  StartAtFirstSpin();
  // One symbol of its own and three for the challenge; the events below count just those three.
  EXPECT_EQ(OwnedTypes().size(), 4u);
  EXPECT_EQ(EventsOf<EntityCreatedEvent>().size(), 3u);

  // One of the challenge's symbols is gone before the stage ends, and the clean-up must cope with
  // that, also after the reload.
  Game->Inventory.RemoveSymbol(Game->Inventory.GetSymbolByInstanceId(2));
  SaveAndReload();
  Spin(10);
  // Three symbols were left, and two of them go with the stage. Instance 1, the run's own, stays.
  EXPECT_EQ(OwnedTypes().size(), 1u);
  EXPECT_TRUE(Game->Inventory.GetSymbolByInstanceId(1));
  EXPECT_FALSE(Game->ActiveModifiers.Get<ITemporalGameModifier>());
}

TEST_F(RunFlow, AReplacementFallsBackOnAPickerWhenTooFewSymbolsQualify) {
  const Guid symbol = OwnNewSymbol().TypeId();
  // Two of the same type, exactly as many as the replacement needs.
  World->StartingEntityIds = {symbol, symbol};
  const auto replacement = Make<ReplaceSymbolsStageEndEventMetadata>();
  replacement->ReplacementStrategyType = ReplacementStrategyType::RandomSymbol;
  replacement->NumberOfSymbolsToReplace = 2;
  replacement->FallBackPicker.emplace().TotalPickAmount = 2;
  First->EndEvent = Second->EndEvent = replacement;
  StartAtFirstSpin();
  Spin(10);
  EXPECT_EQ(WaitsFor<ReplaceSymbolsInputState>()->SupportedEntityIds.Count(), 2u);

  // One symbol is left where two are needed, so the second stage offers the picker of two in place
  // of the replacement.
  Game->Inventory.RemoveSymbol(Game->Inventory.GetSymbolByInstanceId(1));
  FinishRequest();
  Spin(20);
  EXPECT_EQ(WaitsFor<EntityPickInputState>()->EntityMetadataReferencesList.size(), 2u);
}

TEST_F(RunFlow, AStageWithoutAnEndEventIsLoggedAndLeftAtOnce) {
  // The stage has nothing to ask, so a single spin must take the run straight to the next one.
  First->EndEvent = nullptr;
  StartAtFirstSpin();
  Spin(10);
  EXPECT_EQ(Game->StageData.StageMetaDataIndex, 1);
  EXPECT_THAT(Debug.Messages, ElementsAre(HasSubstr("Unhandled stage end event type")));
}

TEST(OwnWorlds, AskEveryKindOfQuestionOnTheWayToTheirEnds) {
  platform::OrderedSet<std::string> asked;
  for (const auto& world : OwnContent().Worlds) {
    // A bench for each world, so no queue, balance or message is carried over to the next.
    GameBench bench;
    bench.StartRun();
    bench.Game->WorldId = world->Id;
    // The limit makes a world that never gets to its end fail the check below instead of running
    // forever.
    for (int request = 0; request < 100 && !bench.Game->WorldData.IsEndlessMode; ++request) {
      // Noted before the request is finished, because that leaves the question behind.
      asked.Add(bench.Game->InputQueue.CurrentState()->ToString());
      if (!bench.Queued<PreSpinInputState>().empty()) {
        // Exactly the cost of the current stage, so one spin completes it and the loop hurries
        // from one end event to the next.
        bench.Game->StageData.Balance = GetStageMetadata(bench.Context())->Cost;
        bench.Get<GameStateController>().ProcessPostSpinState(bench.Context());
      }
      bench.FinishRequest();
    }
    EXPECT_TRUE(bench.Game->WorldData.IsEndlessMode);
    // A question that is passed over or an unknown end event would be logged, so silence means
    // that the worlds ask what can be answered.
    EXPECT_THAT(bench.Debug.Messages, IsEmpty());
  }
  // Gathered over all worlds together; a single world need not ask every kind.
  for (const char* const state :
       {"EntityPickInputState", "InGameShopInputState", "QuestionMarkInputState", "ReplaceSymbolsInputState"}) {
    EXPECT_TRUE(asked.Contains(state)) << state;
  }
}

}  // namespace
}  // namespace engine
