/*
 * Switches the recording service on and off according to the holds on a shared access object.
 * Initialize waits for the content, and SetUp then starts the service and subscribes to changes of
 * the access. The two methods that select players merely acquire a hold; SyncRecording reacts to
 * it and calls the service. The holds and subscriptions lie in one list and end with Dispose.
 */
#include "client/reporting/recording/record_controller.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/sessions.h"
#include "client/contracts/service_settings.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/player_identity.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/services/session_recording.h"

namespace client {

using platform::Log;

SmartLookController::SmartLookController(const Needs& needs) : _needs(needs) {}

void SmartLookController::Initialize() {
  _disposable.Add(platform::WhenTrue(_needs.Resources.IsInitialized(), [this] { SetUp(); }));
}

void SmartLookController::Dispose() {
  _disposable.Dispose();
  // The subscription is gone by now, so a recording that is still running is stopped directly.
  if (_needs.Service.IsRecording()) _needs.Service.StopRecording();
}

void SmartLookController::SetUp() {
  const SmartLookClientConfig& config = _needs.Resources.ClientFeatureConfig().SmartLookClientConfig;
  if (!config.EnableSmartLook) return;
  try {
    Log::Info("Smartlook: Setup Recording");
    _needs.Service.SetUp(
        {_needs.Settings.RecordingApiKey, config.FpsRecording, config.StartNewSession, config.StartNewSessionAndUser});
    // Reached only if the service has accepted the settings. After an exception the flag stays
    // false and no subscription is made, so later holds have no effect on the service.
    _isInitialized.Set(true);
    Log::Info("Smartlook: Setup succeeded");
    // Skips the status that is delivered on subscribing, so that SyncRecording runs for changes
    // only.
    _disposable.Add(_recordAccess.OnSharedResourceAccessStatusChange().Skip(1).Subscribe(
        [this](bool isHeld) { SyncRecording(isHeld); }));
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException("Smartlook: Error " + platform::DescribeException(error));
  }
}

void SmartLookController::SyncRecording(bool record) {
  SafeSendAnalytics([&] {
    Log::Info(record ? "Smartlook: Recording" : "Smartlook: Stop Recording");
    record ? _needs.Service.StartRecording() : _needs.Service.StopRecording();
    _needs.Analytics.Send(SmartLookRecordAnalyticEvent{record});
  });
}

void SmartLookController::TryToStartRecordingFromStart() {
  const std::string& lastKnown = _needs.Identity.LastKnownPlayerId();
  // The last known id takes precedence; the real id is used only if that is empty.
  const std::size_t hash = std::hash<std::string>()(lastKnown.empty() ? _needs.Identity.RealPlayerId() : lastKnown);
  const int oneOutOf = _needs.Resources.ClientFeatureConfig().SmartLookClientConfig.OneOutOfAmountOfPeopleIsRecorded;
  // The check for at least 1 must come first, since a remainder by 0 is undefined. With 10, a hash
  // of 730 is selected and 731 is not; 1 selects everyone, and 0 or less no one.
  const bool isSelected = oneOutOf >= 1 && hash % oneOutOf == 0;
  Log::Info(fmt::format("Smartlook: is User selected to be recorded {0}", isSelected ? "True" : "False"));
  if (isSelected) _disposable.Add(_recordAccess.Acquire("SelectedToBeRecording"));
}

platform::Task<> SmartLookController::RecordIfUserFirstTimePlaying() {
  const bool isFirstTime = co_await _needs.PlayerData.IsFirstTimePlaying();
  Log::Info(fmt::format("Smartlook: Is User first time playing {0}", isFirstTime ? "True" : "False"));
  if (isFirstTime) _disposable.Add(_recordAccess.Acquire("RecordIfUserFirstTimePlaying"));
}

}  // namespace client
