/*
 * Checks which request a queue puts forward as requests come, go, are held back or are withdrawn
 * late, and which server responses count as valid. A request stands as long as its Hold does, so
 * the tests steer the queue by disposing of holds and read the outcome through Shown.
 */
#include "client/infra/requests/request_queue.h"
#include "client/infra/requests/response_validity.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Hold;
using testing::ElementsAre;
using testing::HasSubstr;

struct RequestQueue : testing::Test {
  struct Title {
    RequestKey Key;
    PageHeight Height = BeneathAllPages;
  };

  std::string Shown() const {
    const auto last = Queue->LastRequest().Value();
    return last ? std::get<std::string>(last->Key) : "nothing";
  }

  platform::RecordedLog Logged;
  platform::Application Running;
  // Optional, so that a test can destroy the queue while holds on it still exist.
  std::optional<BaseRequestQueueController<Title>> Queue{std::in_place};
};

TEST_F(RequestQueue, ShowsTheNewestThatStandsUnlessItIsHeld) {
  Hold shop = Queue->Request({"shop"});
  Hold picker = Queue->Request({"picker"});
  EXPECT_EQ(Shown(), "picker");
  picker.Dispose();
  EXPECT_EQ(Shown(), "shop");

  // While the block stands, the last answer is frozen: "shop" stays shown although it is withdrawn
  // and "hero" has come. Releasing the block brings the queue up to date.
  Hold tutorial = Queue->BlockRequests("tutorial");
  const Hold hero = Queue->Request({"hero"});
  shop.Dispose();
  EXPECT_EQ(Shown(), "shop");
  tutorial.Dispose();
  EXPECT_EQ(Shown(), "hero");
}

// Runs all 36 pairs of orders, six for opening times six for closing. Both arrays start sorted, as
// next_permutation needs to reach every order. The map is sorted by page, so its last entry is the
// page expected on top.
TEST_F(RequestQueue, ThePageOnTopDecidesInWhateverOrderPagesOpenAndClose) {
  std::array orderOfOpening{1, 2, 3};
  do {
    std::array orderOfClosing{1, 2, 3};
    do {
      std::map<int, Hold> open;
      for (const int page : orderOfOpening) {
        open[page] = Queue->Request({std::to_string(page), PageHeight(page)});
        EXPECT_EQ(Shown(), std::to_string(open.rbegin()->first));
      }
      for (const int page : orderOfClosing) {
        open.erase(page);
        EXPECT_EQ(Shown(), open.empty() ? "nothing" : std::to_string(open.rbegin()->first));
      }
    } while (std::ranges::next_permutation(orderOfClosing).found);
  } while (std::ranges::next_permutation(orderOfOpening).found);
}

TEST_F(RequestQueue, ADelayedWithdrawalKeepsItsKeyTakenAndMayOutliveTheQueue) {
  Queue->Request({"shop"}, /*delayToRemove=*/0.5f).Dispose();
  platform::RunFrames(3);
  // The withdrawn "shop" still owns its key during the delay, so the second request gets an empty
  // hold and an error.
  EXPECT_FALSE(Queue->Request({"shop"}));
  EXPECT_THAT(Logged.Errors, ElementsAre("A duplicate request has found from an object shop"));
  EXPECT_EQ(Shown(), "shop");
  platform::RunFrames(1);
  EXPECT_EQ(Shown(), "nothing");

  const Hold late = Queue->Request({"picker"});
  Queue->Request({"shop"}, 0.5f).Dispose();
  // Both a live hold and a pending withdrawal are left behind. The frames that follow let the
  // delay run out without a queue, and "late" is released after that.
  Queue.reset();
  platform::RunFrames(4);
}

TEST(ResponseValidity, ReportsWhatTheCallerHasNotAllowedFor) {
  using enum engine::ResponseResultType;
  const platform::Application running;
  platform::RecordedLog logged;
  const engine::ResponseResultType allowed[] = {NotEnoughCurrency};

  EXPECT_TRUE(IsValidResponse(OkSameInputState));
  EXPECT_TRUE(IsValidResponse(NotEnoughCurrency, OnRefusal::ReportCrash, allowed));
  // Invalid all the same, but KeepQuiet leaves it out of the log, which is why a single error is
  // expected below.
  EXPECT_FALSE(IsValidResponse(TimeOut, OnRefusal::KeepQuiet));
  EXPECT_FALSE(IsValidResponse(Fail, OnRefusal::ReportCrash, allowed));
  EXPECT_THAT(logged.Errors, ElementsAre(HasSubstr("received Invalid Response Fail")));
}

}  // namespace
}  // namespace client
