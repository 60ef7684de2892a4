/*
 * Decides when the save is uploaded, when the game restarts for a save from another device, and
 * when the player is asked to choose. The periodic saver uploads on a timer, on pause and on
 * quitting, and after an absence asks the engine whether the player has played elsewhere. While
 * that question is open, MayRestart holds back the polling, which otherwise passes the engine's
 * offers to LoadPlayerCloudSave and its popup. _lastSave serves both jobs of the saver: it limits
 * uploads and measures absences.
 */
#include "client/integration/account/cloud_save.h"

#include <cmath>

#include "client/analytics/events/sessions.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/online_popups.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/identity/player_identity.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/async/pause.h"
#include "engine/api/game_api.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/online/server_communication_config.h"
#include "engine/model/notifications/account.h"
#include "engine/model/player/player.h"
#include "platform/async/application.h"
#include "platform/async/time_limit.h"
#include "platform/core/log.h"
#include "platform/device/application_events.h"
#include "platform/reactive/await.h"
#include "platform/reactive/timing.h"

namespace client {

using engine::RemoteSaveSyncRequiredNotification;

namespace {

constexpr std::chrono::seconds PollingInterval{1};
// All in seconds.
constexpr double LeastTimeBetweenUploads = 5;
constexpr float LongestSearchForANetwork = 30;
// An advert or a payment takes less, and nobody plays much on another device in this time.
constexpr double LeastAbsence = 60;

}  // namespace

void LoadPlayerCloudSave::HandleCloudSaveData(platform::Ref<const RemoteSaveSyncRequiredNotification> notification) {
  SafeSendAnalytics([this] {
    SendAnalytics(_needs.Analytics,
                  CloudSaveLoadedAnalyticsEvent{_needs.Identity.LastKnownPlayerId(),
                                                _needs.PlayerData.PlayerId().Value().value_or(platform::Guid())});
  });
  if (_needs.Interstitials) _needs.Interstitials->ResetAndStartNewTimer();
  _needs.Popup.ShowCloudSavePopup(std::move(notification));
}

platform::Task<> LoadPlayerCloudSave::HandleFakeCloudSaveData(platform::Ref<engine::Player> player) {
  co_await platform::AwaitFirstNonNullValue(GameDataController::Instance());
  HandleCloudSaveData(platform::Make<RemoteSaveSyncRequiredNotification>(player, player->SaveNumber()));
}

void CloudSaveEngineNotificationPolling::Initialize() {
  _polling = platform::Interval(PollingInterval).Subscribe([this](platform::Unit) {
    // Messages stay queued in the engine meanwhile, and a later tick takes them if no restart
    // follows.
    if (_needs.Saver.MayRestart()) return;
    // One tick empties the queue, so several offers are handled in the same second.
    while (const auto notification = _needs.Engine.PopEngineNextMessage<RemoteSaveSyncRequiredNotification>())
      _needs.CloudSave.HandleCloudSaveData(notification);
  });
}

void VxCloudSavePeriodicSaver::Initialize() {
  if (!_needs.PlayerData.IsPlayerAuthenticated().Value()) BeginToCompare();
  platform::TheApplicationEvents()
      .PauseChanged.Add([this](bool isPaused) { OnPauseChanged(isPaused); })
      .AddTo(_disposables);
  platform::WhenTrue(_needs.PlayerData.IsPlayerAuthenticated(), [this] { StartSaving(); }).AddTo(_disposables);
}

void VxCloudSavePeriodicSaver::StartSaving() {
  const auto& content = _needs.Engine.Container().GetInstance<engine::GameMetadataController>();
  // The first tick is dropped, so saving begins with the second.
  platform::Interval(platform::ToDuration(content.ServerCommunicationConfig().SaveInterval))
      .Skip(1)
      .Subscribe([this](platform::Unit) { Save(); })
      .AddTo(_disposables);
  platform::TheApplicationEvents().Quitting.Add([this] { Save(); }).AddTo(_disposables);
}

void VxCloudSavePeriodicSaver::OnPauseChanged(bool isPaused) {
  if (isPaused) {
    // Also sets the start of the absence. If a save came 3 seconds before the pause, this one is
    // skipped and the absence counts from the earlier one: a return after 58 seconds gives 61 and
    // starts a comparison.
    Save();
  } else if (SecondsSinceSave() > LeastAbsence) {
    BeginToCompare();
  }
}

void VxCloudSavePeriodicSaver::BeginToCompare() {
  // MayRestart reads this task, so it has to be kept although nobody awaits it.
  _comparison = RestartIfPlayedElsewhere();
  _comparison.Forget();
}

// A restart keeps the open run, which the window that offers a save would end.
platform::Task<> VxCloudSavePeriodicSaver::RestartIfPlayedElsewhere() {
  // Many phones find their network only some seconds after they wake up.
  co_await UnlessClosed(_needs.Internet.CheckInternetConnectionNoCache());
  const platform::Task<> network = platform::WhenTrue(_needs.Internet.HasInternetConnection());
  // Without a limit, a device that stays offline would keep MayRestart true and the polling idle.
  co_await UnlessClosed(AwaitWithTimeLimit(network, LongestSearchForANetwork, /*logIfTimeout=*/false));
  const bool wasPlayedElsewhere = co_await UnlessClosed(_needs.Engine.GameApi().WasPlayedElsewhere());
  if (wasPlayedElsewhere) platform::TheApplicationEvents().WantsToRestart = true;
}

double VxCloudSavePeriodicSaver::SecondsSinceSave() const {
  // The absolute value matters when the clock is set back: an hour would give -3600, and Save
  // would refuse uploads until the clock had caught up.
  return std::abs((platform::Application::Loop().UtcNow() - _lastSave).TotalSeconds());
}

void VxCloudSavePeriodicSaver::Save() {
  if (SecondsSinceSave() < LeastTimeBetweenUploads) return;
  // Also noted without an upload, because a return counts the time since then.
  _lastSave = platform::Application::Loop().UtcNow();
  if (!_needs.PlayerData.IsPlayerAuthenticated().Value()) return;
  platform::Log::Info("VxCloudSavePeriodicSaver:Save");
  _needs.MetaBridge.UploadPlayerSave().Forget();
}

}  // namespace client
