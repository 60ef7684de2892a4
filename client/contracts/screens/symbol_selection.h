// The popup in which the player chooses among the symbols of the open run.
#pragma once

#include <optional>
#include <vector>

#include "client/contracts/screens/entity_info.h"
#include "engine/model/entity/instance_id.h"
#include "platform/core/guid.h"

namespace engine {
struct BaseGameResponse;
class IGameInputState;
}  // namespace engine

namespace client {

class GameEngineBridge;
class SpinContext;

struct SelectFromInventoryModel {
  client::ShowConfirmationType ShowConfirmationType{};
  std::int32_t SelectionAmount = 1;
  std::vector<engine::InstanceId> Options = {};
  bool CanSelectPartialAmount = false;  // the player may choose fewer symbols, but at least one
  bool CanCancelWithoutSelecting = false;
  // The boosters for the chosen symbols, in the order of choosing. Empty if the engine draws them afterwards.
  std::vector<platform::Guid> BoosterIds = {};
};

// Ordered as the player chose them. Absent if the player has cancelled.
using SelectedSymbols = std::optional<std::vector<engine::InstanceId>>;

platform::Task<SelectedSymbols> ShowSymbolSelectionPopup(ScenesController& scenes, SelectFromInventoryModel model);

// Translates the engine's question about copying or replacing symbols into a model for the popup. AnswerTheEngine then
// sends the player's choice.
SelectFromInventoryModel AskAsTheEngine(const engine::IGameInputState& question);
platform::Task<platform::Ref<const engine::BaseGameResponse>> AnswerTheEngine(GameEngineBridge& bridge,
                                                                              const engine::IGameInputState& question,
                                                                              std::vector<engine::InstanceId> chosen);

// All symbols that can take a booster and have none yet.
std::vector<engine::InstanceId> GetBoostableSymbols(const SpinContext& spinContext);

}  // namespace client
