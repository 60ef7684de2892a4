/*
 * Keeps the active settings, stores the player's changes, and applies them to the mixer and the
 * game's time scale. A change runs through `Store` to `Activate` and `Apply`. An override goes
 * straight to `Apply`, so it never reaches the stored value. At a first start the defaults are
 * active until the A/B test is ready.
 */
#include "client/state/settings/game_settings.h"

#include <algorithm>
#include <cmath>

#include "client/analytics/ab_testing.h"
#include "client/utils/data/json_pref_fields.h"
#include "client/utils/time/game_time.h"
#include "platform/scene/assets.h"
#include "platform/sound/audio_source.h"

namespace client {
namespace {

// Gives the settings the `Object` base, while `GameSettings` itself stays an aggregate that can be
// built with `{.AnimationSpeed = ...}`.
struct StoredGameSettings : platform::Object, GameSettings {
  explicit StoredGameSettings(const GameSettings& settings = {}) : GameSettings(settings) {}
  static void Describe(platform::Description<StoredGameSettings>& type) { type.Base<GameSettings>(); }
};

ClassPlayerPrefField<StoredGameSettings> SettingsField() {
  return ClassPlayerPrefField<StoredGameSettings>(GameSettingsController::GameSettingsPlayerPrefKey);
}

// A tested speed of 0.1 becomes 0.2, and 1.5 becomes 1. The player's own slider may go lower, down
// to 0.
float GetDefaultABAnimationSpeed() {
  const double speed = AbTestingController::instance()->GetValueDouble(AbTestType::StartingAnimationSpeed);
  return std::clamp(static_cast<float>(speed), 0.2f, 1.0f);
}

// A volume of 1 gives 0 dB and 0.1 gives -20 dB. The cutoff, at about -54 dB, also keeps 0 away
// from `log10`, which would return minus infinity.
float Decibels(float volume) { return volume <= 0.002f ? platform::Mixer::Silence : 20 * std::log10(volume); }

}  // namespace

void GameSettings::Describe(platform::Description<GameSettings>& type) {
  type.Member<&GameSettings::SoundEffectsVolume>("SoundEffectsVolume")
      .Member<&GameSettings::MusicVolume>("MusicVolume")
      .Member<&GameSettings::NotificationsEnabled>("NotificationsEnabled")
      .Member<&GameSettings::VibrationsEnabled>("VibrationsEnabled")
      .Member<&GameSettings::AnimationSpeed>("AnimationSpeed")
      .Member<&GameSettings::IsJackpotEnabled>("IsJackpotEnabled");
}

void GameSpeedConfig::Describe(platform::Description<GameSpeedConfig>& type) {
  type.Member<&GameSpeedConfig::SpeedInterpolation>("_speedInterpolation");
}

GameSettingsController::GameSettingsController() : _config(platform::LoadAsset<GameSpeedConfig>("game_speed")) {}

void GameSettingsController::Initialize() {
  _outputChanges = platform::TheMixer().OutputChanged.Add([this] { UpdateSoundMixers(); });
  const platform::Ref<StoredGameSettings> stored = SettingsField().Value();
  Activate(stored ? GameSettings(*stored) : GameSettings());
  if (!stored) CreateFirstSettings().Forget();
}

platform::Task<> GameSettingsController::CreateFirstSettings() {
  co_await AbTestingController::WaitForInstance();
  co_await AbTestingController::instance()->AwaitReady();
  // Stores nothing if the player has changed a setting meanwhile.
  if (!SettingsField().Value()) Store({.AnimationSpeed = GetDefaultABAnimationSpeed()});
}

void GameSettingsController::OnAnimationSpeedChanged(float value) {
  Change(&GameSettings::AnimationSpeed, std::clamp(value, 0.0f, 1.0f));
}

float GameSettingsController::AnimationSpeed() const {
  return _speedOverride.Value().value_or(_activeGameSettings.Value().AnimationSpeed);
}

void GameSettingsController::Store(const GameSettings& settings) {
  SettingsField().Set(platform::Make<StoredGameSettings>(settings));
  Activate(settings);
}

void GameSettingsController::Activate(const GameSettings& settings) {
  // The new value is in place at once, for `Apply` to read, but the notification is held until
  // this function returns, when the mixer and the time scale already follow the new settings.
  const platform::Hold notification = _activeGameSettings.SetAndHoldNotification(settings);
  Apply();
  _userNotificationEnabled.Set(settings.NotificationsEnabled);
}

platform::Hold GameSettingsController::Override(OverrideValue& target, float value) {
  target.Set(value);
  Apply();
  // `target` is a member of the controller, so the weak pointer must be checked before it is
  // touched. If the player's speed is 0.3 and the override is 1, ending the hold brings back 0.3.
  return platform::Hold([self = platform::Weak<GameSettingsController>(this), &target] {
    if (!self) return;
    target.Set(std::nullopt);
    self->Apply();
  });
}

void GameSettingsController::Apply() {
  UpdateSoundMixers();
  GameTime::SetTimeScale(GetAnimationSpeedValueFromCurve(AnimationSpeed()));
}

void GameSettingsController::UpdateSoundMixers() {
  const GameSettings& settings = _activeGameSettings.Value();
  platform::TheMixer().SetFloat("SfxVolume", Decibels(settings.SoundEffectsVolume));
  platform::TheMixer().SetFloat("MusicVolume", Decibels(_musicOverride.Value().value_or(settings.MusicVolume)));
}

}  // namespace client
