/*
 * Builds the engine's container from services of the application's scope, and starts the engine's
 * API on it once the content is loaded. The constructor registers the engine's own services, then
 * the client's, and verifies the whole. LoadData has to succeed before GameApi() can be used.
 * After Dispose the accessors throw, because both pointers are empty.
 */
#include "client/integration/engine_host/engine_host.h"

#include "client/analytics/event_provider.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "engine/api/game_api.h"
#include "engine/config/loading/content_folder.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/module.h"
#include "engine/foundations/monotonic_clock.h"
#include "engine/meta/online/player_profile.h"
#include "engine/meta/online/settings.h"
#include "engine/module.h"
#include "platform/async/application.h"
#include "platform/container/scope.h"
#include "platform/scene/problems.h"
#include "platform/web/web_client.h"

namespace client {

namespace {

// Measures the time played by the game's own clock, which also works while the robot changes the time.
class LoopClock final : public engine::IMonotonicClock {
 public:
  struct Needs {
    const platform::MainLoop& Loop;
  };
  explicit LoopClock(const Needs& needs) : _needs(needs) {}

  // Goes through fractional seconds, so that parts of a second aren't lost in the conversion.
  platform::TimeSpan Elapsed() const override {
    return platform::TimeSpan::FromSeconds(
        std::chrono::duration<double>(_needs.Loop.Time(platform::Clock::Real)).count());
  }

 private:
  const Needs _needs;
};

}  // namespace

EngineHost::EngineHost(platform::Scope& global) : _gameContainer(std::make_unique<engine::DefaultGameContainer>()) {
  engine::RegisterEngine(*_gameContainer, platform::Application::Loop());
  platform::Container& services = _gameContainer->Container();
  services.RegisterInstance(global.Get<engine::IDebug>());
  // The container creates the store and the clock itself, while the other services are instances
  // that already live in the scope. Store() asks for this one by its concrete class.
  services.RegisterAs<PlayerPrefsGameAccess, engine::IGameDataAccess>();
  services.RegisterInstance(global.Get<engine::IPlayerProfilePictureProvider>());
  services.RegisterInstance<engine::ITimeUtils>(global.Get<ClientTimeProvider>());
  services.Register<engine::IMonotonicClock, LoopClock>();
  services.RegisterInstance<engine::IIdentifiersCollectionProvider>(global.Get<LoginContext>());
  engine::RegisterAnalyticsEventProvider(services, global.Get<EngineAnalyticsProvider>());
  services.RegisterInstance(global.Get<platform::IWebClient>());
  services.RegisterInstance(global.Get<engine::ApiClientSettings>());
  services.RegisterInstance(global.Get<engine::ConnectivitySettings>());
  // Has to stay last, so that the check covers the registrations above.
  services.Verify();
}

// Defined here because the header only declares GameApi, and the unique_ptr needs the complete
// type to delete it.
EngineHost::~EngineHost() = default;

void EngineHost::Dispose() {
  // The API was built on the container, so it has to go first. A second call finds both pointers
  // empty and has no effect.
  _gameApi.reset();
  _gameContainer.reset();
}

void EngineHost::LoadData(engine::ContentFolder& content) {
  content.LoadInto(Container());
  std::string faults;
  // Collects the reports of all files before throwing, so that one attempt shows every fault. The
  // API is created only after this check, so if the first load fails, GameApi() keeps throwing.
  for (const engine::ContentFileReport& report : content.Reports) faults += "\n" + report.ToString();
  if (!faults.empty()) throw platform::AssetError("The game's content is faulty:" + faults);
  _gameApi = std::make_unique<engine::GameApi>(Container());
}

engine::IGameContainer& EngineHost::Container() {
  if (!_gameContainer) throw platform::ScopeClosed();
  return *_gameContainer;
}

engine::GameApi& EngineHost::GameApi() {
  // Checked before the API, because after Dispose both are empty and the caller should hear that
  // the scope is closed, not that the setup is still to come.
  if (!_gameContainer) throw platform::ScopeClosed();
  if (!_gameApi) throw platform::Exception("The engine has not been set up yet");
  return *_gameApi;
}

PlayerPrefsGameAccess& EngineHost::Store() { return Container().GetInstance<PlayerPrefsGameAccess>(); }

}  // namespace client
