/*
 * Notices hurried tapping during a run and offers the popup for the animation speed. It first
 * listens to the player's data until the feature is unlocked, then checks every frame, with
 * _listening holding whichever subscription is current. Accepted taps are collected with their
 * times, and enough of them close together open the popup. The number of popups and the time of
 * the last one are stored on the device, so both limits hold across runs.
 */
#include "client/screens/settings/speed_reminder.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/spin_events.h"
#include "client/screens/settings/speed_popup.h"
#include "client/state/settings/game_settings.h"
#include "client/utils/data/json_pref_fields.h"
#include "client/utils/time/game_time.h"
#include "platform/core/description.h"
#include "platform/core/log.h"
#include "platform/device/input.h"
#include "platform/reactive/timing.h"

namespace client {
namespace {

// Changing either key would lose its stored value and so reset that limit.
auto TimesPopupShown() { return StructPlayerPrefField<std::int32_t>(OfDevice("AnimationSpeedPopupShownKey")); }
auto LastTimePopupShown() { return StructPlayerPrefField<platform::DateTime>(OfDevice("LastTimeSeenKey")); }

}  // namespace

AnimationSpeedReminderContext::AnimationSpeedReminderContext(const Needs& needs)
    : _needs(needs), _config(needs.Resources.ClientFeatureConfig().RageClickAnimationSpeedConfig) {}

void AnimationSpeedReminderContext::Initialize() {
  if (_needs.GameData.IsInTutorial().Value()) {
    return platform::Log::Info("AnimationSpeedReminderContext: Game is in tutorial, skipping initialization.");
  }
  platform::Log::Info("AnimationSpeedReminderContext: Initializing.");
  // The count is of popups already shown. With a maximum of 3, stored counts of 0 to 2 go on and 3
  // stops here.
  if (!_config.IsEnabled || TimesPopupShown().Value() >= _config.MaximumAmountOfTimeToShowPopup) return;
  // The delay keeps a burst of changes from running the unlock query each time.
  _listening = platform::Throttle(_needs.PlayerData.LastPlayerDto(), std::chrono::milliseconds(100)).Subscribe([this] {
    CheckFeatureUnlocked();
  });
}

void AnimationSpeedReminderContext::CheckFeatureUnlocked() {
  if (!IsUnlocked(_needs.MetaBridge, *_config.ContentLocker)) return;
  platform::Log::Info("AnimationSpeedReminderContext: Listening to rage clicks.");
  _listening = platform::EveryUpdate().Subscribe([this] {
    if (IsRageClick()) OnRageClicked();
  });
}

bool AnimationSpeedReminderContext::IsRageClick() const {
  // Runs every frame, so the stored time is read only after a tap.
  if (!platform::TheInput().PointerWentUp() || !_needs.AnimationSpeed.ListenToRageGate.IsUsed()) return false;
  const platform::TimeSpan sinceLastPopup = _needs.Clock.GetDeviceUtcDateTime() - LastTimePopupShown().Value();
  // A game already faster than the required speed gets no offer.
  return GameTime::TimeScale() <=
             _needs.Settings.GetAnimationSpeedValueFromCurve(_config.MinimumAnimationSpeedRequirement) &&
         sinceLastPopup.TotalSeconds() >= _config.MinimumTimeBetweenShowingPopupInSeconds;
}

void AnimationSpeedReminderContext::OnRageClicked() {
  const platform::DateTime now = _needs.Clock.GetDeviceUtcDateTime();
  _clickTimeStamp.push_back(now);
  // Old taps go before the count. With a duration of 2 seconds and 5 clicks needed, taps at 0, 1,
  // 1.5, 2 and 2.5 seconds leave four, so no popup opens.
  std::erase_if(_clickTimeStamp, [&](platform::DateTime click) { return now - click > _config.DurationForClick; });
  if (std::ssize(_clickTimeStamp) >= _config.ClicksCount) ShowPopUp();
}

void AnimationSpeedReminderContext::ShowPopUp() {
  const std::int32_t timesShown = TimesPopupShown().Value() + 1;
  TimesPopupShown().Set(timesShown);
  // The last allowed popup also ends the listening.
  if (timesShown >= _config.MaximumAmountOfTimeToShowPopup) _listening.Dispose();
  // The taps that opened this popup mustn't count towards the next.
  _clickTimeStamp.clear();
  LastTimePopupShown().Set(_needs.Clock.GetDeviceUtcDateTime());
  ShowRageClickAnimationSpeedPopup(_needs.Scenes).Forget();
}

}  // namespace client
