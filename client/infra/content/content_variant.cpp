/*
 * Chooses the folder from which content is read: the usual one or a sister of it. Online,
 * ChooseContentFolder first gives the A/B service time to get ready; then GetUrlPathOverride
 * supplies a name, which is accepted only if it belongs to a folder that has a symbols folder in
 * it. Otherwise the usual folder is the result.
 */
#include "client/infra/content/content_variant.h"

#include <filesystem>

#include "client/analytics/ab_testing.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "platform/core/log.h"

namespace client {
namespace {

constexpr float AbTestingPatience = 10;  // seconds

platform::Task<> HandleAbTesting() {
  const platform::Hold timing =
      ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingAbTestingControllerWaitForInstance);
  const platform::Task<> ready = AbTestingController::instance()->AwaitReady();
  // AwaitWithTimeLimit gives true if the time runs out. That is only logged, and the choice goes
  // on with the value that the service has by then.
  if (!ready.IsCompleted() && co_await AwaitWithTimeLimit(ready, AbTestingPatience, /*logIfTimeout=*/false))
    CrashlyticsBridge::LogException("Unable to wait for AbTestingController.instance");
}

std::string GetUrlPathOverride() {
  DebugConfigController& debug = *DebugConfigController::instance();
  if (!debug.IsDebugMode().Value() || debug.AbTestOverride().empty())
    return AbTestingController::instance()->GetValueString(AbTestType::DataHolderUrlOverride);
  platform::Log::Warning("URL Override for ABTest: " + debug.AbTestOverride());
  return debug.AbTestOverride();
}

}  // namespace

platform::Task<std::string> ChooseContentFolder(std::string usualFolder, bool hasInternet) {
  if (hasInternet) co_await HandleAbTesting();
  const platform::Hold timing =
      ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingAbTestingControllerOverrideLoadingPath);
  const std::string name = GetUrlPathOverride();
  if (name.empty() || name == "/") co_return usualFolder;

  // The name comes from outside, and must not lead anywhere else.
  const bool isPlainName = name.find('/') == name.npos && !name.starts_with('.');
  // For the usual folder data/content and the name variant_b, this is data/variant_b. A slash or a
  // leading dot rules a name out, and with it the parent folder.
  const std::filesystem::path sister = (std::filesystem::path(usualFolder) / ".." / name).lexically_normal();
  std::error_code ignored;
  if (!isPlainName || !std::filesystem::is_directory(sister / "symbols", ignored)) {
    CrashlyticsBridge::LogException("There is no content called " + name);
    co_return usualFolder;
  }
  EditorDebug::LogInfo(DebugFeature::AbTesting, "Path Override: " + sister.string());
  co_return sister.string();
}

}  // namespace client
