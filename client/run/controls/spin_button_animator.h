// The looks of the spin button: one for when few spins are left, and another for when it opens a relic pick.
#pragma once

#include <optional>

#include "client/events/signals.h"
#include "client/run/machine/spin_button.h"
#include "client/ui/states/signal_button.h"

namespace platform {
class Animator;
}

namespace client {

class GameDataController;
class IMainGameStateController;
class IRelicSlotFocus;
class ScenesControllerTransitionContext;
class TutorialGlobalData;

class SpinSignalButton final : public SignalButton<SpinButtonClickedSignal> {};

class SpinButtonAnimatorController final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    SpinButtonController& SpinButton;
    TutorialGlobalData& Tutorial;
    platform::Ptr<IRelicSlotFocus> RelicSlots;
    IMainGameStateController& Loop;
    platform::SignalBus& Signals;
    ScenesControllerTransitionContext& Transition;
  };

  // How long the button ignores presses after it has become the relic button.
  static constexpr float SecondsOfOpening = 1.5f;

  void Inject(const Needs& needs) { _needs = needs; }
  static void Describe(platform::Description<SpinButtonAnimatorController>& type);

 private:
  void OnEnable() override;
  void ShowRemainingSpins();
  platform::Task<> CheckAndSetPreRelicAnimation(ButtonStateType state);
  platform::Task<> IgnorePressesWhileOpening();

  platform::Weak<platform::Animator> _animator;
  platform::Late<Needs> _needs;

  platform::DisposalList _relicSlotHightLightDisposables;
  std::optional<ButtonStateType> _lastKnownButtonStateType;
  platform::ReactiveProperty<bool> _isOpening{false};
};

// Hides its node unless the open run is a tournament's.
class ShowOnDailyChallengeOnly final : public platform::Component {
  void Awake() override;
};

}  // namespace client
