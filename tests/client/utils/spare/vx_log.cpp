#include "client/utils/spare/vx_log.h"

#include "platform/async/application.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

TEST(VxLog, StampsFiltersAndFillsIn) {
  const platform::RecordedLog logged;
  platform::Application application;
  platform::Application::Loop().SetUtcNow(platform::DateTime(2030, 1, 2, 13, 4, 5).ToUtc());
  ConsoleLogger logger("net");
  logger.MinLogLevel = LogLevelType::Warn;
  logger.Log("quiet", LogLevelType::Log);
  logger.Log("as {0} is", LogLevelType::Warn);
  LoggerUtils::SafeLog(nullptr, "nowhere", LogLevelType::Error);
  LoggerUtils::SafeLog(VxLog::InternalLogger(), "lost {0}", LogLevelType::Exception, {"7"});
  EXPECT_THAT(logged.Others, testing::ElementsAre("[net] [WARN (01:04:05) - 0] as {0} is"));
  EXPECT_THAT(logged.Errors, testing::ElementsAre("[EXCEPTION (01:04:05) - 0] lost 7"));
}

}  // namespace
}  // namespace client
