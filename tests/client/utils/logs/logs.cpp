/*
 * Covers the warning history, the report mailed from it and the timing of named phases. The
 * fixture supplies a recorded log and a running application. Log calls feed the history once it is
 * registered, while a timing lasts as long as the object returned for it.
 */
#include "client/utils/logs/debug_log_history.h"
#include "client/utils/logs/execution_time_logger.h"
#include "platform/async/application.h"
#include "platform/services/link_opener.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Log;

struct Logs : testing::Test {
  platform::RecordedLog Logged;
  platform::Application Running;
};

TEST_F(Logs, TheHistoryKeepsTheLastDistinctWarnings) {
  const auto warn = [](int number) { Log::Warning(std::to_string(number)); };
  DebugLogHistory::Register();
  // A second registration must not make one warning count twice.
  DebugLogHistory::Register();
  for (int i = 0; i <= 50; ++i) warn(i);
  Log::Info("chatter");
  EXPECT_EQ(DebugLogHistory::LogHistory().size(), 50);
  // The history holds 1 to 50. A full history first drops its oldest entry, 1, and then leaves out
  // the repeated 50, so 49 remain and 2 comes first.
  warn(50);
  EXPECT_EQ(DebugLogHistory::LogHistory().size(), 49);
  EXPECT_THAT(DebugLogHistory::LogHistory().front(), testing::StartsWith("[Warning]: 2\n\r"));
  DebugLogHistory::Clear();
  // Clear also ends the recording, so this warning leaves no trace.
  warn(1);
  EXPECT_EQ(DebugLogHistory::GetLogHistory(), "");
}

TEST_F(Logs, AReportsDataCannotBreakOutOfItsLink) {
  struct : platform::ILinkOpener {
    std::string Opened;
    void Open(std::string_view link) override { Opened = link; }
  } phone;
  // Put in raw, the ampersand would begin another field of the mail link; the expected link
  // carries the data in encoded form.
  DebugLogHistory::SendReport(phone, "1.4.7", "help@example.org", "&cc=x");
  EXPECT_THAT(phone.Opened, testing::ContainsRegex("mailto:help@example.org.*%0AJmNjPXgK%0D.*Version:%201.4.7"));
}

TEST_F(Logs, APhaseThatIsTimedAgainReplacesItsLastTime) {
  for (int i = 0; i < 2; ++i) {
    const platform::Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::LoadGameScene);
    // While a phase runs its time stands at 0. In the second round there is still one entry, back
    // at 0, and the finished time is logged when the object goes out of scope.
    EXPECT_THAT(ExecutionTimeLogger::ExecutionTimeLogs(), testing::ElementsAre(testing::Pair(testing::_, 0)));
  }
  EXPECT_THAT(Logged.Others, testing::ElementsAre(testing::StartsWith("LoadGameScene "), testing::_));
}

}  // namespace
}  // namespace client
