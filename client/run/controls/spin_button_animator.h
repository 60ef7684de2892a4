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
  // How long the button ignores presses after it has become the relic button.
  static constexpr float SecondsOfOpening = 1.5f;

  void Inject(GameDataController& gameData, SpinButtonController& spinButton, TutorialGlobalData& tutorialData,
              platform::Ptr<IRelicSlotFocus> relicSlots, IMainGameStateController& mainGameStateController,
              platform::SignalBus& signalBus, ScenesControllerTransitionContext& transitionContext);
  static void Describe(platform::Description<SpinButtonAnimatorController>& type);

 private:
  void OnEnable() override;
  void ShowRemainingSpins();
  platform::Task<> CheckAndSetPreRelicAnimation(ButtonStateType state);
  platform::Task<> IgnorePressesWhileOpening();

  platform::Weak<platform::Animator> _animator;
  platform::Ptr<GameDataController> _gameData;
  platform::Ptr<SpinButtonController> _spinButtonController;
  platform::Ptr<TutorialGlobalData> _tutorialData;
  platform::Ptr<IRelicSlotFocus> _relicSlots;
  platform::Ptr<IMainGameStateController> _mainGameStateController;
  platform::Ptr<platform::SignalBus> _signalBus;
  platform::Ptr<ScenesControllerTransitionContext> _transitionContext;

  platform::DisposalList _relicSlotHightLightDisposables;
  std::optional<ButtonStateType> _lastKnownButtonStateType;
  platform::ReactiveProperty<bool> _isOpening{false};
};

// Hides its node unless the open run is a tournament's.
class ShowOnDailyChallengeOnly final : public platform::Component {
  void Awake() override;
};

}  // namespace client
