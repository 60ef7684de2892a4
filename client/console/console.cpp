/*
 * Connects the controls of the testers' console to the services behind them. Awake makes all
 * connections once, and they last until the component is destroyed, so hiding and showing the
 * console doesn't repeat them. The typed access code decides whether the protected controls are
 * shown. Clock changes go through one reactive offset, which updates the label at once and the
 * server with a delay. The installer at the end creates the console when its debug button is first
 * used.
 */
#include "client/console/console.h"

#include <fmt/format.h>

#include "client/analytics/debug/debug_config.h"
#include "client/analytics/events/data_movement.h"
#include "client/console/load_user_page.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/service_settings.h"
#include "client/infra/identity/external_ids.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/account/time_travel.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/reporting/recording/record_controller.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/model/player/player.h"
#include "platform/container/scope.h"
#include "platform/core/digest.h"
#include "platform/reactive/timing.h"
#include "platform/scene/component_type.h"
#include "platform/services/content_system.h"
#include "platform/services/sign_in.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;
using Console = DevConsoleController;

// The order of the checks matters. A removal wins over any countdown, and the empty case must come
// before the value is read. Without a removal, 0 seconds gives "Need To See Interstitial", while 1
// second is still shown as a countdown.
std::string DescribeInterstitialCountdown(bool areRemoved, std::optional<std::int32_t> seconds) {
  if (areRemoved) return "Has Removed Interstitial Ads";
  if (!seconds) return "Interstitial not setup yet";
  if (*seconds < 1) return "Need To See Interstitial";
  return "Time Until Interstitial: " + TimeParseUtil::GetFormattedTime(*seconds);
}

// Lists the members that come from the scene. The offset, the logout button and the recording hold
// are left out, because this code sets them at run time.
void Console::Describe(Description<Console>& type) {
  type.Members<&Console::_password, &Console::_passwordProtectedContainer, &Console::_closeButton,
               &Console::_clockButtons, &Console::_resetOffset, &Console::_offsetText, &Console::_addHardCurrencyButton,
               &Console::_addSoftCurrencyButton, &Console::_smartLookRecorderButton, &Console::_recordIndicatorArea,
               &Console::_interstitialAdsTimerText, &Console::_abTestOverrideInput, &Console::_openLoadUser,
               &Console::_closeLoadUser, &Console::_devConsoleLoadUserController>();
}

// Looks the service up in the component's scope at each call. The template can be defined here
// because it is private and all its uses are in this file.
template <class Service>
Service& Console::Get() const {
  return GetScope().Get<Service>();
}

// The actions capture this, so the subscription must not outlive the component.
void Console::OnClick(Button& button, std::function<void()> action) {
  button.Clicked.Add(std::move(action)).AddTo(UntilDestroyed());
}

void Console::Awake() {
  using enum engine::MetaGameResourceType;
  _password->ValueChanged.Add([this](const std::string& text) { OnPasswordValueChanged(text); })
      .AddTo(UntilDestroyed());
  OnClick(*_closeButton, [this] { Close(); });
  OnClick(*_addHardCurrencyButton, [this] { AddCurrency(HardCurrency).Forget(); });
  OnClick(*_addSoftCurrencyButton, [this] { AddCurrency(SoftCurrency).Forget(); });
  OnClick(*_openLoadUser, [this] { _devConsoleLoadUserController->Open(); });
  OnClick(*_closeLoadUser, [this] { _devConsoleLoadUserController->Close(); });
  // After a cloud save was loaded, the whole console closes, not just the page.
  _devConsoleLoadUserController->CloudSaveLoaded.Add([this] { Close(); }).AddTo(UntilDestroyed());
  ConnectAbTestOverride();
  ConnectClock();
  ConnectRecording();
  ConnectInterstitialTimer();
}

void Console::Close() {
  _devConsoleLoadUserController->Close();
  GetNode().SetActive(false);
}

// Runs at every change of the text, so one more character after the right code hides the controls
// again.
void Console::OnPasswordValueChanged(const std::string& text) {
  const bool isCorrect = Sha256Hex(text) == Get<ServiceSettings>().ConsoleAccessDigest;
  _passwordProtectedContainer->SetActive(isCorrect);
  // Signing out also needs the access code, because the next sign-in would give the gift for the first one again.
  _logOutButton = isCorrect
                      ? DebugConfigController::instance()->AddButton("FB Logout", [this] { LogOutFromFacebook(); })
                      : Subscription();
}

void Console::ConnectClock() {
  // Set before the label subscribes, so that the label starts with the offset that is already in
  // use. The Skip(1) below drops this first value, so opening the console sends no request.
  _offset.Set(Get<ClientTimeProvider>().Offset());
  // Each tap adds to the offset that was requested last, not to the one that the server confirmed.
  // Two taps on a 60-minute button request two hours. The step is captured by value because the
  // loop variables end with each pass.
  for (const auto& [minutes, button] : _clockButtons)
    OnClick(*button, [this, step = TimeSpan::FromMinutes(minutes)] { _offset.Set(_offset.Value() + step); });
  OnClick(*_resetOffset, [this] { _offset.Set({}); });
  _offset.Subscribe([this](TimeSpan offset) { _offsetText->SetText("Offset: " + offset.ToString()); })
      .AddTo(UntilDestroyed());
  // Several quick taps lead to only one request.
  Throttle(_offset.Skip(1), std::chrono::seconds(1))
      .Subscribe([this](TimeSpan offset) { Get<TimeTravel>().SetLocalAndRemoteServerOffset(offset).Forget(); })
      .AddTo(UntilDestroyed());
}

// The button and the indicator follow the shared status, so they also change when something other
// than the console starts or stops the recording.
void Console::ConnectRecording() {
  SharedResourceAccess& recording = Get<SmartLookController>().RecordAccess();
  recording.OnSharedResourceAccessStatusChange()
      .Subscribe([this](bool isRecording) {
        _smartLookRecorderButton->GetNode().SetActive(!isRecording);
        _recordIndicatorArea->SetActive(isRecording);
      })
      .AddTo(UntilDestroyed());
  OnClick(*_smartLookRecorderButton, [this, &recording] {
    // One hold is enough. It is a member, so it lasts as long as the console object, even while
    // that is hidden.
    if (_forcedRecording) return;
    CrashlyticsBridge::Log("Dev Console: Force recording");
    _forcedRecording = recording.Acquire("DevConsoleForceRecording");
  });
}

void Console::ConnectInterstitialTimer() {
  const IInterstitialAdsContext& adverts = Get<IInterstitialAdsContext>();
  adverts.TimeUntilInterstitialAds()
      .Subscribe([this, &adverts](std::optional<std::int32_t> seconds) {
        // The purchases are only read here, not subscribed to, so a new purchase shows up with the
        // next countdown value.
        const bool areRemoved =
            adverts.RemoveBothPurchased().Value() || adverts.RemoveInterstitialWasPurchased().Value();
        _interstitialAdsTimerText->SetText(DescribeInterstitialCountdown(areRemoved, seconds));
      })
      .AddTo(UntilDestroyed());
}

// A new override takes effect at the next start, because the content that is loaded stays until then.
void Console::ConnectAbTestOverride() {
  // The field is filled before the handler is added, so that the existing override can't clear the
  // content.
  _abTestOverrideInput->SetText(DebugConfigController::instance()->AbTestOverride());
  _abTestOverrideInput->ValueChanged
      .Add([this](const std::string& text) {
        DebugConfigController::instance()->SetAbTestUrlOverride(text);
        Get<IContentSystem>().Clear();
      })
      .AddTo(UntilDestroyed());
}

// Grants 1000 of the given resource. The buttons don't wait for the result, so a refusal shows
// only in the log.
Task<> Console::AddCurrency(engine::MetaGameResourceType type) {
  const auto response = co_await Get<IMetaEngineBridge>().ClientTrustAddPlayerResources(
      Grant("console " + Guid::New().ToString()), {{{type, 1000}}},
      {AnalyticPlayerDataMovementSourceType::DontSend,
       "Added From Devhack, PlayerID: " + Get<PlayerIdentity>().LastKnownPlayerId(), ""});
  if (!ApplyPlayer(*response, Get<PlayerDataController>()))
    CrashlyticsBridge::Log(fmt::format(" Failed to add currency: {0}", platform::ToString(response->Result)));
}

// Signs out of the network, forgets the remembered id, and then clears the mark in the stored
// player, so that all three agree. The changed player is handed back to the store explicitly.
void Console::LogOutFromFacebook() {
  Get<ISocialNetwork>().LogOut();
  Get<FacebookIdManager>().ForgetLatestId();
  PlayerPrefsGameAccess& store = Get<EngineHost>().Store();
  const Ref<engine::Player> player = store.GetPlayerState();
  player->IsSyncedWithFacebook = false;
  store.SetPlayerState(player);
}

void DevConsoleInstaller::Start() {
  DebugConfigController::instance()->AddButton("Dev Console", [this] { ShowConsole(); }).AddTo(UntilDestroyed());
}

void DevConsoleInstaller::ShowConsole() {
  // Later openings reuse this instance, so a recording that was forced before is still held.
  if (!_console) _console = Template<>("debug/console").Instantiate(GetNode());
  _console->SetActive(true);
}

}  // namespace client
