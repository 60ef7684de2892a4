// A mode in which the reels spin by themselves at the highest speed, until the player taps "Stop" or the run needs an
// answer. After a pick it goes on until the stage ends. The game offers it anew each time, and only if the stage is
// going well.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/ui/windows/task_window.h"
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
  struct Needs {
    GameDataController& GameData;
    IMainGameStateController& Loop;
    platform::SignalBus& Signals;
    GameSettingsController& Settings;
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::ReadOnlyReactiveProperty<bool> IsInAutoSpin() const { return _isInAutoSpin; }
  void ShowAutoSpinIfNeeded();
  // Ends when the gains are no longer on the screen.
  platform::Task<> StopAutoSpin();
  // Adds to the sum that is shown while the mode is on.
  void ShowAutoSpinGain(std::int64_t spinGain);

  static void Describe(platform::Description<AutoSpinController>& type);

 private:
  void Start() override;
  void Update() override;
  void FollowRun(const platform::Ref<engine::IGameInputState>& state);
  void GoOnAfterPick();
  void FollowMode(bool isOn);
  void FollowBalance(std::int64_t balance);
  void End();
  platform::Task<> AskPlayer();

  platform::Ref<const AutoSpinConfiguration> _autoSpinConfiguration;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Animator> _gainAnimator;
  platform::Weak<platform::Label> _gainText;
  platform::Weak<platform::Node> _stopArea;
  platform::Weak<platform::Button> _autoSpinButton;
  platform::Weak<platform::Button> _spinButton;
  platform::Weak<YesCancelTaskWindow> _confirmWindow;
  std::int32_t _delayAfterGainClose = 850;  // milliseconds
  std::string _gainTextFormat = "<style=GoldOutlineClean>{0:N0}</style>";

  platform::Late<Needs> _needs;

  platform::ReactiveProperty<bool> _isInAutoSpin{false};
  std::optional<std::int32_t> _stage;  // the stage in which the player has started it
  float _pausedAt = 0;
  std::int64_t _lastBalance = 0;
  std::int64_t _gain = 0;
  std::int32_t _gainCount = 0;
  platform::Hold _eventSystemLock;
  platform::Hold _speedOverride;
};

// Whether the run is in that mode. False if there is no run. For code outside of the run.
bool IsInAutoSpin();

// The text's placeholder <LUCK_AMOUNT> becomes the mode's bonus.
class AutoSpinPopUp final : public YesCancelTaskWindow {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<AutoSpinPopUp>& type);

 private:
  void OnEnable() override;

  platform::Weak<platform::Label> _AutoSpinLongText;
  platform::Late<Needs> _needs;
};

}  // namespace client
