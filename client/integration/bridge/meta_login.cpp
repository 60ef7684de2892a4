/*
 * Starts the engine and gets the player logged in. SetupEngine seeds the random numbers, loads the
 * content, logs in with one retry and then marks the bridge as ready. The first login also
 * subscribes to changes of the Facebook id, and each change starts TryLoginWithFacebook in the
 * background. Inject has to run before all of this, because the steps work through the members it
 * sets.
 */
#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/notices.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/account/player_profile_context.h"
#include "client/integration/bridge/meta_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "engine/api/game_api.h"
#include "engine/foundations/random_provider.h"
#include "platform/core/log.h"
#include "platform/core/random.h"
#include "platform/reactive/await.h"

namespace client {

using namespace engine;
using Source = AnalyticPlayerDataMovementSourceType;

namespace {

// Records the seed in the crash reports and the log, so that a report can be matched with the
// random sequence of its session.
std::int32_t GetSeed() {
  const std::int32_t seed = platform::Random::Range(1, 100'000);
  CrashlyticsBridge::SetCustomKey("Seed", std::to_string(seed));
  platform::Log::Info(fmt::format("Using Seed: <color=yellow>{}</color>", seed));
  return seed;
}

// Keeps ids out of the log, because each is enough to download the player's save.
const char* Masked(const std::optional<std::string>& id) { return id && !id->empty() ? "present" : "none"; }

}  // namespace

void MetaEngineBridge::Inject(EngineHost& engine, RequestPipelines& pipelines,
                              VarnholdResourceProvider& resourceProvider, LoginContext& loginContext,
                              PlayerProfileContext& playerProfile, PlayerDataController& playerData,
                              ILoadingScreen& loadingScreen, IToastProvider& toastProvider) {
  _engine = engine;
  _pipelines = pipelines;
  _resourceProvider = resourceProvider;
  _loginContext = loginContext;
  _playerProfile = playerProfile;
  _playerData = playerData;
  _loadingScreen = loadingScreen;
  _toastProvider = toastProvider;
}

Reply<LoginResponse> MetaEngineBridge::SetupEngine() {
  // Set before the data is loaded and the login runs, so that whatever they draw from this
  // provider already follows the logged seed.
  Engine().GetInstance<IRandomProvider>().SetSeed(GetSeed());
  {
    // The inner block ends this timing before the login starts, which has a timer of its own.
    const platform::Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingSetupEngineLoadData);
    _engine->LoadData(_resourceProvider->Content());
  }
  // If the second attempt throws too, the method ends here, and the bridge doesn't become ready.
  const platform::Ref<LoginResponse> response = co_await LoginWithRetry();
  // Not awaited, so a slow profile request doesn't delay readiness.
  _playerProfile->TryGetProfileFromServer().Forget();
  _isReady.Set(true);
  co_return response;
}

// If the login fails, ends the open run and tries again, because the most common reason is a stored run that this
// version can't continue.
Reply<LoginResponse> MetaEngineBridge::LoginWithRetry() {
  // Covers both attempts and the end of the run between them.
  const platform::Hold timing = ExecutionTimeLogger::Create(ExecutionTimeLogType::TimingSetupEngineLogin);
  try {
    // Only an exception leads to the retry. An answer with a refusing Result is returned as it is.
    co_return co_await Login();
  } catch (const platform::CancelledException&) {
    // A cancelled login isn't a failed one, so the open run is kept.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, "Unable to Login");
  }
  // Stands after the handler because C++ doesn't allow co_await inside a catch block. The call
  // goes straight to the engine, without the steps of APIRequest.
  co_await _engine->GameApi().EndGame({});
  co_return co_await Login();
}

Reply<LoginResponse> MetaEngineBridge::Login() {
  co_await _loginContext->WaitForExternalLoginsWithTimeout();
  const IdentifiersCollection ids = co_await _loginContext->GetIdentifiersCollection();
  platform::Log::Warning(fmt::format("Logging in with PlatformId: {}, DeviceID: {} FB: {}", Masked(ids.PlatformId),
                                     Masked(ids.DeviceId), Masked(ids.FacebookId)));
  const auto response = co_await Login({ids.DeviceId, ids.PlatformId, ids.FacebookId});
  // Reached only when the login has returned an answer, so a first attempt that throws leaves no
  // subscription behind.
  _facebookSignIns =
      _loginContext->FacebookChangeId().Subscribe([this](platform::Unit) { TryLoginWithFacebook().Forget(); });
  co_return response;
}

Reply<LoginResponse> MetaEngineBridge::Login(LoginRequest request) {
  return APIRequest({__func__, {Source::DontSend}}, [=](GameApi& api) { return api.Login(request); });
}

// Example: the game started offline, and the engine refuses this login. IsPlayerAuthenticated is
// false, so the method waits until it turns true and starts over. If that attempt is refused too,
// the player is now authenticated and sees the toast.
platform::Task<> MetaEngineBridge::TryLoginWithFacebook() {
  const IdentifiersCollection ids = co_await _loginContext->GetIdentifiersCollection();
  if (!ids.FacebookId) co_return;

  const FacebookLoginRequest request{{ids.DeviceId, ids.PlatformId, ids.FacebookId}, {}};
  const auto reply = APIRequest({"TryLoginWithFacebook", {Source::DontSend}},
                                [=](GameApi& api) { return api.LoginWithFacebook(request); });
  const auto response = co_await WithLoadingScreen(reply, "MetaEngineBridge", *_loadingScreen);
  // Kept quiet because the lines below decide how a refusal is handled.
  if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return;
  if (_playerData->IsPlayerAuthenticated().Value()) co_return _toastProvider->RequestToShowConnectionError();
  // If the game was started without the server, the engine has to log in there first.
  co_await platform::WhenTrue(_playerData->IsPlayerAuthenticated());
  // Starts from the top, so that the ids are read again after the wait.
  co_await TryLoginWithFacebook();
}

}  // namespace client
