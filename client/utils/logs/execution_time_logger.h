// Times the phases of start-up for the loading-time event: a logger runs from Create until it is disposed or dropped.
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
  // Seconds that each phase took last; 0 while it runs.
  static const platform::OrderedMap<ExecutionTimeLogType, double>& ExecutionTimeLogs();
};

class Profile {
 public:
  static void MeasureExecutionTime(platform::FunctionRef<void()> toMeasure);
};

}  // namespace client
