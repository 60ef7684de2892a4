#include "engine/foundations/debug_sinks.h"

#include "tests/support/recorded_debug.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::StartsWith;

TEST(ConsoleDebug, BeginsEachLineWithItsLevel) {
  testing::internal::CaptureStdout();
  ConsoleDebug().Log("low on coins", DebugMessageType::Warning);
  ConsoleDebug().Log(platform::Exception("no coins"));
  EXPECT_THAT(testing::internal::GetCapturedStdout(),
              StartsWith("[WARNING] low on coins\n[EXCEPTION] Exception: no coins\n"));
}

TEST(TraceDebuggerDecorator, ShowsMessagesToObserversFirst) {
  RecordedDebug decorated;
  TraceDebuggerDecorator debug(decorated);
  std::vector<std::string> observed;
  auto observer = debug.ObserveMessageLogged([&](std::string_view message, DebugMessageType type) {
    EXPECT_EQ(decorated.Messages.size(), observed.size());
    observed.push_back(platform::ToString(type) + ": " + std::string(message));
  });
  debug.Log("low on coins", DebugMessageType::Warning);
  debug.Log(platform::Exception("no coins"));
  observer.reset();
  debug.Log("unheard", DebugMessageType::Log);

  const auto exception = StartsWith("Exception: Exception: no coins\n");
  EXPECT_THAT(observed, ElementsAre("Warning: low on coins", exception));
  EXPECT_THAT(decorated.Messages, ElementsAre("Warning: low on coins", exception, exception, "Log: unheard"));
}

}  // namespace

}  // namespace engine
