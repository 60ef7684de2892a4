// A mode in which the reels spin by themselves until the player taps "Stop" or the spins are used up: at the highest
// speed, unless the spin decides a stage or turns out to be a great one. It pauses for whatever the run asks, and then
// goes on; in each new stage, run or visit it follows a first spin by hand. Whoever has begun it once has it in every
// stage, and isn't asked again.
#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "client/ui/windows/task_window.h"
#include "client/utils/data/player_pref_field.h"
#include "platform/reactive/property.h"

namespace engine {
class IAnalyticsEventProvider;
class IGameInputState;
}  // namespace engine

namespace platform {
class Animator;
class Label;
class SignalBus;
}  // namespace platform

namespace client {

class GameDataController;
class GameSettingsController;
class IMainGameStateController;
class MultipleSpinsContext;
class NavBarContext;
class PlayerDataController;
class SpinContext;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

struct AutoSpinConfiguration final : platform::Object {
  float StageCostPercentage = 1;
  std::int64_t EnoughSpinsLeft = 3;
  float CompletedEnoughStagesPercentage = 0.2f;
  std::int32_t NotTooManyEmptyCount = 10;

  bool Allows(GameDataController& game) const;
  static void Describe(platform::Description<AutoSpinConfiguration>& type);
};

class AutoSpinController final : public platform::Component {
 public:
  void Inject(GameDataController& gameData, IMainGameStateController& mainGameStateController,
              platform::SignalBus& signalBus, GameSettingsController& settings, NavBarContext& navigationBar,
              engine::IAnalyticsEventProvider& analytics, MultipleSpinsContext& stake,
              const PlayerDataController& playerData, const TutorialGlobalEvents& reels, const SpinContext& run);

  platform::ReadOnlyReactiveProperty<bool> IsInAutoSpin() const { return _isInAutoSpin; }
  void ShowAutoSpinIfNeeded();
  // Ends when the gains have gone from the screen.
  platform::Task<> StopAutoSpin();
  // Adds to the sum that is shown while the mode is on.
  void ShowAutoSpinGain(std::int64_t spinGain);

  static void Describe(platform::Description<AutoSpinController>& type);

 private:
  void Start() override;
  void Update() override;
  void FollowRun(const platform::Ref<engine::IGameInputState>& state);
  void OfferOrResume(bool isWaitingForSpin);
  void KeepItsCornerFree();
  void Pause();
  void FollowMode(bool isOn);
  std::uint32_t SpinsMade() const;
  bool IsToBeExplained();
  bool IsToBePrepared();
  bool DecidesAStage() const;
  void FollowBalance(std::int64_t balance);
  platform::Task<> Begin();

  platform::Ref<const AutoSpinConfiguration> _autoSpinConfiguration;
  platform::Ref<const AutoSpinConfiguration> _configurationOnceIntroduced;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Animator> _gainAnimator;
  platform::Weak<platform::Label> _gainText;
  platform::Weak<platform::Node> _stopArea;
  platform::Weak<platform::Button> _autoSpinButton;
  platform::Weak<platform::Node> _newSeal;
  platform::Weak<platform::Node> _hint;        // for who has spun a lot without it
  platform::Weak<platform::Node> _pauseHint;   // for who might stake the rest
  platform::Weak<platform::Node> _wantedSeal;  // it goes on by itself after the next spin
  platform::Weak<platform::Button> _spinButton;
  platform::Weak<YesCancelTaskWindow> _confirmWindow;
  std::int32_t _delayAfterGainClose = 850;  // milliseconds
  std::string _gainTextFormat = "<style=GoldOutlineClean>{0:N0}</style>";

  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<IMainGameStateController> _mainGameStateController;
  platform::Ptr<platform::SignalBus> _signalBus;
  platform::Ptr<GameSettingsController> _settings;
  platform::Ptr<NavBarContext> _navigationBar;
  platform::Ptr<engine::IAnalyticsEventProvider> _analytics;
  platform::Ptr<MultipleSpinsContext> _stake;
  platform::Ptr<const PlayerDataController> _playerData;
  platform::Ptr<const TutorialGlobalEvents> _reels;
  platform::Ptr<const SpinContext> _run;

  BooleanPlayerPrefField _isIntroduced{OfPlayer("HasSeenAutoSpin")};
  BooleanPlayerPrefField _isLearnt{OfPlayer("HasUsedAutoSpin")};
  platform::ReactiveProperty<bool> _isInAutoSpin{false};
  BooleanPlayerPrefField _isWanted{OfPlayer("WantsAutoSpin")};  // also while it pauses, and from visit to visit
  bool _waitsForATap = _isWanted.Value();                       // whoever has just come looks at the board first
  bool _isAtItsEnd = false;                                     // the run, unless a second chance is taken
  float _pausedAt = std::numeric_limits<float>::lowest();
  std::int64_t _lastBalance = 0;
  std::int64_t _gain = 0;
  std::int32_t _gainCount = 0;
  platform::Hold _eventSystemLock;
  platform::Hold _speedOverride;
  platform::Hold _corner;
};

// Whether the run is in that mode, for whoever isn't part of it. False where there is none.
bool IsInAutoSpin();

// Its text says <LUCK_AMOUNT> where the mode's bonus belongs.
class AutoSpinPopUp final : public YesCancelTaskWindow {
 public:
  void Inject(const VarnholdResourceProvider& resourceProvider) { _resourceProvider = resourceProvider; }
  static void Describe(platform::Description<AutoSpinPopUp>& type);

 private:
  void OnEnable() override;

  platform::Weak<platform::Label> _AutoSpinLongText;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
};

}  // namespace client
