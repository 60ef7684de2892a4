/*
 * Checks the waits that game code puts on animator states, from the marks in the scene text to the
 * tasks that they complete. A mark on a state reports entering, the end of the clip or leaving,
 * and a task obtained from it ends then, at a time-out, by cancellation or with its scene. Other
 * tests cover the validation of scene files and two components that change how an animator starts.
 * A frame lasts an eighth of a second here, which the expected frame counts rest on.
 */
#include "client/utils/animation/animator_helpers.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/animation/skippable_state.h"
#include "client/utils/module.h"
#include "platform/scene/validation.h"
#include "tests/support/no_assets.h"
#include "tests/support/small_scene.h"

namespace client {
namespace states {

using platform::Animator;
using platform::RunFrames;
using platform::Task;
using testing::ElementsAre;
using testing::HasSubstr;
using Mark = OneBehaviorForAnimatorAwaitableStates;

enum class Phase : std::int32_t { Show, Hide };
constexpr auto ValuesOf(Phase) { return platform::Enumeration<Phase::Show, Phase::Hide>; }
struct Skippable : SkippableAnimationState<Phase> {};

struct AnimatorStates : platform::SmallScene {
  AnimatorStates() {
    UtilsModule.RegisterTypes();
    // Makes marks such as Skippable.Show known by name, so that the scene texts below can use
    // them.
    RegisterMarks<Skippable>();
  }
  Animator& With(const std::string& states) { return *Load("  Animator: {states: {" + states + "}}").Get<Animator>(); }
  // Returns 0 for a task that has already ended. The limit of 100 frames turns a wait that never
  // ends into a failed comparison instead of a hanging test.
  static int FramesUntil(const Task<>& task) {
    int frames = 0;
    while (!task.IsCompleted() && frames < 100) RunFrames(), ++frames;
    return frames;
  }
};

TEST_F(AnimatorStates, MarksCompleteOnEnteringAtTheClipsEndAndOnLeaving) {
  Animator& animator = With("idle: {}, a: {when: Go, seconds: 0.5, marks: [Enter, Finished, Exit]}, b: {when: Leave}");
  // Both waits begin before the trigger is set, so they have to last across the change of state.
  const auto finished = GetAwaitableFinishState(animator)->GetTaskPostLastUpdate();
  const auto left = GetAwaitableExitState(animator)->GetTaskPostLastUpdate();
  animator.SetTrigger("Go");
  // This wait begins after the state was entered, but in the same frame.
  std::optional<Task<Mark>> entered;
  const auto late = platform::Application::Loop().EveryFrame(platform::FramePhase::LateUpdate, [&] {
    // The callback runs in each frame, but only its first call may start a wait. A later one would
    // miss the frame of entering.
    if (!entered) entered = GetAwaitableEnterState(animator)->GetTaskWithWaitForNextUpdate();
  });
  RunFrames();
  EXPECT_EQ(entered->Result(), Mark::Enter);
  // The state was entered in the frame before, and 0.5 seconds of clip take four frames of 0.125.
  EXPECT_EQ(FramesUntil(finished), 4);
  EXPECT_EQ(finished.Result(), Mark::Finished);
  // The end of the clip is not an exit. The state is left only when the next trigger leads to b.
  EXPECT_FALSE(left.IsCompleted());
  animator.SetTrigger("Leave");
  EXPECT_EQ(FramesUntil(left), 1);
}

TEST_F(AnimatorStates, ATimeOutAndDestructionGiveZeroAndAnError) {
  Animator& animator = With("idle: {}, a: {when: Go, marks: Finished}");
  const auto late = GetAwaitableFinishState(animator)->GetTaskPostLastUpdate();
  // Go is never set, so the state is not entered and the wait runs into its limit: 24 frames of
  // 0.125 make 3 seconds.
  EXPECT_EQ(FramesUntil(late), 24);
  const auto orphan = GetAwaitableFinishState(animator)->GetTaskPostLastUpdate();
  // Destroying the node ends the second wait early, but with the same zero result and the same
  // error as a time-out.
  Root->DestroyNow();
  EXPECT_EQ(late.Result(), Mark());
  EXPECT_EQ(orphan.Result(), Mark());
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Timeout waiting"), HasSubstr("Timeout waiting")));
}

TEST_F(AnimatorStates, AWaitEndsQuietlyWithItsScene) {
  Animator& animator = With("idle: {}, a: {when: Go, marks: Finished}");
  const Task<> waiting = [&] {
    // The wait belongs to the lifetime that is entered while it starts. Without this line it would
    // not end quietly with the scene.
    const platform::Lifetime::Entered scene(*animator.Owner());
    return GetAwaitableFinishState(animator)->GetTaskPostLastUpdate();
  }();
  platform::TheScenes().Unload("Small").Forget();
  RunFrames();
  EXPECT_TRUE(waiting.IsEndedByClosing());
}

TEST_F(AnimatorStates, OneSkipEndsBothPhasesAndSpoilsNoLaterWait) {
  Animator& animator =
      With("show: {seconds: 1, marks: Skippable.Show}, hide: {when: Hide, seconds: 0.25, marks: Skippable.Hide}");
  const auto phases = animator.GetBehaviours<Skippable>();
  const platform::CancellationSource skip;
  phases.at(0)->SetCancellationToken(skip.Token());
  const Task<> showing = phases[0]->GetTask();
  skip.Cancel();
  // The second phase gets a token that is already cancelled, so one skip ends its wait too,
  // although it begins after the cancellation.
  phases.at(1)->SetCancellationToken(skip.Token());
  EXPECT_TRUE(showing.IsCancelled());
  EXPECT_TRUE(phases[1]->GetTask().IsCancelled());

  const platform::CancellationSource stale;
  animator.SetTrigger("Hide");
  phases[1]->SetCancellationToken(stale.Token());
  // One frame enters the state and two more play its 0.25 seconds. The new token has replaced the
  // cancelled one, or this wait would end at once.
  EXPECT_EQ(FramesUntil(phases[1]->GetTask()), 3);
  const Task<> again = phases[1]->GetTask();
  // The token served the wait that has just finished. Cancelling it now must not reach the next
  // wait on the same phase.
  stale.Cancel();
  EXPECT_FALSE(again.IsCompleted());
}

TEST_F(AnimatorStates, WaitsThatCouldNeverEndAreFoundInTheFiles) {
  const std::pair<std::string, std::string> cases[] = {
      {"a: {marks: Exit}", "never ends"},
      {"a: {}, b: {marks: Enter}", "Nothing leads to the state 'b'"},
      {"a: {seconds: 4, marks: Finished}", "would time out"},
      {"a: {marks: Skippable.Show}, b: {when: Go, marks: Skippable.Show}", "Skippable.Show twice"}};
  platform::UseNoAssets();
  // Each case gets a file of its own, numbered so that the findings come in the order of the
  // cases.
  for (std::size_t i = 0; i < std::size(cases); ++i) {
    platform::TheAssets().Add("scenes/" + std::to_string(i) + ".yaml",
                              "root: {Animator: {states: {" + cases[i].first + "}}}");
  }
  // This clip also lasts 4 seconds, but its own limit of 5 is long enough, so the file must add no
  // line to the findings.
  platform::TheAssets().Add("scenes/patient.yaml", R"(root: {Animator: {states: {a: {seconds: 4, behaviours:
    {AnimatorOneBehaviourAwaitableStateMachineBehaviour: {type: Finished, timeoutSeconds: 5}}}}}})");
  const std::vector<std::string> lines = platform::ValidateAssets().Lines();
  ASSERT_EQ(lines.size(), std::size(cases)) << testing::PrintToString(lines);
  for (std::size_t i = 0; i < lines.size(); ++i) EXPECT_THAT(lines[i], HasSubstr(cases[i].second));
}

TEST_F(AnimatorStates, RememberedParametersOutlastDeactivationButATriggerFiresOnce) {
  auto& aware = *Load("  EnableAwareAnimator:\n  Animator: {states: {a: {}, b: {when: N = 2}, c: {when: Go}}}")
                     .Get<EnableAwareAnimator>();
  Root->SetActive(false);
  aware.SetInteger("N", 2);
  aware.SetTrigger("Go");
  // Both values were set while the node was inactive. The first activation applies the trigger and
  // reaches c. The second has only N left, which leads to b.
  for (const char* expected : {"c", "b"}) {
    Root->SetActive(true);
    RunFrames();
    EXPECT_EQ(aware.Animator().CurrentState().Name, expected);
    Root->SetActive(false);
  }
}

TEST_F(AnimatorStates, AClipStartsFromItsChosenPointAtEachLoop) {
  Animator& animator = With(R"(a: {seconds: 0.5, loop: true, behaviours: {StartAnimationFromBehaviour:
    {startAnimationMode: OnEnterEveryTimeIncludingLoop, isRandomTime: false, startFrom: 0.5}}})");
  std::vector<float> times;
  // A frame is a quarter of this clip, so the time goes from 0.5 to 0.75. The next step would
  // reach 1, where the loop starts again from 0.5 and not from 0.
  for (int frame = 0; frame < 4; ++frame) RunFrames(), times.push_back(animator.CurrentState().NormalizedTime);
  EXPECT_THAT(times, ElementsAre(0.5f, 0.75f, 0.5f, 0.75f));
}

}  // namespace states
}  // namespace client
