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
  bool CanSelectPartialAmount = false;  // but one at least
  bool CanCancelWithoutSelecting = false;
  // What the chosen will get, the first chosen the first. Empty where chance decides that afterwards.
  std::vector<platform::Guid> BoosterIds = {};
};

// In the order in which they were chosen; nothing if the player has cancelled.
using SelectedSymbols = std::optional<std::vector<engine::InstanceId>>;

platform::Task<SelectedSymbols> ShowSymbolSelectionPopup(ScenesController& scenes, SelectFromInventoryModel model);

// What the engine asks when symbols are to be copied or replaced: in the popup's words, and with its answer.
SelectFromInventoryModel AskAsTheEngine(const engine::IGameInputState& question);
platform::Task<platform::Ref<const engine::BaseGameResponse>> AnswerTheEngine(GameEngineBridge& bridge,
                                                                              const engine::IGameInputState& question,
                                                                              std::vector<engine::InstanceId> chosen);

// The options for a boost: those that can take a booster and have none yet.
std::vector<engine::InstanceId> GetBoostableSymbols(const SpinContext& spinContext);

}  // namespace client
