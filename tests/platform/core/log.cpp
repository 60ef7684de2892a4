/*
 * Checks that a listener which itself logs and throws neither stops the other listeners nor hears
 * its own messages, and that a logged exception carries its place of origin.
 */
#include "platform/core/log.h"

#include "platform/core/exception.h"
#include "tests/support/recorded_log.h"

namespace platform {
namespace {

TEST(Log, AListenerThatLogsAndThrowsDisturbsNobody) {
  // Created before the recorder, so it hears each entry first. That is why "heard a doubt" is
  // recorded ahead of "a doubt".
  const LogListener chatty([](const LogEntry& entry) {
    Log::Info("heard " + entry.Text);
    throw Exception("and failed");
  });
  RecordedLog log;
  Log::Error("a fault");
  Log::Warning("a doubt");
  EXPECT_THAT(log.Errors, testing::ElementsAre("a fault"));
  EXPECT_THAT(log.Others, testing::ElementsAre("heard a fault", "heard a doubt", "a doubt"));
}

TEST(Log, AnExceptionNamesWhereItWasThrown) {
  LogEntry heard;
  const LogListener listener([&](const LogEntry& entry) { heard = entry; });
  // The error isn't thrown here at all, so its place must be known from construction and survive
  // the copy into the pointer.
  const Exception error("lost");
  Log::Exception(std::make_exception_ptr(error));
  EXPECT_EQ(heard.Type, LogType::Exception);
  EXPECT_EQ(heard.Text, "Exception: lost");
  EXPECT_EQ(heard.StackTrace, error.Where());
}

}  // namespace
}  // namespace platform
