/*
 * Drives the tutorial's data object and its event hook, and compares what they report. The fixture
 * registers a recorder as the analytics provider, installs the tutorial module in the same scope
 * and starts it. A test then sets steps and reads the recorder, the error log or a subscription.
 * Some checks need no scope: one builds a second data object on the same recorder, another calls a
 * static function with a made-up player.
 */
#include "client/analytics/events/player.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/module.h"
#include "engine/dto/player_dto.h"
#include "platform/container/scope.h"
#include "tests/support/recorded_analytics.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using enum TutorialStateType;
using testing::ElementsAre;

struct TutorialState : platform::SmallScene {
  TutorialState() {
    Global->RegisterInstance<engine::IAnalyticsEventProvider>(Analytics);
    StateTutorialModule.InstallGlobal(*Global);
    Global->Start();
  }
  ~TutorialState() override { Global->Close(); }

  // Returns the numbers of the reported steps. "!" marks a step that came after the order had been broken.
  std::vector<std::string> TakeReports() {
    std::vector<std::string> reports;
    // The exchange empties the recorder, so the next call returns only what has come since this
    // one.
    for (const auto& event : std::exchange(Analytics.Events, {})) {
      // Other kinds of events have no step number. They appear in the list under their own name.
      const auto step = EventAs<TutorialStateSetAnalyticsEvent>(*event);
      reports.push_back(!step ? event->Name()
                              : std::to_string(static_cast<int>(step->TutorialStateTypeName)) +
                                    (step->HasTutorialStateAlwaysBeenInCorrectOrder ? "" : "!"));
    }
    return reports;
  }
  TutorialGlobalData& Data() { return Global->Get<TutorialGlobalData>(); }

  // Members are destroyed in reverse order, so the recorder goes after the fixture's reference to
  // the scope it is registered in.
  RecordedAnalytics Analytics;
  platform::Ref<platform::Scope> Global = platform::Make<platform::Scope>();
};

TEST_F(TutorialState, AnalyticsHearsOfEachStepOnceAndInOrder) {
  Data().SetState(NewTutorialStart);
  Data().SetState(NewTutorialEnded, /*dontSend=*/true);
  Data().SetState(NoTutorial);
  EXPECT_THAT(TakeReports(), ElementsAre("user_skipped_tutorial_state", "10!", "20!", "22!", "30!", "36!", "38!", "40!",
                                         "43!", "46!", "48!", "50!", "60!", "90!", "400!"));
  EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("not the next one")));

  // A second object stands for the next launch. It may not repeat the steps reported above, and it
  // must still know that the order was broken: the two calls below give a single report, marked
  // "!".
  TutorialGlobalData nextLaunch({Analytics});
  nextLaunch.SetState(NewTutorialStart);
  nextLaunch.SetState(NewTutorialRun1Stage1Spin1_FingerOnSpinButton);
  EXPECT_THAT(TakeReports(), ElementsAre("420!"));
}

TEST_F(TutorialState, ALessonCountsAsTutorialToo) {
  std::vector<bool> seen;
  const auto watching = Data().IsInTutorial().Subscribe([&](bool isInTutorial) { seen.push_back(isInTutorial); });
  Data().SetState(NewTutorialStart, true);
  // From here on a lesson is open as well. NoTutorial then ends only the tutorial, so the value
  // stays true and nothing new is delivered until the lesson goes back to 0.
  Data().SetFeatureState(TutorialFeatureType::ShowChest, 10);
  Data().SetState(NoTutorial);
  EXPECT_THAT(seen, ElementsAre(false, true));
  Data().SetFeatureState(TutorialFeatureType::ShowChest, 0);
  EXPECT_THAT(seen, ElementsAre(false, true, false));
}

TEST_F(TutorialState, OnlyWhoHasFinishedNothingStartsInTheTutorial) {
  const auto starts = [](engine::PlayerHeroDataDTO hero) {
    engine::PlayerDTO player;
    player.Progress.HeroesData.Set(engine::HeroType::StartingHero, std::move(hero));
    return TutorialGlobalData::ShouldStartInTutorialWorld(player);
  };
  engine::PlayerHeroDataDTO inSecondWorld, pastAStage;
  inSecondWorld.LastUnlockedWorldIndex = 1;
  // Stage 0 is not the same as no stage: a player with this value no longer starts in the
  // tutorial.
  pastAStage.LastUnlockedStage = 0;
  EXPECT_TRUE(starts({}));
  EXPECT_FALSE(starts(inSecondWorld));
  EXPECT_FALSE(starts(pastAStage));
}

TEST_F(TutorialState, TheRunWaitsForAStepThatMayRemoveItself) {
  TutorialGlobalEvents& events = Global->Get<TutorialGlobalEvents>();
  platform::TaskSource<> bubble;
  platform::Hold hook;
  hook = events.SetFuncToHandleInputStateBeforeMainGameState([&hook, step = bubble.Task()] {
    // The function removes itself while it runs and reads its captured step afterwards, so its
    // closure must stay alive until it has returned.
    hook.Dispose();
    return step;
  });
  const platform::Task<> waiting = events.HandleInputStateBeforeMainGameState();
  EXPECT_FALSE(waiting.IsCompleted());
  // The hook is already gone, so a second run has nothing to wait for, although the first still
  // waits for the bubble.
  EXPECT_TRUE(events.HandleInputStateBeforeMainGameState().IsCompleted());
  bubble.Complete();
  EXPECT_TRUE(waiting.IsCompleted());
}

}  // namespace
}  // namespace client
