// Plays the changes of rules that come from question marks, tournaments and the login streak, because the long runs
// meet few of them. Each is played until it has had its effect, and nothing may be logged as an error.
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/exclude_from_entity_pick_pool.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/picks.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/run/game_factory.h"
#include "engine/meta/notification_service.h"
#include "platform/core/description.h"
#include "platform/core/visit_records.h"
#include "simulation/single_run.h"
#include "tests/support/random_player.h"

namespace engine {

namespace {

struct RunWithModifiers : ApiBench {
  RunWithModifiers() {
    LogIn();
    Player().Progress.XpData.Level = 30;
    DoEveryDeed(Player(), Get<GameMetadataController>());
    Get<EntityUnlockedController>().BeginWith(Player());
    StartRun();
  }

  void Play(std::int32_t stages) { RandomPlayer(*this, 1).PlayStages(stages); }
};

bool ChangesARule(const IQuestionMarkOptionMetadata& option) {
  bool does = false;
  platform::VisitRecords(option, [&](std::span<const platform::ObjectView> path) {
    does |= path.back().Record == &platform::TypeOf<ActivateGameModifierAction>();
  });
  return does;
}

TEST(OwnModifiers, OfQuestionMarksCanBePlayed) {
  for (const auto& event : OwnContent().QuestionMarkEvents) {
    for (const auto& option : event->Options) {
      if (!ChangesARule(*option)) continue;
      SCOPED_TRACE(event->Id.ToString());
      RunWithModifiers run;
      run.Game().Inventory.InGameCurrencyAmount = 100;
      option->PerformChoice(run.Context());
      if (event->Cooldown) run.Player().Cooldown.SetCooldown(run.Context(), event->Id, *event->Cooldown);
      run.Play(8);
    }
  }
}

// In any world, a run has none of the rules of the three runs before it.
TEST(OwnModifiers, OfEveryRoadCanBePlayedAndAreNew) {
  std::map<platform::Guid, std::uint32_t> turns;
  std::set<platform::Guid> worlds;
  for (const auto& hero : OwnContent().Heroes) worlds.insert(hero->WorldIds.begin(), hero->WorldIds.end());
  for (const platform::Guid& world : worlds) {
    for (std::uint32_t gamesPlayed = 10; gamesPlayed < 14; ++gamesPlayed) {
      SCOPED_TRACE(world.ToString() + " after " + std::to_string(gamesPlayed));
      RunWithModifiers run;
      run(run.Api.EndGame({}));
      run.Player().Progress.StatisticsTracker.GamesPlayed = gamesPlayed;
      run.Get<NotificationService>().StartNotificationScope(run.Player());
      run.Get<GameFactory>().GetOrCreate(run.Context(), HeroType::StartingHero, world);
      for (const IGameModifier& rule : run.Game().ActiveModifiers.GetAll<IGameModifier>()) {
        if (!run.Get<GameMetadataController>().GetModifierById(rule.Id)) continue;
        EXPECT_EQ(turns.emplace(rule.Id, gamesPlayed).first->second, gamesPlayed) << rule.Id.ToString();
      }
      RandomPlayer(run, 1).PlayStages(6);
    }
  }
}

// Symbols that a road gives are drawn from the same pool as picks. A Marsh Gas would destroy the run's first pick, and
// an early Legendary symbol would remove all danger for three stages. Symbols that are kept back can't be copied
// either, even if a relic has brought them.
TEST(OwnModifiers, KeepBackWhatWouldSpoilARunsBeginning) {
  RunWithModifiers run;
  const auto isKeptBack = [&run](std::string_view symbol) {
    return run.Game().PickerGameData.ExcludedFromEntityPool.Contains(run.IdOf(symbol));
  };
  const std::string_view promisesOfLegends[] = {"Royal Barge", "Alchemist", "Cauldron", "Owl", "Old Sampler"};
  EXPECT_TRUE(isKeptBack("Marsh Gas"));
  run.Game().GameSessionData.StagesCompleted = 2;
  run(run.Api.Spin({1}));
  EXPECT_FALSE(isKeptBack("Marsh Gas"));
  EXPECT_TRUE(std::ranges::all_of(promisesOfLegends, isKeptBack));
  run.Game().GameSessionData.StagesCompleted = 3;
  run.Game().ActiveConditionalModifiers.TryUnregisterAllApplicableModifiers(run.Context());
  EXPECT_TRUE(std::ranges::none_of(promisesOfLegends, isKeptBack));
}

TEST(OwnModifiers, OfTheMusterFieldBringPairsAndRemovalsUntilFourStagesAreCleared) {
  RunWithModifiers run;
  run(run.Api.EndGame({}));
  run.Get<NotificationService>().StartNotificationScope(run.Player());
  const auto knight = run.Get<GameMetadataController>().GetHeroByType(HeroType::Knight);
  run.Get<GameFactory>().GetOrCreate(run.Context(), HeroType::Knight, knight->WorldIds.back());
  run.Game().GameSessionData.Features.ToggleStates[FeatureType::Remove] = true;
  for (int stage = 1; stage <= 5; ++stage) {
    SCOPED_TRACE(stage);
    EXPECT_EQ(bool{run.Game().ActiveModifiers.Get<DoubleAnyEntityPickedModifier>()}, stage <= 4);
    while (!run.Awaited<PreSpinInputState>()) RandomPlayer(run, 1).SendARequest();
    run.Game().StageData.Balance = 1'000'000;
    const std::int32_t removals = run.Game().Inventory.RemoveTokens;
    run(run.Api.Spin({1}));
    if (stage <= 4) EXPECT_EQ(run.Game().Inventory.RemoveTokens, removals + 1);
  }
}

TEST(OwnModifiers, OfALanternDoubleAStagesFlorins) {
  const auto florinsOfAStage = [](float multiplier) {
    RunWithModifiers run;
    while (!run.Awaited<PreSpinInputState>()) RandomPlayer(run, 1).SendARequest();
    run.Game().GameSessionData.Features.ToggleStates[FeatureType::Reroll] = true;  // opens after the first stages
    run.Game().GameSessionData.RewardsMultiplier = multiplier;
    run.Game().StageData.Balance = GetStageMetadata(run.Context())->GetModifiedCost(run.Context());
    const std::int64_t before = run.Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency);
    run(run.Api.Spin({1}));
    return run.Player().Resources.GetValueByType(MetaGameResourceType::SoftCurrency) - before;
  };
  EXPECT_GT(florinsOfAStage(1), 0);
  EXPECT_EQ(florinsOfAStage(2), 2 * florinsOfAStage(1));
}

// A day's rule adds to what else the run gets, and replaces nothing.
TEST(OwnModifiers, OfEveryTournamentDayCanBePlayedBesideOtherRules) {
  const auto& tournament = OwnContent().TournamentConfig->TournamentGlobalMetadata;
  for (std::size_t day = 0; day < tournament.DailyModifiers.size(); ++day) {
    SCOPED_TRACE(day);
    RunWithModifiers run;
    run.Clock.Now = run.Clock.Now.AddDays(static_cast<std::int32_t>(day));
    const auto entry = platform::Make<TournamentGameModule>();
    entry->StartTimeUtc = run.Clock.Now;
    entry->EndTimeUtc = run.Clock.Now.AddDays(1);
    const platform::Ref<IGameModule> modules[] = {entry};
    run.Get<NotificationService>().StartNotificationScope(run.Player());
    run.Get<GameFactory>().GetOrCreate(run.Context(), HeroType::StartingHero, tournament.TournamentWorldId, modules);

    const auto spinsOfAStage = [&run] { return GetStageMetadata(run.Context())->GetModifiedSpinAmount(run.Context()); };
    const std::int32_t spins = spinsOfAStage();
    const auto anotherSpin = platform::Make<NumericValueGameModifier>();
    anotherSpin->Type = NumericParameterType::StageSpinAmount;
    anotherSpin->ToAdd = 1;
    run.Game().ActiveModifiers.RegisterModifier(run.Context(), anotherSpin);
    EXPECT_EQ(spinsOfAStage(), spins + 1);

    // The day's rule lasts, although some rules of the first stages do the same and end.
    const RarityType lowestRarity = run.Game().SymbolPickData.MinimalRarity;
    run.Play(5);
    while (!run.Awaited<PreSpinInputState>()) RandomPlayer(run, 1).SendARequest();
    EXPECT_EQ(run.Game().SymbolPickData.MinimalRarity, lowestRarity);
    for (const auto& rule : run.Game().ActiveModifiers.GetAll<ExcludeFromEntityPickPoolModifier>()) {
      for (const platform::Guid& id : rule.ExcludedEntities->Get(run.Context())->GetAllEntityIds())
        EXPECT_TRUE(run.Game().PickerGameData.ExcludedFromEntityPool.Contains(id)) << id.ToString();
    }
  }
}

TEST(OwnModifiers, OfTheLoginStreakCanBePlayed) {
  RunWithModifiers run;
  run.Player().CreationTime = 0;  // unlocks the login streak
  for (int day = 0; day < 5; ++day) {
    run.Clock.Now = run.Clock.Now.AddDays(1);
    run(run.Api.SetActiveGameToHeroGame({HeroType::StartingHero}));
  }
  run.Play(4);
  EXPECT_EQ(run.Game().InGameConsecutiveLoginData.ActiveConsecutiveLoginModifiers.Count(),
            run.Content.GameConfig->ConsecutiveLogInModifiersConfig->ModifiersByLogins.Count());
}

}  // namespace

}  // namespace engine
