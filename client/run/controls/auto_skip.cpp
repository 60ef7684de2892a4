#include "client/run/controls/auto_skip.h"

#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/controls/auto_spin.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/scenes.h"

namespace client {

bool IsSkippableSymbolPick(const engine::IGameInputState& state) {
  const auto* const pick = dynamic_cast<const engine::EntityPickInputState*>(&state);
  return pick && pick->PickMetadata->IsSkippable && pick->PickMetadata->EntityType() == engine::EntityType::Symbol;
}

AutoSkipPickHandler::AutoSkipPickHandler(platform::Scene& run, GameEngineBridge& bridge,
                                         PlayerDataController& playerData)
    : _autoSpin(run.Find<AutoSpinController>()), _bridge(bridge), _playerData(playerData) {}

bool AutoSkipPickHandler::Handles(const engine::IGameInputState& state) const {
  return _autoSpin->IsInAutoSpin().Value() && IsSkippableSymbolPick(state);
}

platform::Task<InputState> AutoSkipPickHandler::Handle(InputState) {
  const auto response = co_await _bridge.PickEntity({engine::PickActionType::AutoSkip});
  if (!IsValidResponse(response->Result, OnRefusal::KeepQuiet)) co_return nullptr;
  _playerData.SetNewPlayerData(response->Player, response->Game);
  co_return response->InputState;
}

}  // namespace client
