/*
 * Checks streams and what is built on them: subjects, operators, properties, awaiting, events and
 * disposal lists. Values are pushed by hand and arrive within the call, so results are compared
 * right after it, without frames. Many tests change the set of subscribers, or destroy the source,
 * from inside a callback. Others check that a finished wait or stream leaves no observers behind.
 */
#include "platform/reactive/observable.h"

#include <memory>

#include "platform/reactive/await.h"
#include "platform/reactive/event.h"
#include "platform/reactive/property.h"
#include "platform/reactive/subject.h"
#include "tests/support/recorded_log.h"

namespace platform {
namespace {

using testing::ElementsAre;

// Records the values of a stream, and -1 for its completion.
struct Heard {
  // The callbacks keep a pointer to this object, so it must stay where it was built.
  explicit Heard(const Observable<int>& stream)
      : Listening(stream.Subscribe([this](int value) { Values.push_back(value); }, [this] { Values.push_back(-1); })) {}
  // Must be declared before Listening: a property or a completed subject calls back while
  // Subscribe is still running, and the list has to exist by then.
  std::vector<int> Values;
  Subscription Listening;
};

TEST(Subject, ANewcomerMissesTheEmissionAndALeaverIsSkipped) {
  Subject<> subject;
  std::string calls;
  Subscription first, second;
  first = subject.Subscribe([&] {
    second.Dispose();
    // The assignment ends the subscription whose handler is running. The handler goes on to use
    // its captures, so the subject must keep it alive until it returns.
    first = subject.Subscribe([&] { calls += "new "; });
    calls += "first ";
  });
  second = subject.Subscribe([&] { calls += "second "; });
  const Subscription third = subject.Subscribe([&] { calls += "third "; });
  subject.OnNext();
  subject.OnNext();
  // The first round calls first, skips the disposed second and reaches third, but not the
  // newcomer. The second round calls third and then the newcomer, which stands last.
  EXPECT_EQ(calls, "first third third new ");
}

TEST(Subject, MayBeDestroyedByASubscriberAndThenFreesDetachedChains) {
  auto subject = std::make_unique<Subject<int>>();
  const auto captured = std::make_shared<int>(0);
  // Subscribed first, so that the subject is gone before the emission could reach the chain.
  const Subscription destroyer = subject->Subscribe([&] { subject.reset(); });
  subject->Skip(0).Merge(*subject).Subscribe([captured] { ++*captured; }).Detach();
  subject->OnNext(1);
  EXPECT_EQ(*captured, 0);
  // Only the test's own pointer is left, which proves that the detached chain and its captures
  // were freed.
  EXPECT_EQ(captured.use_count(), 1);
}

TEST(Subject, ErrorsReachTheEmitterAndEndsAreRemembered) {
  Subject<int> subject;
  Subscription failing = subject.Subscribe([] { throw Exception("no"); });
  EXPECT_THROW(subject.OnNext(1), Exception);
  failing.Dispose();
  subject.OnCompleted();
  // Subscribing after the end yields the completion at once.
  EXPECT_THAT(Heard(subject).Values, ElementsAre(-1));
  subject.Dispose();
  EXPECT_THROW(subject.OnNext(1), Exception);
}

TEST(Observable, Operators) {
  const auto isSmall = [](int value) { return value < 3; };
  Subject<int> numbers;
  // The numbers are 1, 2, 3, 1. SkipWhile lets the final 1 through, since it stops testing at the
  // first 3. The merged stream ends only when both of its parts have. CombineLatest starts at 3,
  // when both sides have a value, and then emits twice for the last 1, as the left side changes
  // before the right: 33, 13, 11.
  const std::pair<Observable<int>, std::vector<int>> cases[] = {
      {numbers.Where(isSmall).Select([](int value) { return value * 10; }), {10, 20, 10, -1}},
      {numbers.Skip(2), {3, 1, -1}},
      {numbers.SkipWhile(isSmall), {3, 1, -1}},
      {numbers.Take(2), {1, 2, -1}},
      {numbers.Take(0), {-1}},
      {numbers.TakeWhile(isSmall), {1, 2, -1}},
      {numbers.Take(1).Merge(numbers.Skip(2)), {1, 3, 1, -1}},
      {CombineLatest([](int a, int b) { return a * 10 + b; }, numbers, numbers.Skip(2)), {33, 13, 11, -1}},
  };
  // Each stream gets two subscribers, because they must not share an operator's count.
  std::vector<std::unique_ptr<Heard>> heard;
  // Held by pointer because a Heard must not move. Streams 2n and 2n + 1 belong to case n.
  for (std::size_t i = 0; i < 2 * std::size(cases); ++i) heard.push_back(std::make_unique<Heard>(cases[i / 2].first));
  for (const int value : {1, 2, 3, 1}) numbers.OnNext(value);
  numbers.OnCompleted();
  for (std::size_t i = 0; i < heard.size(); ++i) EXPECT_EQ(heard[i]->Values, cases[i / 2].second) << i / 2;
  EXPECT_FALSE(numbers.HasObservers());
}

TEST(Observable, SubscribeOnceIsNotCalledAgainByItsOwnChange) {
  ReactiveProperty<int> count;
  const Subscription once = count.SubscribeOnce([&](int value) { count.Set(value + 1); });
  // The handler runs at once with 0 and sets 1. Had it still been subscribed, it would have gone
  // on counting.
  EXPECT_EQ(count.Value(), 1);
}

TEST(ReactiveProperty, ReplaysSkipsEqualValuesAndHoldsNotifications) {
  ReactiveProperty<int> property(1);
  const Heard heard(property);
  property.Set(1);
  property.Set(2);
  property.ForceNotify();
  // The value is 2 already, so releasing the hold announces nothing.
  property.SetAndHoldNotification(2).Dispose();
  Hold hold = property.SetAndHoldNotification(3);
  // A hold delays the notification, not the value.
  EXPECT_EQ(property.Value(), 3);
  EXPECT_THAT(heard.Values, ElementsAre(1, 2, 2));
  hold.Dispose();
  EXPECT_THAT(heard.Values, ElementsAre(1, 2, 2, 3));
}

TEST(AwaitFirstValue, TakesThePropertysCurrentValueOrItsNext) {
  ReactiveProperty<int> property(5);
  EXPECT_EQ(AwaitFirstValue(property).Result(), 5);
  const Task<int> next = AwaitNextValue(property);
  property.Set(6);
  EXPECT_EQ(next.Result(), 6);
}

TEST(AwaitFirstValue, NeverWaitsInVain) {
  Subject<int> subject;
  const CancellationSource cancellation;
  const Task<int> abandoned = AwaitFirstValue(subject, cancellation.Token());
  cancellation.Cancel();
  EXPECT_TRUE(abandoned.IsCancelled());
  // The property has a value to give, but a token cancelled beforehand takes precedence.
  EXPECT_TRUE(AwaitFirstValue(ReactiveProperty<int>(1), cancellation.Token()).IsCancelled());
  EXPECT_FALSE(subject.HasObservers());

  const Task<int> empty = AwaitFirstValue(subject);
  subject.OnCompleted();
  // A stream that completes without a value is a fault, whereas a source that is destroyed, as
  // below, ends the wait by closing.
  EXPECT_TRUE(empty.IsFaulted());
  EXPECT_THROW(empty.Result(), Exception);

  const Task<> orphan = WhenTrue(ReactiveProperty<bool>(false));
  EXPECT_TRUE(orphan.IsEndedByClosing());
}

TEST(AwaitFirstValue, LetsGoOfTheStreamWhenItsScopeCloses) {
  Subject<int> subject;
  const auto scope = Make<Lifetime>();
  // Makes the scope the current one, to which the waits below are tied without being given it.
  const Lifetime::Entered entered(*scope);
  const Task<int> before = AwaitFirstValue(subject);
  scope->Close();
  EXPECT_TRUE(before.IsEndedByClosing());
  // A wait begun in a closed scope ends at once and doesn't subscribe.
  EXPECT_TRUE(AwaitFirstValue(subject).IsEndedByClosing());
  EXPECT_FALSE(subject.HasObservers());
}

TEST(Event, SkipsTheHandlersOfTheDestroyedAndCanBeAwaited) {
  Event<const std::string&> event;
  auto owner = Make<Lifetime>();
  std::string heard;
  event.Add(*owner, [&](const std::string& text) { heard += text; }).Detach();
  const Task<std::string> first = AwaitFirstValue(event.AsObservable());
  event.Invoke("a");
  owner = nullptr;
  event.Invoke("b");
  EXPECT_EQ(heard, "a");
  EXPECT_EQ(first.Result(), "a");
  // The owner's handler went with its owner, and the wait unsubscribed after its first value.
  EXPECT_TRUE(event.IsEmpty());
}

TEST(DisposalList, EndsInOrderAndSurvivesBeingClearedFromInside) {
  std::string ended;
  DisposalList list;
  list.Add(Subscription([&] {
    ended += "a";
    // Clearing from inside must neither run this item again nor run "b" twice. What is added
    // afterwards stays until the next disposal.
    list.DisposeItemsAndClear();
    list.Add(Subscription([&] { ended += "c"; }));
  }));
  list.Add(Subscription([&] { ended += "b"; }));
  list.DisposeItemsAndClear();
  EXPECT_EQ(ended, "ab");
  list.Dispose();
  // A disposed list ends newcomers at once.
  list.Add(Subscription([&] { ended += "d"; }));
  EXPECT_EQ(ended, "abcd");
}

TEST(Event, OnlyTheGuardedCallGoesOnAfterAFailure) {
  RecordedLog log;
  Event<int> event;
  int sum = 0;
  event.Add([&](int value) { sum += value; }).Detach();
  event.Add([](int) { throw Exception("broken"); }).Detach();
  event.Add([&](int value) { sum += 10 * value; }).Detach();
  EXPECT_THROW(event.Invoke(1), Exception);
  event.SafeInvoke(2);
  // Invoke adds 1 and stops at the failure. SafeInvoke adds 2, logs the failure and still adds 20.
  EXPECT_EQ(sum, 23);
  EXPECT_THAT(log.Errors, ElementsAre(testing::HasSubstr("broken")));
}

}  // namespace
}  // namespace platform
