// The long runs meet few of the question marks that change a rule, and no tournament or login streak. Here each of
// those is played to the world's end, and nothing may be logged as wrong.
#include "engine/config/online/tournament_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/logic/nodes/actions/run_state.h"
#include "engine/logic/run/game_factory.h"
#include "engine/meta/notification_service.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "platform/core/visit_records.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

struct RunWithModifiers : ApiBench {
  RunWithModifiers() {
    LogIn();
    Player().Progress.XpData.Level = 30;
    StartRun();
  }

  // Spins twice in each stage, takes the first of every pick, and walks past all else.
  void PlayToTheEnd() {
    for (int requests = 0; !Game().WorldData.IsEndlessMode; ++requests) {
      ASSERT_LT(requests, 200) << "The run goes round in circles";
      if (Awaited<PreSpinInputState>()) {
        if (Game().StageData.CurrentStageSpinNumber == 1) Game().StageData.Balance = 1'000'000;
        ASSERT_EQ((*this)(Api.Spin({1}))->Result, ResponseResultType::Ok);
      } else if (Awaited<EntityPickInputState>()) {
        ASSERT_EQ((*this)(Api.PickEntity({}))->Result, ResponseResultType::Ok);
      } else {
        // In its place, something that can always be turned down.
        Game().InputQueue.TryProgressToNextState();
        Game().InputQueue.AddNewInputState(platform::Make<InGameShopTokensRvInputState>(), /*isFirst=*/true);
        (*this)(Api.SkipInGameShopTokensRv({}));
      }
    }
    platform::Ref<engine::Game> restored;
    EXPECT_THAT(platform::ReadJson(platform::WriteJson(platform::Ref<engine::Game>(&Game())), restored),
                testing::IsEmpty());
  }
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
      run.PlayToTheEnd();
    }
  }
}

TEST(OwnModifiers, OfEveryTournamentDayCanBePlayed) {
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
    run.PlayToTheEnd();
  }
}

TEST(OwnModifiers, OfTheLoginStreakCanBePlayed) {
  RunWithModifiers run;
  for (int day = 0; day < 5; ++day) {
    run.Clock.Now = run.Clock.Now.AddDays(1);
    run.LogIn();
  }
  // Each login notices that no milestones account for the level that was given by hand.
  EXPECT_THAT(run.TakeProblems(), testing::Each(testing::HasSubstr("calculation shows")));
  run.PlayToTheEnd();
  EXPECT_EQ(run.Game().InGameConsecutiveLoginData.ActiveConsecutiveLoginModifiers.Count(),
            run.Content.GameConfig->ConsecutiveLogInModifiersConfig->ModifiersByLogins.Count());
}

}  // namespace

}  // namespace engine
