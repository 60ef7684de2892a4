/*
 * Offers the player a Facebook login, from the preloader or from a menu, and hides the sign-in
 * button while it isn't needed. Both ways meet in Show, which asks, waits for the login if it was
 * chosen, and reports the outcome. The preloader's way first passes a series of checks, some of
 * which wait for other services for a limited time.
 */
#include "client/screens/account/sign_in.h"

#include "client/analytics/events/sessions.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/identity/external_ids.h"
#include "client/integration/mirrors/player_data.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/progress_dto.h"
#include "engine/model/player/statistics.h"
#include "platform/async/application.h"
#include "platform/async/task_extensions.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

namespace {

// Returns as soon as either the work or the delay is done, without telling which. The delay runs
// on the scaled clock, so it follows the game's time scale.
platform::Task<> WaitAtMost(std::chrono::seconds timeout, platform::Task<> work) {
  co_await platform::WhenAny({std::move(work), platform::Application::Loop().Delay(timeout, platform::Clock::Scaled)});
}

platform::Task<bool> BecomesTrueWithin(std::chrono::seconds timeout, platform::ReadOnlyReactiveProperty<bool> flag) {
  if (!flag.Value()) co_await WaitAtMost(timeout, platform::WhenTrue(flag));
  // Reads the flag itself, not which task finished first, so a flag that turns true just at the
  // timeout still counts.
  co_return flag.Value();
}

}  // namespace

void ExternalIdLoginPopup::Describe(platform::Description<ExternalIdLoginPopup>& type) {
  type.Base<ChoicePopup>().Members<&ExternalIdLoginPopup::_fromPreloader, &ExternalIdLoginPopup::_fromSettingsMenu>();
}

platform::Task<ExternalIdLoginWindowResponse> ExternalIdLoginPopup::Converse(bool fromSettings) {
  _fromPreloader->SetActive(!fromSettings);
  _fromSettingsMenu->SetActive(fromSettings);
  using enum ExternalIdLoginWindowResponse;
  // The first button is the login, and any other answer counts as Skip.
  co_return co_await NextChoice() == 0 ? FacebookLogin : Skip;
}

// The preloader offers a login only to players who have opened at least one chest. An empty player
// leaves the last result as it was.
void ExternalIdLoginManager::Initialize() {
  _players = _needs.PlayerData.LastPlayerDto().Subscribe([this](const platform::Ref<const engine::PlayerDTO>& player) {
    if (player)
      _shouldShowLoginWindowByPlayerProgress.Set(player->Progress.StatisticsTracker.GetTotalAmountOfChestOpened() > 0);
  });
}

platform::Task<> ExternalIdLoginManager::ShowFromMenu(bool fromObjectiveCenter) {
  return Show(fromObjectiveCenter ? LoginWindowSource::ObjectiveCenter : LoginWindowSource::SettingsMenu);
}

platform::Task<> ExternalIdLoginManager::ShowLoginInPreloaderIfNeeded() {
  using namespace std::chrono_literals;
  // The cheap checks come first, so that a player who is signed in or has no chest yet isn't kept
  // waiting.
  if (_needs.SocialId.IsLoggedInSuccessfully() || !_shouldShowLoginWindowByPlayerProgress) co_return;
  if (!co_await BecomesTrueWithin(5s, _needs.SocialId.FinishedAutoLogin()))
    co_return CrashlyticsBridge::LogException("ExternalIdLoginManager::Facebook Manager did not finish auto login");
  // Asked again because the automatic login may have succeeded during the wait.
  if (_needs.SocialId.IsLoggedInSuccessfully()) co_return;
  // The configuration read below comes from these resources, so they must be ready first. With the
  // wait above, the preloader is held for up to 12 seconds of scaled time.
  if (!co_await BecomesTrueWithin(7s, _needs.Resources.IsInitialized()))
    co_return CrashlyticsBridge::LogException("ExternalIdLoginManager::Resource provider was not initialized");

  const ClientFeatureConfig& config = _needs.Resources.ClientFeatureConfig();
  if (!config.ShowExternalLoginWindowPopup || _timesShown.Value() >= config.MaxTimesShowedLoginPopupWindowOnLogin)
    co_return;
  // Counted before the popup opens, so one that is cut short counts too. With a maximum of 3, it
  // opens at counts 0, 1 and 2, and no longer at 3.
  _timesShown.Set(_timesShown.Value() + 1);
  co_await Show(LoginWindowSource::PreloaderPopup);
}

platform::Task<> ExternalIdLoginManager::Show(LoginWindowSource source) {
  constexpr std::chrono::seconds LoginTimeout{60};
  // The popup has just two looks, so the objective center shares that of the settings menu.
  const auto choice = co_await ShowChoicePopup<ExternalIdLoginPopup>(_needs.Scenes, "ExternalIdLoginPopup",
                                                                     source != LoginWindowSource::PreloaderPopup);
  if (choice == ExternalIdLoginWindowResponse::FacebookLogin)
    co_await WaitAtMost(LoginTimeout, _needs.SocialId.RequestFacebookLogin());
  // Sent after the login or its timeout, and also after Skip. A login that succeeds later than 60
  // seconds is therefore reported as not signed in.
  SafeSendAnalytics([&] {
    SendAnalytics(_needs.Analytics,
                  ExternalIdLoginWindowDisplayAnalyticsEvent{source, choice, _needs.SocialId.IsLoggedInSuccessfully()});
  });
}

// Each start of the game signs in again with the account that was used on this device, if the save belongs to an
// account.
bool SignInButton::IsSignedIn() const {
  return _needs->SocialId.Id().Value() ||
         (_needs->PlayerData.IsSyncedWithFacebook().Value() && _needs->SocialId.LatestId());
}

void SignInButton::Initialize() {
  // Either value can change the answer, so both are watched.
  MergeWithoutReturnValue(_needs->SocialId.Id(), _needs->PlayerData.IsSyncedWithFacebook())
      .Subscribe([this] { GetNode().SetActive(!IsSignedIn()); })
      .AddTo(_disposables);
  GetNode()
      .Get<platform::Button>()
      ->Clicked
      .Add([this] {
        // Further taps are ignored until the popup, and any login begun from it, has finished or
        // timed out.
        if (!_signingIn.IsCompleted()) return;
        _signingIn = _needs->Login.ShowFromMenu(/*fromObjectiveCenter=*/false);
        _signingIn.Forget();
      })
      .AddTo(_disposables);
}

}  // namespace client
