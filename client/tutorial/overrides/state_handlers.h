// What answers the engine's questions in the tutorial's world, in place of the usual handlers.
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

// Skips the pickers that the script names, unseen, and leaves the others to the usual handler.
class TutorialPickGameStateHandler final : public GameStateHandler<engine::EntityPickInputState> {
 public:
  TutorialPickGameStateHandler(PickGameStateHandler& usual, GameEngineBridge& bridge,
                               const PlayerDataController& playerData, GameDataController& gameData)
      : _pickGameStateHandler(usual), _bridge(bridge), _playerData(playerData), _gameData(gameData) {}

  // The script does this as it starts, and no picker comes before that.
  void AssignPickersToSkips(std::vector<TutorialStepKey> keys) { _pickersToSkips = std::move(keys); }
  bool IsToSkip() const;

  // Each pick before it is handled, skipped or not.
  platform::Observable<InputState> ShowPick() const { return _showPickObservable; }
  // Each that the player has answered, with the question that follows it.
  platform::Observable<std::pair<InputState, InputState>> Picked() const { return _picked; }

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<InputState> Skip();

  PickGameStateHandler& _pickGameStateHandler;
  GameEngineBridge& _bridge;
  const PlayerDataController& _playerData;
  GameDataController& _gameData;
  std::optional<std::vector<TutorialStepKey>> _pickersToSkips;
  platform::Subject<InputState> _showPickObservable;
  platform::Subject<std::pair<InputState, InputState>> _picked;
};

// The first run has no relic, and shows nothing. The second presents the first slot as new, and waits for a tap.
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

// There is no revive. A defeat earns a parcel of relics. That of the first run leads to the second, which begins with a
// pick of one; any other end leads to a normal run.
class TutorialGameOverInputStateHandler final : public GameStateHandler<engine::GameOverInputState> {
 public:
  struct Needs {
    const TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& Events;
    const PlayerDataController& PlayerData;
    const GameDataController& GameData;
    ScenesController& Scenes;
    const RunEndedModelFactory& EndModels;
    RunEnd& End;
    IGameController& Runs;
    Deliveries& Gifts;
  };

  explicit TutorialGameOverInputStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<> GiveTheParcel();

  const Needs _needs;
};

}  // namespace client
