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

SmartLookController::SmartLookController(platform::ISessionRecording& service, const ServiceSettings& settings,
                                         const VarnholdResourceProvider& resourceProvider,
                                         PlayerIdentity& playerIdentity, PlayerDataController& playerData,
                                         AnalyticsHandlers& analytics)
    : _service(service),
      _settings(settings),
      _resourceProvider(resourceProvider),
      _playerIdentity(playerIdentity),
      _playerData(playerData),
      _analytics(analytics) {}

void SmartLookController::Initialize() {
  _disposable.Add(platform::WhenTrue(_resourceProvider.IsInitialized(), [this] { SetUp(); }));
}

void SmartLookController::Dispose() {
  _disposable.Dispose();
  if (_service.IsRecording()) _service.StopRecording();
}

void SmartLookController::SetUp() {
  const SmartLookClientConfig& config = _resourceProvider.ClientFeatureConfig().SmartLookClientConfig;
  if (!config.EnableSmartLook) return;
  try {
    Log::Info("Smartlook: Setup Recording");
    _service.SetUp(
        {_settings.RecordingApiKey, config.FpsRecording, config.StartNewSession, config.StartNewSessionAndUser});
    _isInitialized.Set(true);
    Log::Info("Smartlook: Setup succeeded");
    _disposable.Add(_recordAccess.OnSharedResourceAccessStatusChange().Skip(1).Subscribe(
        [this](bool isHeld) { SyncRecording(isHeld); }));
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException("Smartlook: Error " + platform::DescribeException(error));
  }
}

void SmartLookController::SyncRecording(bool record) {
  SafeSendAnalytics([&] {
    Log::Info(record ? "Smartlook: Recording" : "Smartlook: Stop Recording");
    record ? _service.StartRecording() : _service.StopRecording();
    _analytics.Send(SmartLookRecordAnalyticEvent{record});
  });
}

void SmartLookController::TryToStartRecordingFromStart() {
  const std::string& lastKnown = _playerIdentity.LastKnownPlayerId();
  const std::size_t hash = std::hash<std::string>()(lastKnown.empty() ? _playerIdentity.RealPlayerId() : lastKnown);
  const int oneOutOf = _resourceProvider.ClientFeatureConfig().SmartLookClientConfig.OneOutOfAmountOfPeopleIsRecorded;
  const bool isSelected = oneOutOf >= 1 && hash % oneOutOf == 0;
  Log::Info(fmt::format("Smartlook: is User selected to be recorded {0}", isSelected ? "True" : "False"));
  if (isSelected) _disposable.Add(_recordAccess.Acquire("SelectedToBeRecording"));
}

platform::Task<> SmartLookController::RecordIfUserFirstTimePlaying() {
  const bool isFirstTime = co_await _playerData.IsFirstTimePlaying();
  Log::Info(fmt::format("Smartlook: Is User first time playing {0}", isFirstTime ? "True" : "False"));
  if (isFirstTime) _disposable.Add(_recordAccess.Acquire("RecordIfUserFirstTimePlaying"));
}

}  // namespace client
