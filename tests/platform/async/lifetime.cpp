/*
 * Closes lifetimes, ends applications and abandons tasks, then checks which waits stop and which
 * go on. Offer is the shared subject: it waits for a given task, then for an answer or a sale, and
 * logs each stage, so its log shows whether a wait returned or was cut off.
 */
#include "platform/async/lifetime.h"

#include "platform/async/answer.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

struct Offer : Scoped {
  Task<> Present(Task<> before) {
    co_await before;
    Steps.push_back("shown");
    try {
      // Closing the owner must get past both the ignored cancellation and the catch below, or
      // "declined" would be logged as if the player had answered.
      co_await IgnoreCancellation(WhenAny({Choice.Wait(), Application::Loop().WaitUntil([this] { return IsSold; })}));
    } catch (const std::exception&) {
    }
    Steps.push_back("declined");
  }

  Answer<bool> Choice;
  bool IsSold = false;
  std::vector<std::string> Steps;
};

TEST(Lifetime, ClosingEndsOpenWaitsButNotDelaysAndIsNoAnswer) {
  const Application application;
  Ref<Lifetime> scene = Make<Lifetime>();
  const Ref<Offer> offer = Make<Offer>();
  offer->SetOwner(*scene);
  const Task<> waiting = offer->Present(Task<>::CompletedTask());
  const Task<> delayed = offer->Present(Application::Loop().Delay(1s));

  // Empties the local reference first, so that the test itself does not keep the scene alive when
  // the owner is checked later.
  std::exchange(scene, nullptr)->Close();
  EXPECT_TRUE(waiting.IsEndedByClosing());
  EXPECT_TRUE(offer->Owner()) << "the delayed one keeps it";
  // Closing left the delay alone. It runs out in this frame, the coroutine logs its "shown", and
  // only the wait after that is ended.
  Application::Loop().RunFrame(1s);
  EXPECT_TRUE(delayed.IsEndedByClosing());
  EXPECT_THAT(offer->Steps, testing::ElementsAre("shown", "shown"));
  EXPECT_FALSE(offer->Owner());
}

TEST(Lifetime, AMemberCoroutineKeepsItsObjectAndNotItsCallersScope) {
  const Application application;
  const Ref<Lifetime> caller = Make<Lifetime>();
  Weak<Offer> offer;
  {
    const Lifetime::Entered entered(*caller);
    const Ref<Offer> held = Make<Offer>();
    held->SetOwner(Application::GetLifetime());
    // The coroutine holds its object, so the offer outlives `held` although the task is forgotten.
    // Its owner is the application's lifetime, so closing the caller does not end the wait.
    held->Present(Task<>::CompletedTask()).Forget();
    offer = held;
    EXPECT_EQ(Lifetime::Current(), Ptr(*caller));
  }
  caller->Close();
  offer->Choice.Give(true);
  // The answer let the coroutine finish, and with it went the last reference.
  EXPECT_FALSE(offer);
  EXPECT_THROW(offer->Choice.Reset(), Exception);

  Offer onTheStack;
  // An object on the stack has no shared ownership for the coroutine to hold, so the call fails.
  EXPECT_THROW(onTheStack.Present(Task<>::CompletedTask()).Result(), Exception);
}

TEST(Application, EndsEveryWaitAndForgetsItsState) {
  struct Starts {
    int Count = 0;
  };
  for (int round = 0; round < 2; ++round) {
    const Application application;
    // Counts from 1 in both rounds because the state goes with its application.
    EXPECT_EQ(++PerApplication<Starts>().Count, 1);
    const Task<> delay = Application::Loop().Delay(1h);
    Application::End();
    EXPECT_TRUE(delay.IsEndedByClosing());
    // A wait begun after the end is over at once instead of hanging.
    EXPECT_TRUE(Application::Loop().NextFrame().IsEndedByClosing());
  }
  EXPECT_THROW(PerApplication<Starts>(), Exception);
}

TEST(AbandonOn, LeavesInsideTheCancellingCallWhileTheWorkGoesOn) {
  TaskSource<int> work;
  const CancellationSource leave;
  const Task<int> left = AbandonOn(work.Task(), leave.Token());
  const Task<int> stayed = AbandonOn(work.Task(), {});
  leave.Cancel();
  // Cancelled as soon as Cancel() returns, with no frame in between. The work itself goes on and
  // still answers the task with the empty token.
  EXPECT_TRUE(left.IsCancelled());
  work.Complete(3);
  EXPECT_EQ(stayed.Result(), 3);
}

}  // namespace
}  // namespace platform
