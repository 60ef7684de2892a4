/*
 * Runs start-up as one chain of coroutines. Boot sends the first analytics and awaits LoadGame,
 * which goes from the content over the login to an ActiveGameStatus, starts adverts and the store
 * on the way, and hands that status to ScenesController::ShowGame. A refusal by the engine is
 * turned into an exception, so each step can count on the one before; Boot catches what is thrown
 * and shows it. A second, independent controller switches the secondary splash screen by watching
 * the current run.
 */
#include "client/startup/preloader.h"

#include "client/analytics/analytics_data.h"
#include "client/analytics/debug/console_log.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/events/milestones.h"
#include "client/analytics/events/sessions.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/service_settings.h"
#include "client/events/signals.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/data_loader.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/requests/response_validity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/reporting/crashes/user_report_controller.h"
#include "client/reporting/recording/record_controller.h"
#include "client/screens/account/sign_in.h"
#include "client/startup/composition.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/heroes/home_hero.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/windows/common_windows.h"
#include "client/utils/extensions/entity_extensions.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/logs/execution_time_logger.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/meta/online/settings.h"
#include "platform/async/application.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using Phase = ExecutionTimeLogType;

namespace {

// Lets the callers go on as if the answer were good. The text reaches the player, because Boot
// puts it in _reason, so `what` must fit into the sentence, as in "The engine has answered the
// login with" and the result.
void ThrowIfRefused(const engine::IResponse& response, const std::string& what) {
  if (IsValidResponse(response.Result, OnRefusal::KeepQuiet)) return;
  throw Exception("The engine has answered " + what + " with " + ToString(response.Result));
}

}  // namespace

void PreloaderSceneController::Describe(Description<PreloaderSceneController>& type) {
  using Self = PreloaderSceneController;
  type.Base<SingletonBase>().Members<&Self::_loading, &Self::_failure, &Self::_reason, &Self::_isDevIndicator>().Tagged(
      Operation::Of<&Self::Quit>());
}

// The definition can stand in this source file because the method is private and its callers are
// all here.
template <class Service>
Service& PreloaderSceneController::Get() const {
  return GetScope().Get<Service>();
}

// InternalInit forgets the task, so nobody would see an exception that left this method. The catch
// blocks are the last place where a failure can be reported. A cancellation isn't a failure and
// shows no message.
Task<> PreloaderSceneController::Boot() {
  try {
    // Analytics starts first, because its first events are sent with the first frame and contain the number of this
    // start.
    InitAnalytics();
    // Lets the splash screen appear before the work begins.
    co_await Application::Loop().DelayFrames(2);
    co_await LoadGame();
    // Reached only when LoadGame has returned normally, so a start that fails or is cancelled
    // sends no loading time.
    LoadingTimeLogAnalyticEvent::SendAnalytics(Get<engine::IAnalyticsEventProvider>());
  } catch (const CancelledException&) {
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    // A cast of a pointer gives null for exceptions of other types, such as those of the standard
    // library, instead of throwing. For these, what() is shown.
    const Exception* const ours = dynamic_cast<const Exception*>(&error);
    _reason->SetText(ours ? ours->Message() : error.what());
    _failure->SetActive(true);
    // Done after a failure at any step, even one before the engine was set up, such as a failed
    // load of the content.
    Get<EngineHost>().Store().KeepSaveAsFound();
  }
  // Success, failure and cancellation all come through here, so the loading node doesn't stay on
  // top of the failure view.
  _loading->SetActive(false);
}

Task<> PreloaderSceneController::LoadGame() {
  // Held until the coroutine ends, so the phase covers everything that is awaited below, and also
  // ends if an exception leaves the method.
  const Hold whole = ExecutionTimeLogger::Create(Phase::PreloaderSceneControllerInternalInit);
  _isDevIndicator->SetActive(Get<engine::ApiClientSettings>().BaseUrl != Get<ServiceSettings>().PrdUrl);
  InitDebugMode();
  // Must be finished before a run is started, because StartRun asks the resource provider for the
  // hero and the world.
  co_await Get<DataLoader>().Load();

  ActiveGameStatus run = co_await ResumeOrStartRun(co_await LogIn());
  // Asked after the login, by which time the engine has been set up. Either kind of damage leads
  // to the same message, so a player with both sees it once.
  if (PerApplication<Preferences>().WasFileDamaged() || Get<EngineHost>().Store().WasSaveDamaged())
    co_await TellOfDamagedSave();
  co_await Get<ExternalIdLoginManager>().ShowLoginInPreloaderIfNeeded();
  Get<SmartLookController>().TryToStartRecordingFromStart();
  Get<AdsManager>().Start();
  // Not awaited, so that a slow store doesn't hold up the loading of the scenes.
  Get<IAPManager>().Start().Forget();
  SendPreloaderLoadedAnalyticsEvent();
  Get<TopBarRequestsQueueController>().SetDefaultTopBarItems();

  Hold timing = ExecutionTimeLogger::Create(Phase::LoadCommonScene);
  // Must come before the game's scene, because a run injects components that live in Common.
  co_await TheScenes().Load("Common");
  // The assignment releases the hold of the previous phase. This one is released when the method
  // ends, after ShowGame.
  timing = ExecutionTimeLogger::Create(Phase::LoadGameScene);
  // Asked here instead of being handed on by StartRun, because a resumed run doesn't pass through
  // StartRun and may be in the tutorial too.
  const bool isTutorial = Get<TutorialGlobalData>().TutorialState().Value() != TutorialStateType::NoTutorial;
  co_await Get<ScenesController>().ShowGame(std::move(run), isTutorial);
}

void PreloaderSceneController::InitDebugMode() {
  DebugConfigController& debug = *DebugConfigController::instance();
  debug.IsDebugMode().Subscribe([](bool isOn) { ConsoleLog::SetLoggerFromIsDebugMode(isOn); }).AddTo(UntilDestroyed());
  // The button's callback captures this object, so it has to go when the object is destroyed.
  debug.AddButton("Send Bug Report", [this] { Get<UserReportController>().SendUserReport("Debug Panel").Forget(); })
      .AddTo(UntilDestroyed());
}

void PreloaderSceneController::InitAnalytics() {
  AnalyticsDataManagerV2& data = Get<AnalyticsDataManagerV2>();
  data.Init(Guid::New().ToString());
  // The pointer to a member names the flag to ask for. SentFirstPreloader is a flag of its own, so
  // the two first-time events don't affect each other.
  if (data.IsFirstTime(&AnalyticsSavedDataV2::SentFirstOpen)) {
    SendAnalytics(Get<engine::IAnalyticsEventProvider>(), FirstOpenAnalyticsEventV2{});
  }
}

Task<Ref<engine::LoginResponse>> PreloaderSceneController::LogIn() {
  const Hold timing = ExecutionTimeLogger::Create(Phase::TimingSetupEngine);
  const auto response = co_await Get<IMetaEngineBridge>().SetupEngine();
  ThrowIfRefused(*response, "the login");
  // Both contexts receive the answer after the check, so a refused login leaves them as they were.
  Get<TournamentContext>().Update(*response);
  Get<LoginContext>().Init(*response);
  co_return response;
}

Task<ActiveGameStatus> PreloaderSceneController::ResumeOrStartRun(Ref<engine::LoginResponse> login) {
  const engine::HeroType hero = login->Player->SelectedHero;
  const auto run = GetCurrentActiveGame(login->Player->GameRunsOverviewDto);
  // A login without a game counts as not over: the && stops before the game is dereferenced.
  const bool isOver = login->Game && IsTournamentExpired(Get<ClientTimeProvider>(), *login->Game);
  // If another hero is selected, the game was closed while the player changed heroes. Then a new run is started.
  if (run && run->SelectedHeroType == hero && !isOver) {
    // A resumed run of another mode leaves the home hero as noted.
    if (run->GameModeType == engine::GameModeType::Standard) HomeHero().Set(hero);
    // A resumed run takes the player from the login. For a new run, StartRun uses the later answer
    // to its own request.
    Get<PlayerDataController>().SetNewPlayerData(login->Player);
    co_return ActiveGameStatus::Of(*login, /*didStartFromAppLaunch=*/true, /*isTournamentRestart=*/false);
  }
  // Reached without a run, with a run of another hero, or with an expired tournament. Only an
  // expired tournament is ended first; otherwise StartRun follows directly.
  if (isOver) co_await Get<IMetaEngineBridge>().EndGame();
  co_return co_await StartRun(login->Player);
}

Task<ActiveGameStatus> PreloaderSceneController::StartRun(Ref<const engine::PlayerDTO> player) {
  Get<SmartLookController>().RecordIfUserFirstTimePlaying().Forget();
  IMetaEngineBridge& bridge = Get<IMetaEngineBridge>();
  // The home hero needn't be the hero that the engine has selected; the selected one is just the
  // fallback. ChangeHero below settles a difference.
  engine::HeroType hero = HomeHero(/*ifNeverNoted=*/player->SelectedHero).Value();
  // An update of the game may have locked the hero again.
  if (!Get<VarnholdResourceProvider>().GetHero(hero).Data().IsUnlocked(player->Progress.PlayerXpData.LevelIndex)) {
    hero = engine::HeroType::StartingHero;
    // Noted as well, so that the next start doesn't begin with the locked hero again.
    HomeHero().Set(hero);
  }
  // Compares with the engine's selection, so that a replacement by StartingHero is passed on too.
  // A refusal throws before any run is started.
  if (hero != player->SelectedHero) ThrowIfRefused(*co_await bridge.ChangeHero(hero), "the change of heroes");
  // Also checks the number of runs, because winning the tutorial resets the hero's stages. Without that, a player who
  // has left right afterwards would count as new.
  const bool hasPlayedTheTutorial = player->Progress.StatisticsTracker.GamesPlayed >= 2;
  // With 1 game played, ShouldStartInTutorialWorld still decides; with 2, the tutorial is out of
  // the question. HasTutorial switches it off for everybody.
  const bool isTutorial = Get<ServiceSettings>().HasTutorial && !hasPlayedTheTutorial &&
                          TutorialGlobalData::ShouldStartInTutorialWorld(*player);
  const auto response = co_await (isTutorial ? bridge.StartTutorialWorld() : bridge.StartNewGame(hero));
  ThrowIfRefused(*response, "the start of a run");
  Get<PlayerDataController>().SetNewPlayerData(response->Player);

  const engine::GameDTO& game = *response->Game;
  const auto worldIndex = GetHeroWorldIndex(Get<VarnholdResourceProvider>(), game.WorldId, hero);
  // Fired after the new player data is set, so that listeners already find it. They receive the
  // world index -1 if none was found.
  Get<SignalBus>().Fire(NewGameStartedSignal{.HeroType = hero,
                                             .WorldIndex = worldIndex.value_or(-1),
                                             .WorldId = game.WorldId,
                                             .HeroRunNumber = game.RunNumber});
  co_return ActiveGameStatus::Of(*response, /*didStartFromAppLaunch=*/true, /*isTournamentRestart=*/false);
}

void PreloaderSceneController::SendPreloaderLoadedAnalyticsEvent() {
  SafeSendAnalytics([this] {
    auto& analytics = Get<engine::IAnalyticsEventProvider>();
    if (Get<AnalyticsDataManagerV2>().IsFirstTime(&AnalyticsSavedDataV2::SentFirstPreloader)) {
      SendAnalytics(analytics, FirstPreloaderLoadedAnalyticsEventV2{});
    }
    // Sent at each start that gets this far. The first such start sends the event above as well.
    SendAnalytics(analytics, PreloaderFunnel{FunnelType::PreloaderLoaded});
  });
}

Task<> PreloaderSceneController::TellOfDamagedSave() {
  // Puts the terms in their group: "Play On" is looked up as "Startup/Play On".
  const auto say = [](const std::string& term) { return TheLocalization().Translate("Startup/" + term); };
  co_await GenericWindowsController::instance()->ConfirmWindow().Show(say("Damaged Save Text"), say("Damaged Save"),
                                                                      say("Play On"));
}

// Only sets the wish to quit; the application acts on it elsewhere.
void PreloaderSceneController::Quit() { TheApplicationEvents().WantsToQuit = true; }

void PreloaderSecondarySplashScreenController::Describe(Description<PreloaderSecondarySplashScreenController>& type) {
  using C = PreloaderSecondarySplashScreenController;
  type.Members<&C::_secondarySplashAnimationContainer, &C::_greeting>();
}

void PreloaderSecondarySplashScreenController::Awake() {
  // A null run means that none is open. For none, a run, none, the animation is on, off, on,
  // whereas the greeting is switched off with the run and isn't switched on again.
  const auto onRun = [this](Ptr<GameDataController> run) {
    // The splash screen isn't drawn while a run covers it.
    _secondarySplashAnimationContainer->SetActive(!run);
    // The game's name is shown only at the start, because between two runs it would be visible only for a moment.
    if (run) _greeting->SetActive(false);
  };
  GameDataController::Instance().Subscribe(onRun).AddTo(UntilDestroyed());
}

}  // namespace client
