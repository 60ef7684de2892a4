// Waits for a press of the spin button, asks the engine for the spin, and plays the answer on the board. The mirrors
// have the result at once, but the shown numbers change only as the spin is played.
#pragma once

#include <optional>

#include "client/run/machine/game_state_handler.h"
#include "engine/model/run/input_states.h"

namespace engine {
class IAnalyticsEventProvider;
struct SpinResponse;
}  // namespace engine

namespace platform {
class SignalBus;
}

namespace client {

class AnalyticsDataManagerV2;
class GameDataController;
class GameEngineBridge;
class HeroesData;
class IInGameNotificationCoordinator;
class MultipleSpinsContext;
class PlayerDataController;
class QuestsContentController;
class ScenesController;
class SlotItemsController;
class SlotMachine;
struct SlotSpinResult;
class SpinButtonController;
class SpinContext;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

class SpinGameStateHandler final : public GameStateHandler<engine::PreSpinInputState> {
 public:
  static constexpr float EndDelay = 0.2f;  // seconds of game time in which input stays locked after a spin

  // The services, in the order in which a spin uses them.
  struct Needs {
    MultipleSpinsContext& MultipleSpins;
    TutorialGlobalEvents& TutorialEvents;
    SpinButtonController& SpinButton;
    platform::SignalBus& Signals;
    AnalyticsDataManagerV2& AnalyticsData;
    engine::IAnalyticsEventProvider& Analytics;
    QuestsContentController& Quests;
    const ScenesController& Scenes;
    HeroesData& Heroes;
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    GameDataController& GameData;
    SpinContext& Spin;
    const VarnholdResourceProvider& Resources;
    SlotItemsController& SlotItems;
    SlotMachine& Machine;
    IInGameNotificationCoordinator& RunNotifications;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<InputState> Handle(InputState state) override;

  platform::ReadOnlyReactiveProperty<bool> IsWaitingForSpinClick() const { return _isWaitingForSpinClick; }
  // Ends the wait for the button. Handle then returns that state and sends no spin. Throws if the button has been
  // pressed already.
  void InterruptPreSpin(InputState nextInputState);

 private:
  // Returns false if it was interrupted.
  platform::Task<bool> WaitForPress(platform::Ref<engine::PreSpinInputState> state);
  platform::Task<InputState> Spin();
  platform::Task<> Play(platform::Ref<engine::SpinResponse> response, std::int32_t spinAmount);
  platform::Ref<SlotSpinResult> GenerateSlotSpinResult(const engine::SpinResponse& response, std::int32_t spinAmount);
  bool DidGetToStageCostThisSpin(const engine::SpinResponse& response) const;
  void HandleAnalytics();

  platform::Late<Needs> _needs;
  platform::ReactiveProperty<bool> _isWaitingForSpinClick{false};
  std::optional<platform::CancellationSource> _preSpinCancellationTokenSource;
  InputState _overridePreSpinInputState;
};

}  // namespace client
