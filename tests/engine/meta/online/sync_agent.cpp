/*
 * Tests the agent that sends queued requests to the server and repeats those that fail. The
 * fixture is itself the mediator's handler for Errand: Queue adds an errand and starts the agent,
 * the agent sends it through the mediator, and Handle notes the second and runs the errand's own
 * Work. Pass moves the clock and the main loop together, so waits and time limits take no real
 * time. What is still unsent stays in the store's backlog, which the tests inspect.
 */
#include "engine/meta/online/sync_agent.h"

#include "engine/meta/online/rest_client.h"
#include "engine/meta/online/settings.h"
#include "engine/model/notifications/account.h"
#include "tests/support/api_bench.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using platform::CancellationToken;
using platform::Make;
using platform::Ref;
using Outcome = platform::Task<ClientServerSyncResult>;
using testing::ElementsAre;

struct Errand final : MediatorRequest<Errand, ClientServerSyncResult> {
  std::function<Outcome(CancellationToken)> Work;
};

class SyncAgent : public testing::Test, public ApiBench, public Handles<Errand> {
 protected:
  SyncAgent() {
    Services.Container().RegisterInstance<IMediatorRequestHandler<Errand>>(*this);
    Get<ApiClientSettings>().BaseUrl = "http://127.0.0.1:1";
    Agent.emplace(Debug, Clock, Get<MediatorService>(), Store, Loop, Get<RestClient>());
  }

  Outcome Handle(Ref<const Errand> errand, CancellationToken token) override {
    SentAt.push_back(Second);
    return errand->Work(token);
  }

  void Queue(std::function<Outcome(CancellationToken)> work) {
    const auto errand = Make<Errand>();
    errand->Work = std::move(work);
    Agent->AddRequest(errand);
    Agent->StartService();
  }
  void Queue(ClientServerSyncResult result) {
    Queue([result](CancellationToken) { return Outcome::FromResult(result); });
  }
  // A static coroutine with parameters, so that its frame holds all it needs after the lambda that
  // called it has returned. For these tests only the token can end the hour's delay.
  static Outcome Dawdle(platform::MainLoop& loop, CancellationToken token) {
    co_await loop.Delay(1h, token);
    co_return {true};
  }

  void Pass(int seconds) {
    for (int i = 0; i < seconds; ++i) {
      // The time moves before the frame runs, so whatever is sent in that frame is recorded under
      // the new second.
      ++Second;
      Clock.Now = Clock.Now.AddSeconds(1);
      Loop.RunFrame(1s);
    }
  }

  IGameDataAccess& Store = Get<IGameDataAccess>();
  int Second = 0;
  std::vector<int> SentAt;
  // Optional so that it can be built after the settings are in place, and so that a test can
  // destroy it early.
  std::optional<ClientServerSyncAgent> Agent;
};

TEST_F(SyncAgent, WaitsLongerAfterEachFailureAndNeverGivesUp) {
  // Queue starts the agent at once, so the first attempt falls in second 0, before any frame.
  Queue(ClientServerSyncResult{false});
  Pass(60);
  // The agent waits for 2, 4, 8, 16 and 16 seconds, and sends when it next checks.
  EXPECT_THAT(SentAt, ElementsAre(0, 3, 8, 17, 34, 51));
}

TEST_F(SyncAgent, WaitsNoLongerForAClockThatIsPutBack) {
  Clock.Now = Clock.Now.AddDays(1);
  Queue(ClientServerSyncResult{false});
  // The failed attempt now lies a day in the future. An agent that simply waited for that time to
  // pass would send nothing in these 30 seconds.
  Clock.Now = Clock.Now.AddDays(-1);
  Pass(30);
  EXPECT_GT(SentAt.size(), 1u);
}

TEST_F(SyncAgent, ANewRequestOvertakesOneThatWaitsAndLeavesItsNotifications) {
  Queue(ClientServerSyncResult{false});
  const Ref<INotification> first = Make<SyncedWithServerNotification>();
  const Ref<INotification> second = Make<OutOfSyncNotification>();
  Queue(ClientServerSyncResult{true, {first, second}});
  Pass(3);

  // The first errand fails at 0 and again at 3, and the second goes out between them at 1. Only
  // the first is left in the backlog, with two failures.
  EXPECT_THAT(SentAt, ElementsAre(0, 1, 3));
  EXPECT_EQ(Store.TryDequeueNotificationFromBacklog(), first);
  EXPECT_EQ(Store.TryDequeueNotificationFromBacklog(), second);
  EXPECT_EQ(Store.TryDequeueClientServerSyncBacklog()->FailedAttempts, 2);
  EXPECT_TRUE(Store.IsClientServerSyncBacklogEmpty());
}

TEST_F(SyncAgent, GivesUpASlowAttemptQuietlyAndLogsOneThatThrows) {
  Queue([this](CancellationToken token) { return Dawdle(Loop, token); });
  Queue([](CancellationToken) -> Outcome { throw platform::Exception("Broken"); });
  Pass(8);
  // Nothing else is sent while the slow errand is on its way, so the second one waits until second
  // 5. The time limit itself leaves no entry in the log.
  EXPECT_THAT(SentAt, ElementsAre(0, 5, 8));
  EXPECT_THAT(TakeProblems(), ElementsAre(testing::ContainsRegex("^Error: .* request of typeErrand : .*Broken")));
}

TEST_F(SyncAgent, EndsWithTheEngineAndKeepsWhatWasOnItsWay) {
  platform::TaskSource<ClientServerSyncResult> heedless;
  Queue([&heedless](CancellationToken) { return heedless.Task(); });
  Agent.reset();
  // The task ignores its token and completes after the agent is gone. The late success must not
  // reach the agent, so the entry stays stored to be sent another time.
  heedless.Complete({true});
  Pass(10);
  EXPECT_THAT(SentAt, ElementsAre(0));
  EXPECT_FALSE(Store.IsClientServerSyncBacklogEmpty());
}

TEST_F(SyncAgent, DropsAnEntryWhoseRequestCouldNotBeReadBack) {
  // This entry has no request. It is removed with one logged problem, and the good errand behind
  // it is still sent without a frame passing.
  Store.EnqueueClientServerSyncBacklog(Make<ClientServerBacklogRequestModel>());
  Queue(ClientServerSyncResult{true});
  EXPECT_TRUE(Store.IsClientServerSyncBacklogEmpty());
  EXPECT_THAT(TakeProblems(), testing::SizeIs(1));
}

}  // namespace

}  // namespace engine
