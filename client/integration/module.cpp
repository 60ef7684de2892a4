#include "client/utils/module.h"

#include "client/analytics/session.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/notices.h"
#include "client/contracts/notification_handler.h"
#include "client/contracts/online_popups.h"
#include "client/contracts/service_settings.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/content/server_config.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/clock_watch.h"
#include "client/integration/account/cloud_save.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/account/profile_pictures.h"
#include "client/integration/account/time_travel.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/bridge/meta_engine_bridge.h"
#include "client/integration/bridge/request_pipelines.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/engine_host/engine_logger_mediator.h"
#include "client/integration/mirrors/data_movement.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/foundations/analytics.h"
#include "engine/model/context/context_providers.h"
#include "engine/module.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"
#include "platform/core/per_application.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/reactive/timing.h"
#include "platform/text/localization.h"
#include "platform/web/web_client.h"

namespace client {

namespace {

struct ChosenBackEnd final : engine::ApiClientSettings {
  ChosenBackEnd(const ServiceSettings& settings, ServerConfig& serverConfig) {
    const engine::BackEndBaseUrlProvider addresses{settings.PrdUrl, settings.DevUrl, settings.LocalUrl};
    BaseUrl = addresses.GetBackEndBaseUrl(serverConfig.UrlType());
  }
};

struct ChosenProbes final : engine::ConnectivitySettings {
  explicit ChosenProbes(const ServiceSettings& settings)
      : ConnectivitySettings{settings.PingIpAddress, settings.HttpGetAddress, settings.HttpsGetAddress} {}
};

// For screens that compute values of the content for the open run.
struct HostedContextProvider final : engine::GameContextProvider {
  explicit HostedContextProvider(EngineHost& host)
      : GameContextProvider(host.Container().GetInstance<engine::GameContextProvider>()) {}
};

// Gives the player's id to PlayerIdentity, which can't read the mirror itself because it is in a lower layer.
class PlayerIdFollower final : public platform::IInitializable, public platform::IDisposable {
 public:
  PlayerIdFollower(PlayerDataController& playerData, PlayerIdentity& identity)
      : _playerData(playerData), _identity(identity) {}

  void Initialize() override {
    _following = _playerData.PlayerId().Subscribe([this](const std::optional<platform::Guid>& id) {
      if (id) _identity.OnServerPlayerIdChange(*id);
    });
  }
  void Dispose() override { _following.Dispose(); }

 private:
  PlayerDataController& _playerData;
  PlayerIdentity& _identity;
  platform::Subscription _following;
};

// While nothing can be saved, for example because the device is full, this tries again every few seconds, and as soon
// as the player comes back from making room. It tells the player at once and after each stage, because a restart would
// lose all progress since then.
class FullDeviceNotice final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IToastProvider& Toasts;
    GameDataController& GameData;
  };
  explicit FullDeviceNotice(const Needs& needs) : _needs(needs) {}

  void Initialize() override {
    const auto tell = [this](const auto&) {
      platform::Localization& texts = platform::TheLocalization();
      if (!_preferences.CanSave().Value())
        _needs.Toasts.RequestToShowGeneralError(texts.Translate("Code/Progress Not Kept"),
                                                texts.Translate("Code/Make Room"));
    };
    const auto tryAgain = [this](const auto&) {
      if (!_preferences.CanSave().Value()) _preferences.Save();
    };
    _preferences.CanSave().Subscribe(tell).AddTo(_watching);
    _needs.GameData.StageCompletedIndex().Visual().Skip(1).Subscribe(tell).AddTo(_watching);
    platform::Interval(std::chrono::seconds(5)).Subscribe(tryAgain).AddTo(_watching);
    platform::TheApplicationEvents().PauseChanged.Add(tryAgain).AddTo(_watching);
  }
  void Dispose() override { _watching.Dispose(); }

 private:
  const Needs _needs;
  platform::Preferences& _preferences = platform::PerApplication<platform::Preferences>();
  platform::DisposalList _watching;
};

}  // namespace

extern const Module IntegrationModule = {
    .RegisterTypes{[] {
      engine::RegisterTypes();
      platform::RegisterTypes<ProfilePicturesAsset>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      // Services for the engine
      global.Register<engine::IDebug, EngineLoggerMediator>();
      global.RegisterAs<ClientTimeProvider, engine::ITimeUtils>();
      global.Register<engine::ApiClientSettings, ChosenBackEnd>();
      global.Register<engine::ConnectivitySettings, ChosenProbes>();
      global.RegisterAs<ProfilePictures, engine::IPlayerProfilePictureProvider>();
      global.Register<HasInternetCached>();

      global.Register<EngineHost>();
      global.Register<engine::GameContextProvider, HostedContextProvider>();
      global.Register<RequestPipelines>();
      InstallMetaEngineBridge(global);

      // account/
      global.Register<PlayerIdFollower>();
      global.Register<PlayerProfileContext>();
      global.Register<LoadPlayerCloudSave>();
      global.Register<TimeTravel>();
      global.Register<ClockWatch>();
    }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<GameEngineBridge>();
      run.Register<CloudSaveEngineNotificationPolling>();
      run.Register<VxCloudSavePeriodicSaver>();
      run.Register<FullDeviceNotice>();
    }},
};

}  // namespace client
