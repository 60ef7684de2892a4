/*
 * Starts the game: types first, then the global scope, then the services that need that scope, and
 * at last the preloader's scene. Quillmere wraps this in a Game, Start keeps the order, and
 * Compose fills the scope with settings, launch data and all modules.
 */
#include "client/startup/game.h"

#include "client/contracts/service_settings.h"
#include "client/startup/composition.h"
#include "client/startup/keys_of_device.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/debug_log_history.h"
#include "client/utils/logs/execution_time_logger.h"
#include "client/utils/scene/is_quitting_manager.h"
#include "client/utils/time/remote_time.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/scenes.h"
#include "platform/services/crash_reporting.h"
#include "platform/services/general_analytics.h"
#include "platform/web/web_client.h"

namespace client {

using namespace platform;

namespace {

void Compose(Scope& global, const Outside& outside, const Launch& launch) {
  const Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingPreloaderInstallerInstallBindings);
  // A copy of the asset, so outside can change the settings without touching the loaded original.
  // They are registered after that call, so that everyone gets the changed values.
  ServiceSettings settings = *LoadAsset<ServiceSettings>("settings");
  outside(global, settings, launch);
  global.RegisterValue(std::move(settings));
  global.RegisterValue(launch);
  // Comes last, so that modules find the outside services, the settings and the launch in the
  // scope.
  InstallGlobal(global);
}

void Start(const Outside& outside, const Launch& launch) {
  PerApplication<Preferences>().SettleOwners(KeysOfDevice);
  const Hold whole = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingAddressableLoadPreloaderEnd);
  // Has to precede StartGlobal, because Compose loads ServiceSettings as an asset.
  RegisterGameComponents();
  IsQuittingManager::Initialize();
  DebugLogHistory::Register();
  TheScenes().StartGlobal([&](Scope& global) { Compose(global, outside, launch); }, "Global");

  Scope& global = TheScenes().Global();
  CrashlyticsBridge::Init(global.Get<ICrashReporting>(), global.Get<IGeneralAnalytics>()).Forget();
  // The flag is captured by value, so the function doesn't depend on the launch after Start has
  // returned.
  RemoteTime::Init(global.Get<IWebClient>(), global.Get<ServiceSettings>().RemoteTimeServer,
                   [isOffline = launch.IsOffline] { return !isOffline; });

  const Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingAddressablesLoadSceneAsyncAssetRef);
  TheScenes().LoadNow("Preloader");
}

}  // namespace

Game Quillmere(Outside outside) {
  return {"Quillmere", [outside = std::move(outside)](const Launch& launch) { Start(outside, launch); }};
}

}  // namespace client
