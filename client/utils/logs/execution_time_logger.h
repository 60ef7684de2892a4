// Measures the phases of start-up for the analytics event about loading times. A measurement begins with Create and
// ends when the logger is disposed or destroyed.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"
#include "platform/core/function_ref.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/subscription.h"

namespace client {

enum class ExecutionTimeLogType : std::int32_t {
  TimingLoadDataHolder,
  TimingAbTestingControllerWaitForInstance,
  TimingAbTestingControllerOverrideLoadingPath,
  TimingAddressableLoadPreloaderEnd,
  TimingAddressablesInitializeAsync,
  TimingAddressablesLoadSceneAsyncAssetRef,
  TimingPreloaderInstallerInstallBindings,
  ClassPlayerPrefFieldForPlayerSetPlayerPrefData,
  TimingSetupEngine,
  TimingSetupEngineLoadData,
  TimingSetupEngineLogin,
  PreloaderSceneControllerInternalInit,
  LoadCommonScene,
  LoadGameScene,
  FirstInternetCheck,
};
constexpr auto ValuesOf(ExecutionTimeLogType) {
  using enum ExecutionTimeLogType;
  return platform::Enumeration<
      TimingLoadDataHolder, TimingAbTestingControllerWaitForInstance, TimingAbTestingControllerOverrideLoadingPath,
      TimingAddressableLoadPreloaderEnd, TimingAddressablesInitializeAsync, TimingAddressablesLoadSceneAsyncAssetRef,
      TimingPreloaderInstallerInstallBindings, ClassPlayerPrefFieldForPlayerSetPlayerPrefData, TimingSetupEngine,
      TimingSetupEngineLoadData, TimingSetupEngineLogin, PreloaderSceneControllerInternalInit, LoadCommonScene,
      LoadGameScene, FirstInternetCheck>;
}

class ExecutionTimeLogger {
 public:
  static platform::Hold Create(ExecutionTimeLogType type);
  // The last duration of each phase, in seconds. 0 while the phase is running.
  static const platform::OrderedMap<ExecutionTimeLogType, double>& ExecutionTimeLogs();
};

class Profile {
 public:
  static void MeasureExecutionTime(platform::FunctionRef<void()> toMeasure);
};

}  // namespace client
