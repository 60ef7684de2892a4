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

auto TimesPopupShown() { return StructPlayerPrefField<std::int32_t>(OfDevice("AnimationSpeedPopupShownKey")); }
auto LastTimePopupShown() { return StructPlayerPrefField<platform::DateTime>(OfDevice("LastTimeSeenKey")); }

}  // namespace

AnimationSpeedReminderContext::AnimationSpeedReminderContext(
    const AnimationSpeedRageContext& animations, IMetaEngineBridge& metaEngineBridge,
    ScenesController& scenesController, const VarnholdResourceProvider& resourceProvider,
    const PlayerDataController& playerData, const GameDataController& gameData, const GameSettingsController& settings,
    const ClientTimeProvider& timeProvider)
    : _animations(animations),
      _metaEngineBridge(metaEngineBridge),
      _scenesController(scenesController),
      _config(resourceProvider.ClientFeatureConfig().RageClickAnimationSpeedConfig),
      _playerData(playerData),
      _gameData(gameData),
      _settings(settings),
      _timeProvider(timeProvider) {}

void AnimationSpeedReminderContext::Initialize() {
  if (_gameData.IsInTutorial().Value()) {
    return platform::Log::Info("AnimationSpeedReminderContext: Game is in tutorial, skipping initialization.");
  }
  platform::Log::Info("AnimationSpeedReminderContext: Initializing.");
  if (!_config.IsEnabled || TimesPopupShown().Value() >= _config.MaximumAmountOfTimeToShowPopup) return;
  _listening = platform::Throttle(_playerData.LastPlayerDto(), std::chrono::milliseconds(100)).Subscribe([this] {
    CheckFeatureUnlocked();
  });
}

void AnimationSpeedReminderContext::CheckFeatureUnlocked() {
  if (!IsUnlocked(_metaEngineBridge, *_config.ContentLocker)) return;
  platform::Log::Info("AnimationSpeedReminderContext: Listening to rage clicks.");
  _listening = platform::EveryUpdate().Subscribe([this] {
    if (IsRageClick()) OnRageClicked();
  });
}

bool AnimationSpeedReminderContext::IsRageClick() const {
  if (!platform::TheInput().PointerWentUp() || !_animations.ListenToRageGate.IsUsed()) return false;
  const platform::TimeSpan sinceLastPopup = _timeProvider.GetDeviceUtcDateTime() - LastTimePopupShown().Value();
  return GameTime::TimeScale() <= _settings.GetAnimationSpeedValueFromCurve(_config.MinimumAnimationSpeedRequirement) &&
         sinceLastPopup.TotalSeconds() >= _config.MinimumTimeBetweenShowingPopupInSeconds;
}

void AnimationSpeedReminderContext::OnRageClicked() {
  const platform::DateTime now = _timeProvider.GetDeviceUtcDateTime();
  _clickTimeStamp.push_back(now);
  std::erase_if(_clickTimeStamp, [&](platform::DateTime click) { return now - click > _config.DurationForClick; });
  if (std::ssize(_clickTimeStamp) >= _config.ClicksCount) ShowPopUp();
}

void AnimationSpeedReminderContext::ShowPopUp() {
  const std::int32_t timesShown = TimesPopupShown().Value() + 1;
  TimesPopupShown().Set(timesShown);
  if (timesShown >= _config.MaximumAmountOfTimeToShowPopup) _listening.Dispose();
  _clickTimeStamp.clear();
  LastTimePopupShown().Set(_timeProvider.GetDeviceUtcDateTime());
  ShowRageClickAnimationSpeedPopup(_scenesController).Forget();
}

}  // namespace client
