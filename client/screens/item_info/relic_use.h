// Uses a relic that waits for the player's hand. The engine has no way back from the choice that follows. So that is
// made here before, and handed over with the use.
#pragma once

#include <optional>

#include "client/contracts/screens/symbol_selection.h"
#include "client/integration/mirrors/entity_instances.h"
#include "platform/async/lifetime.h"
#include "platform/core/ordered_map.h"

namespace engine {
class GameContextProvider;
class IGameInputState;
}  // namespace engine

namespace client {

class GameEngineBridge;
class IMainGameStateController;
class IMetaEngineBridge;
class ISymbolBoostFlow;
class PlayerDataController;

class RelicUse final : public platform::Scoped {
 public:
  RelicUse(const SpinContext& run, ScenesController& scenes, GameEngineBridge& bridge, IMetaEngineBridge& metaBridge,
           PlayerDataController& playerData, const engine::GameContextProvider& contexts, ISymbolBoostFlow& boostFlow,
           IMainGameStateController& loop)
      : _run(run),
        _scenes(scenes),
        _bridge(bridge),
        _metaBridge(metaBridge),
        _playerData(playerData),
        _contexts(contexts),
        _boostFlow(boostFlow),
        _loop(loop) {}

  // The player has made that choice before, and needn't read about it again.
  bool IsFamiliar(const EquipmentInstance& relic) const { return _familiar.Contains(relic.EquipmentMetaGuidId()); }
  // Nothing has changed if the player backs out.
  platform::Task<> Use(engine::InstanceId relic);

 private:
  using State = platform::Ref<engine::IGameInputState>;

  // Absent where the choice is left to chance, which has to draw first.
  platform::Task<std::optional<SelectFromInventoryModel>> QuestionOf(const EquipmentInstance& relic) const;
  platform::Task<State> Answer(State question, std::vector<engine::InstanceId> chosen);

  const SpinContext& _run;
  ScenesController& _scenes;
  GameEngineBridge& _bridge;
  IMetaEngineBridge& _metaBridge;
  PlayerDataController& _playerData;
  const engine::GameContextProvider& _contexts;
  ISymbolBoostFlow& _boostFlow;
  IMainGameStateController& _loop;
  platform::OrderedSet<platform::Guid> _familiar;
};

}  // namespace client
