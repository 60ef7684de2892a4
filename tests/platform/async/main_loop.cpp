/*
 * Drives a main loop frame by frame with chosen time steps and checks who resumes, in which order
 * and on which thread. Most tests start small coroutines that write to a log, run frames and
 * compare the log after each one. The later tests bring in workers, posted functions and other
 * threads, and the last one destroys the loop while coroutines still wait on it.
 */
#include "platform/async/main_loop.h"

#include <thread>

namespace platform {
namespace {

using namespace std::chrono_literals;

// Takes the text by value because the coroutine outlives the caller's temporary. The log is held
// by reference and has to outlive the wait.
Task<> Log(Task<> wait, std::string text, std::vector<std::string>& log) {
  try {
    co_await wait;
    log.push_back(text);
  } catch (const CancelledException&) {
    log.push_back("no " + text);
  }
}

std::vector<std::string> Take(std::vector<std::string>& log) { return std::exchange(log, {}); }

Task<> CountFrames(MainLoop& loop, int& frames) {
  for (; frames < 3; ++frames) co_await loop.NextFrame();
}

TEST(MainLoop, ResumesWaitersByItsOwnClock) {
  MainLoop loop;
  std::vector<std::string> log;
  int frames = 0;
  Log(loop.Delay(300ms), "late", log).Forget();
  Log(loop.Delay(100ms), "soon", log).Forget();
  Log(loop.NextFrame(), "frame", log).Forget();
  Log(loop.Delay(0ms), "at once", log).Forget();
  const Task<> counting = CountFrames(loop, frames);
  // Posted functions run inside the first frame, so the next frame they ask for is the second.
  loop.Post([&] { Log(loop.NextFrame(), "frame after", log).Forget(); });
  // A delay of zero needs no frame at all.
  EXPECT_THAT(Take(log), testing::ElementsAre("at once"));

  loop.RunFrame(100ms);
  EXPECT_THAT(Take(log), testing::ElementsAre("soon", "frame"));
  EXPECT_EQ(frames, 1);
  loop.RunFrame(100ms);
  EXPECT_THAT(Take(log), testing::ElementsAre("frame after"));
  // The clock reaches 300 ms here, and the third NextFrame() of the counting coroutine returns.
  loop.RunFrame(100ms);
  EXPECT_THAT(Take(log), testing::ElementsAre("late"));
  EXPECT_TRUE(counting.IsCompleted());
}

TEST(MainLoop, CancelledWaitsEndAtTheirNextCheck) {
  MainLoop loop;
  std::vector<std::string> log;
  const CancellationSource here, elsewhere;
  Log(loop.Delay(1s, here.Token()), "delay", log).Forget();
  Log(loop.NextFrame(elsewhere.Token()), "frame", log).Forget();
  Log(loop.Delay(1s, elsewhere.Token()), "other delay", log).Forget();

  here.Cancel();
  Log(loop.Delay(1s, here.Token()), "delay with a cancelled token", log).Forget();
  // Only the wait that began with a cancelled token ends at once. The one already under way stays
  // suspended until the loop checks it.
  EXPECT_THAT(Take(log), testing::ElementsAre("no delay with a cancelled token"));
  std::jthread([&] { elsewhere.Cancel(); }).join();
  EXPECT_THAT(log, testing::IsEmpty());
  // A frame of no length is enough for the check, and it also picks up the cancellation from the
  // other thread.
  loop.RunFrame(0s);
  EXPECT_THAT(Take(log), testing::ElementsAre("no delay", "no frame", "no other delay"));
}

Task<> WalkThroughPhases(MainLoop& loop, std::vector<std::string>& log) {
  for (const FramePhase phase : {FramePhase::Update, FramePhase::EndOfFrame, FramePhase::EndOfFrame}) {
    // Asked for during Update, the end of the frame is still ahead in frame 1. Asked for again
    // from within that phase, it means the one of frame 2.
    co_await loop.Yield(phase);
    log.push_back("wait in " + std::to_string(loop.FrameCount()));
  }
}

TEST(MainLoop, ALaterPhaseIsReachedInTheSameFrame) {
  MainLoop loop;
  std::vector<std::string> log;
  FrameStep once = loop.EveryFrame(FramePhase::Update, [&] {
    // Removes the step while it runs, so two frames log it once. The function has to stay alive
    // until it returns, as it still uses its captures.
    once = {};
    log.push_back("step");
  });
  WalkThroughPhases(loop, log).Forget();
  loop.RunFrame(1ms);
  loop.RunFrame(1ms);
  EXPECT_THAT(log, testing::ElementsAre("wait in 1", "step", "wait in 1", "wait in 2"));
}

TEST(MainLoop, OnlyTheScaledClockStops) {
  MainLoop loop;
  std::vector<std::string> log;
  loop.SetUtcNow(DateTime::Utc(2030, 1, 1));
  Log(loop.Delay(1s, Clock::Scaled), "scaled", log).Forget();
  Log(loop.Delay(1s, Clock::Real), "real", log).Forget();
  // With the scaled clock given, even a zero delay waits for a frame, but it needs no time to pass
  // and so ends while the clock stands still.
  Log(loop.Delay(0s, Clock::Scaled), "phase", log).Forget();
  EXPECT_THAT(log, testing::IsEmpty());
  loop.SetTimeScale(0);
  loop.RunFrame(5s);
  EXPECT_THAT(Take(log), testing::ElementsAre("real", "phase"));
  EXPECT_EQ(loop.UtcNow(), DateTime::Utc(2030, 1, 1, 0, 0, 5));
  loop.SetTimeScale(2);
  // 500 ms at double speed make up the full second that the scaled delay is waiting for.
  loop.RunFrame(500ms);
  EXPECT_THAT(Take(log), testing::ElementsAre("scaled"));
}

TEST(MainLoop, AnswersOfAwaitedWorkComeInTheOrderAsked) {
  MainLoop loop;
  std::vector<int> answers;
  MainLoop::Work first = loop.BeginWork();
  // Finished first but begun second, so its answer is held back until the first work has finished.
  loop.BeginWork().Finish([&] { answers.push_back(2); });
  const std::jthread thread([&] { loop.Post([&] { first.Finish([&] { answers.push_back(1); }); }); });
  // Has to run posted functions while it waits, because the first work finishes only inside one.
  loop.AwaitWorkInFlight();
  loop.RunFrame(0s);
  EXPECT_THAT(answers, testing::ElementsAre(1, 2));
}

Task<int> AddOnWorkers(MainLoop& loop, int rounds) {
  int sum = 0;
  for (int i = 0; i < rounds; ++i) {
    // The function runs off the loop, and the coroutine is back on it after the await.
    const bool wasOnLoop = co_await loop.RunOnWorker([&loop] { return loop.IsOnLoop(); });
    EXPECT_FALSE(wasOnLoop);
    EXPECT_TRUE(loop.IsOnLoop());
    ++sum;
  }
  // Throws on the worker and is rethrown here, so the sum is never returned and each task ends
  // with this exception.
  co_await loop.RunOnWorker([] { throw ArgumentException("bad", "it"); });
  co_return sum;
}

TEST(MainLoop, WorkOnOtherThreadsComesBack) {
  MainLoop loop;
  std::vector<Task<int>> tasks;
  for (int i = 0; i < 20; ++i) tasks.push_back(AddOnWorkers(loop, 10));
  for (const Task<int>& task : tasks) EXPECT_THROW(loop.RunUntil(task), ArgumentException);
}

TEST(MainLoop, WakesWhenAnotherThreadEndsTheTask) {
  MainLoop loop;
  TaskSource<int> source;
  const std::jthread thread([&] { source.Complete(3); });
  // No frame, timer or post announces the result, so the completion itself has to wake the waiting
  // loop.
  EXPECT_EQ(loop.RunUntil(source.Task()), 3);
}

TEST(MainLoop, AThrowingFunctionSpoilsNoOther) {
  int reports = 0;
  // Receives the exception of the posted function, which must neither leave RunFrame() nor keep
  // the second function from running.
  const UnobservedTaskHandler before = SetUnobservedTaskHandler([&](std::exception_ptr) { ++reports; });
  MainLoop loop;
  int calls = 0;
  loop.Post([] { throw Exception("from a posted function"); });
  loop.Post([&] { ++calls; });
  loop.RunFrame(0s);
  SetUnobservedTaskHandler(before);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(reports, 1);
}

Task<> ArriveFromElsewhere(MainLoop& loop) { co_await loop.SwitchToLoop(); }

// Each cancellation leads straight to a new wait. The ending loop has to cancel those too, or the
// coroutine would hang on a loop that is gone.
Task<> WaitAgainWhenCancelled(MainLoop& loop, int& cancellations) {
  for (int i = 0; i < 3; ++i) {
    try {
      if (i == 0) co_await loop.NextFrame();
      if (i == 1) co_await loop.Delay(1s);
      if (i == 2) co_await loop.RunOnWorker([] {});
    } catch (const CancelledException&) {
      ++cancellations;
    }
  }
}

TEST(MainLoop, CancelsAllWhoWaitWhenItEnds) {
  // The log and the counter are declared outside the block because coroutines still write to them
  // while the loop is destroyed.
  std::vector<std::string> log;
  int cancellations = 0;
  {
    MainLoop loop;
    WaitAgainWhenCancelled(loop, cancellations).Forget();
    // Joined at once, so the switch is pending before the loop ends. No frame ever runs, so
    // neither the arrival nor the 50 answers get through.
    std::jthread([&] { Log(ArriveFromElsewhere(loop), "arrival", log).Forget(); }).join();
    for (int i = 0; i < 50; ++i) Log(loop.RunOnWorker([] { return 1; }), "work", log).Forget();
  }
  EXPECT_EQ(cancellations, 3);
  EXPECT_THAT(log, testing::AllOf(testing::SizeIs(51), testing::Each(testing::StartsWith("no "))));
}

}  // namespace
}  // namespace platform
