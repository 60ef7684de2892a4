// Shows what a spin has paid, one group of gains after the other. Each group has a higher note and a stronger vibration
// than the last.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/run/gains/coin_gain_display.h"
#include "client/run/gains/gains_display_model.h"
#include "client/utils/audio/audio_clip_fx_pack.h"

namespace platform {
class IHaptics;
}

namespace client {

class GameSettingsController;
class IJackpotController;
class TutorialGlobalEvents;

class GainDisplayVibrator final : public platform::Component {
 public:
  struct Needs {
    platform::IHaptics& Haptics;
    GameSettingsController& Settings;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Groups are counted from 1.
  platform::Task<> Vibrate(int gainCount);

  static void Describe(platform::Description<GainDisplayVibrator>& type);

 private:
  int _baseDuration = 30;  // milliseconds
  int _baseAmplitude = 40;
  int _amplitudeIncreasePerGain = 5;
  int _durationIncreasePerGain = 5;
  float _delay = 0.05f;
  int _minGainVibration = 3;
  int _maxGainVibration = 7;  // steps above _minGainVibration

  platform::Late<Needs> _needs;
};

struct TotalGainsOptions {
  bool IsInAutoSpin = false;
  std::optional<float> OverrideGroupWaitTime = {};
  std::function<void(const GainsDisplayModel&, CoinGainDisplay&)> OnCreated = nullptr;
  bool AutoCollect = true;
  std::string Format = "{0}";
};

class GainsDisplayController final : public platform::Component {
 public:
  struct Needs {
    platform::Pool<CoinGainDisplay>& Displays;
    SlotMachine& Machine;
    TutorialGlobalEvents& TutorialEvents;
    platform::Ptr<IJackpotController> Jackpot;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when all coins have been counted, or, if the player has to collect them, when the last group is shown.
  platform::Task<> DisplayTotalGains(std::vector<GainsDisplayModelGroup> gainGroups, TotalGainsOptions options = {});

  static void Describe(platform::Description<GainsDisplayController>& type);

 private:
  platform::Task<> DisplayGain(const GainsDisplayModel& model, const TotalGainsOptions& options) const;

  platform::Weak<GainDisplayVibrator> _vibrator;
  AudioClipFxPack _coinGainClip;
  std::vector<float> _pitches{1,     1.05f, 1.1f,
                              1.15f, 1.2f,  1.25f};  // one for each group; the last is also for all later ones
  float _displayTime = 1;
  float _collectTime = 0.5f;
  float _delayBetweenCoinGainDisplay = 0.5f;

  platform::Late<Needs> _needs;
};

}  // namespace client
