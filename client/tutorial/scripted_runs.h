// Leads a run in the tutorial's world by the script. Before the run's loop asks anything, it plays the lines of that
// moment; so it keeps no place of its own, and goes on wherever a closed game is opened again.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "client/tutorial/script.h"
#include "platform/scene/component.h"

namespace platform {
class SignalBus;
}

namespace client {

class DescriptionTextContext;
class GameDataController;
class GameEngineBridge;
class IEquipmentContext;
class IGameController;
class IMetaEngineBridge;
class PlayerDataController;
class RunEndedModelFactory;
class ScenesController;
class TutorialGlobalData;
class TutorialGlobalEvents;
class VarnholdResourceProvider;

class ScriptedRuns final : public platform::Component {
 public:
  struct Needs {
    TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& Events;
    GameDataController& GameData;
    PlayerDataController& PlayerData;
    const IMainGameStateController& Loop;
    const VarnholdResourceProvider& Resources;
    DescriptionTextContext& Descriptions;
    platform::SignalBus& Signals;
    ScenesController& Scenes;
    IMetaEngineBridge& MetaBridge;
    IGameController& Runs;
    const RunEndedModelFactory& EndModels;
    const IEquipmentContext& Relics;
  };

  void Inject(const Needs& needs) { _needs.emplace(needs); }

  // In place of a revive: after the first run a chest, and the second.
  platform::Task<> HandleGameOver();

 private:
  void Awake() override;
  std::int64_t RunNumber() const;
  TutorialMoment Now() const;
  platform::Task<> PlayLinesOfTheMoment();
  platform::Task<> Play(const TutorialLine& line);
  // "option2"; empty if the picker doesn't offer it.
  std::string CardOf(std::string_view file) const;
  platform::Task<> UntilTheBoardIsInView() const;
  platform::Task<> GiveConsolationChest();

  std::optional<Needs> _needs;
  platform::Hold _pointing;
};

// Every stage ends in a pick, which would upset the script's sums: it is the only one that may be skipped, and is.
class TutorialPickGameStateHandler final : public IGameStateHandler {
 public:
  TutorialPickGameStateHandler(GameDataController& gameData, GameEngineBridge& bridge)
      : _gameData(gameData), _bridge(bridge) {}

  bool Handles(const engine::IGameInputState& state) const override;
  platform::Task<InputState> Handle(InputState state) override;

 private:
  GameDataController& _gameData;
  GameEngineBridge& _bridge;
};

// Takes the end of a run in the tutorial's world from the usual handler.
class TutorialGameOverInputStateHandler final : public IGameStateHandler {
 public:
  explicit TutorialGameOverInputStateHandler(const GameDataController& gameData) : _gameData(gameData) {}

  bool Handles(const engine::IGameInputState& state) const override;
  platform::Task<InputState> Handle(InputState state) override;

 private:
  const GameDataController& _gameData;
};

}  // namespace client
