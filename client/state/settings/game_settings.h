// The player's settings on this device. Changes by the player take effect and are stored at once. Temporary changes by
// the game, which last as long as a hold, are never stored.
#pragma once

#include <optional>
#include <string_view>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/device/preferences.h"
#include "platform/motion/ease.h"
#include "platform/reactive/property.h"

namespace client {

// Volumes and the speed are positions of a slider, from 0 to 1.
struct GameSettings {
  float SoundEffectsVolume = 0.66f;
  float MusicVolume = 0.25f;
  bool NotificationsEnabled = true;
  bool VibrationsEnabled = true;
  float AnimationSpeed = 0.3f;
  bool IsJackpotEnabled = true;

  bool operator==(const GameSettings&) const = default;
  static void Describe(platform::Description<GameSettings>& type);
};

struct GameSpeedConfig : platform::Object {
  platform::Curve SpeedInterpolation;  // converts the slider's position to the game's time scale

  static void Describe(platform::Description<GameSpeedConfig>& type);
};

class GameSettingsController final : public platform::IInitializable, public platform::IDisposable {
 public:
  static constexpr platform::StoredKey GameSettingsPlayerPrefKey = platform::OfDevice("GameSettings");

  GameSettingsController();
  // Waits for the A/B test before storing the first settings, because it decides a new player's speed.
  void Initialize() override;
  void Dispose() override { _outputChanges.Dispose(); }

  platform::ReadOnlyReactiveProperty<GameSettings> ActiveGameSettings() const { return _activeGameSettings; }
  platform::ReadOnlyReactiveProperty<bool> UserNotificationEnabled() const { return _userNotificationEnabled; }

  void OnAnimationSpeedChanged(float value);
  void OnMusicVolumeChanged(float value) { Change(&GameSettings::MusicVolume, value); }
  void OnSfxVolumeChanged(float value) { Change(&GameSettings::SoundEffectsVolume, value); }
  void OnNotificationChanged(bool isOn) { Change(&GameSettings::NotificationsEnabled, isOn); }
  void OnVibrateChanged(bool isOn) { Change(&GameSettings::VibrationsEnabled, isOn); }
  void OnJackpotEffectChanged(bool isOn) { Change(&GameSettings::IsJackpotEnabled, isOn); }

  // The present position of the speed slider: that of an override, or else the player's.
  float AnimationSpeed() const;
  float GetAnimationSpeedValueFromCurve(float speed) const { return _config->SpeedInterpolation.Evaluate(speed); }
  platform::ReadOnlyReactiveProperty<std::optional<float>> AnimationSpeedOverride() const { return _speedOverride; }

  // These holds aren't counted. The latest one of each kind applies, and when any of them ends, the player's own
  // setting is used again.
  platform::Hold OverrideAnimationSpeed(float speed) { return Override(_speedOverride, speed); }
  platform::Hold OverrideMusicVolume(float volume) { return Override(_musicOverride, volume); }

  // Sets the volumes again, for code that has changed them, such as adverts.
  void UpdateSoundMixers();

 private:
  using OverrideValue = platform::ReactiveProperty<std::optional<float>>;

  platform::Task<> CreateFirstSettings();
  template <class T>
  void Change(T GameSettings::* setting, T value) {
    GameSettings settings = _activeGameSettings.Value();
    settings.*setting = value;
    Store(settings);
  }
  void Store(const GameSettings& settings);
  void Activate(const GameSettings& settings);
  platform::Hold Override(OverrideValue& target, float value);
  void Apply();

  platform::Ref<const GameSpeedConfig> _config;
  platform::ReactiveProperty<GameSettings> _activeGameSettings;
  platform::ReactiveProperty<bool> _userNotificationEnabled;
  OverrideValue _speedOverride;
  OverrideValue _musicOverride;
  platform::Subscription _outputChanges;
};

}  // namespace client
