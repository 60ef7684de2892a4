// The handlers of the engine's states in the tutorial's world. They replace the usual ones.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/tutorial/hooks/tutorial_helper.h"
#include "engine/model/run/input_states.h"
#include "platform/reactive/subject.h"

namespace platform {
class SignalBus;
}

namespace client {

class Deliveries;
class GameEngineBridge;
class IGameController;
class PickGameStateHandler;
class PreRelicInputStateHandler;
class RunEnd;
class RunEndedModelFactory;
class ScenesController;
class SpinButtonController;
class TutorialGlobalData;
class TutorialGlobalEvents;
class UnlockRelicSlotCoordinator;

// Skips the picks that the script has chosen, without showing them. The usual handler handles all others.
class TutorialPickGameStateHandler final : public GameStateHandler<engine::EntityPickInputState> {
 public:
  struct Needs {
    PickGameStateHandler& Usual;
    GameEngineBridge& Bridge;
    const PlayerDataController& PlayerData;
    GameDataController& GameData;
  };
  explicit TutorialPickGameStateHandler(const Needs& needs) : _needs(needs) {}

  // The script calls this when it starts, which is before the first pick.
  void AssignPickersToSkips(std::vector<TutorialStepKey> keys) { _pickersToSkips = std::move(keys); }
  bool IsToSkip() const;

  // Raised before each pick is handled, even if it is skipped.
  platform::Observable<InputState> ShowPick() const { return _showPickObservable; }
  // Raised after each pick that the player has answered, with the next state.
  platform::Observable<std::pair<InputState, InputState>> Picked() const { return _picked; }

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> Skip();

  const Needs _needs;
  std::optional<std::vector<TutorialStepKey>> _pickersToSkips;
  platform::Subject<InputState> _showPickObservable;
  platform::Subject<std::pair<InputState, InputState>> _picked;
};

// The first run has no relic, so nothing is shown. The second one shows the first slot as new and waits for a tap.
class TutorialPreRelicInputStateHandler final : public GameStateHandler<engine::PreRelicPickInputState> {
 public:
  struct Needs {
    PreRelicInputStateHandler& Usual;
    PlayerDataController& PlayerData;
    GameEngineBridge& Bridge;
    UnlockRelicSlotCoordinator& SlotUnlocks;
    SpinButtonController& SpinButton;
    platform::SignalBus& Signals;
  };
  explicit TutorialPreRelicInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> PresentTheFirstSlot();
  platform::Task<InputState> ProceedToNextInputState();

  const Needs _needs;
};

// In the tutorial there is no revive. Losing a run gives a chest of relics. After the first run the second one starts,
// with a pick of a relic. After any other end a normal run starts.
class TutorialGameOverInputStateHandler final : public GameStateHandler<engine::GameOverInputState> {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& TutorialEvents;
    const PlayerDataController& PlayerData;
    const GameDataController& GameData;
    ScenesController& Scenes;
    const RunEndedModelFactory& EndModels;
    RunEnd& End;
    IGameController& Runs;
    client::Deliveries& Deliveries;
  };
  explicit TutorialGameOverInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<> GiveTheParcel();

  const Needs _needs;
};

}  // namespace client
