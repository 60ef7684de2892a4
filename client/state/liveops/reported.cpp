#include "client/state/liveops/reported.h"

#include "client/utils/logs/crashlytics_bridge.h"

namespace client {

platform::Task<> ReportingFailure(platform::Task<> work) {
  try {
    co_await work;
  } catch (const platform::CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

}  // namespace client
