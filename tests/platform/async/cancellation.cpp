/*
 * Cancels sources and watches what their callbacks do, on one thread and across two. A
 * registration keeps its callback listed, and dropping it takes the callback out.
 */
#include "platform/async/cancellation.h"

#include <semaphore>
#include <thread>

namespace platform {
namespace {

TEST(Cancellation, RunsEachCallbackOnceInOrder) {
  const CancellationSource source;
  const CancellationToken token = source.Token();
  std::string log;
  const auto first = token.OnCancelled([&] { log += "first "; });
  auto removed = token.OnCancelled([&] { log += "removed "; });
  CancellationRegistration removesItself;
  removesItself = token.OnCancelled([&] {
    log += "own ";
    // Dropped from inside its own callback, so this must not wait for that callback to end. The
    // nested Cancel() must not start a second round.
    removesItself = {};
    source.Cancel();
  });
  const auto throws = token.OnCancelled([] { throw Exception("from a callback"); });
  const auto last = token.OnCancelled([&] { log += "last "; });
  removed = {};
  EXPECT_NO_THROW(token.ThrowIfCancelled());

  // The exception comes out only after the remaining callbacks have run, as "last" in the log
  // shows.
  EXPECT_THROW(source.Cancel(), Exception);
  EXPECT_EQ(log, "first own last ");
  EXPECT_THROW(token.ThrowIfCancelled(), CancelledException);
  // The source is already cancelled, so the callback runs during registration.
  const auto late = token.OnCancelled([&] { log += "late"; });
  EXPECT_EQ(log, "first own last late");

  const CancellationToken never;
  const auto unused = never.OnCancelled([&] { log += "never"; });
  EXPECT_FALSE(never.IsCancelled());
}

TEST(Cancellation, ARegistrationThatIsGoneLeavesNoCallbackRunning) {
  const CancellationSource source;
  std::binary_semaphore started(0);
  bool ended = false;
  auto registration = source.Token().OnCancelled([&] {
    started.release();
    for (int i = 0; i < 1000; ++i) std::this_thread::yield();
    ended = true;
  });
  const std::jthread thread([&] { source.Cancel(); });
  started.acquire();
  // Has to block until the running callback returns. Otherwise `ended` could still be false, and
  // reading this plain bool would race with the other thread.
  registration = {};
  EXPECT_TRUE(ended);
}

}  // namespace
}  // namespace platform
