// Shows what a spin has paid, group after group, each a note higher and with a stronger pulse than the last. The
// greatest gains of a great spin have the board to themselves, one by one, and sparks tell who has raised them. Where
// that wouldn't be understood, a reckoning tells how the greatest came about.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "client/run/gains/coin_gain_display.h"
#include "client/run/gains/gains_display_model.h"
#include "client/utils/audio/audio_clip_fx_pack.h"
#include "platform/scene/template.h"

namespace platform {
class IHaptics;
}

namespace client {

class GainCredits;
class GameDataController;
class GainsItemDisplayController;
class GameSettingsController;
class IJackpotController;
class Reckoning;
class SlotItem;
class TutorialGlobalEvents;

class GainDisplayVibrator final : public platform::Component {
 public:
  void Inject(platform::IHaptics& haptics, GameSettingsController& settings);

  // For the group of that number, counted from 1.
  platform::Task<> Vibrate(int gainCount);

  static void Describe(platform::Description<GainDisplayVibrator>& type);

 private:
  int _baseDuration = 30;  // milliseconds
  int _baseAmplitude = 40;
  int _amplitudeIncreasePerGain = 5;
  int _durationIncreasePerGain = 5;
  float _delay = 0.05f;
  int _minGainVibration = 3;
  int _maxGainVibration = 7;  // steps above that

  platform::Ptr<platform::IHaptics> _haptics;
  platform::Ptr<GameSettingsController> _settings;
};

struct TotalGainsOptions {
  bool IsInAutoSpin = false;
  std::optional<float> OverrideGroupWaitTime = {};
  std::function<void(const GainsDisplayModel&, CoinGainDisplay&)> OnCreated = nullptr;
  bool AutoCollect = true;
  std::string Format = "+{0}";
};

class GainsDisplayController final : public platform::Component {
 public:
  void Inject(platform::Pool<CoinGainDisplay>& pool, GainsItemDisplayController& popups, SlotMachine& slotMachine,
              const GainCredits& credits, const Reckoning& reckoning, TutorialGlobalEvents& tutorialEvents,
              const GameDataController& run, platform::Ptr<IJackpotController> jackpot);

  // Ends when all coins have landed; or, if they are to be collected by hand, when the last group shows.
  platform::Task<> DisplayTotalGains(GainGroups gainGroups, TotalGainsOptions options = {});
  // Once all of them have been counted.
  platform::Task<> Celebrate() const;
  platform::Task<> UntilCelebrated() const;
  // Just before it is shown, for each of the few that pay far more than the others; the greatest comes last.
  platform::Event<const GainsDisplayModel&> StoodOut;

  static void Describe(platform::Description<GainsDisplayController>& type);

 private:
  // The more a group has paid among the others, the more time and room it gets.
  struct Moment {
    bool HasNumber = false;  // or only coins, where many have paid more
    int Star = 0;            // of a great spin's greatest, which have the board to themselves: 3 for the last
    float Scale = 1;
    float Seconds = 0;  // to the next
    float Stay = 0;     // before it flies: longer on a full board, so that its numbers are seen together
  };

  // Its greatest gain is much of the spin, and the board doesn't show whose doing that is.
  bool IsForReckoning(const GainGroups& groups, bool isGreat) const;
  std::vector<Moment> StageGains(const GainGroups& gainGroups, bool isGreat, bool isReckoned) const;
  void PlayNote(std::size_t before, std::size_t later, bool isGreat) const;
  platform::Task<> DisplayGain(const GainsDisplayModel& model, const Moment& moment, bool isOneOfMany,
                               const TotalGainsOptions& options) const;
  void ShowPayer(engine::SimpleVector2Int cell, const CoinGainDisplay& display) const;
  // All others fade, until the sparks arrive.
  platform::Task<> PutInFront(const GainsDisplayModelGroup& group, bool isGreatest) const;
  // On a full board, which has numbers only for some.
  void PutNumberedInFront(const GainGroups& groups, const std::vector<Moment>& moments) const;
  // Sparks fly from whoever has raised these gains. Returns the symbols that have a part in them.
  std::vector<platform::Weak<SlotItem>> ShowHelp(const GainsDisplayModelGroup& group) const;
  platform::Task<> SendSpark(platform::Vector2 from, platform::Vector2 to) const;

  platform::Weak<GainDisplayVibrator> _vibrator;
  AudioClipFxPack _coinGainClip;
  std::vector<float> _pitches{1, 1.05f, 1.1f, 1.15f, 1.2f, 1.25f};  // the last also for all later groups
  float _displayTime = 1;
  float _collectTime = 0.5f;
  float _delayBetweenCoinGainDisplay = 0.5f;
  platform::Template<> _spark;
  float _sparkTime = 0.3f;
  float _starTime = 0.2f;    // that a great spin's greatest gains have to themselves
  float _breathTime = 0.2f;  // before the last of them
  AudioClipFxPack _breathSound;

  platform::Ptr<platform::Pool<CoinGainDisplay>> _pool;
  platform::Ptr<GainsItemDisplayController> _popups;
  platform::Ptr<SlotMachine> _slotMachine;
  platform::Ptr<const GainCredits> _credits;
  platform::Ptr<const Reckoning> _reckoning;
  platform::Ptr<TutorialGlobalEvents> _tutorialGlobalEvents;
  platform::Ptr<const GameDataController> _run;
  platform::Ptr<IJackpotController> _jackpotController;
};

}  // namespace client
