// The popup in which the player chooses among the symbols of the open run.
#pragma once

#include <optional>
#include <string>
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
  // They have had their turn in an earlier choice and can't be chosen again, but keep their places among the others: a
  // hasty finger hits what it has seen there.
  std::vector<engine::InstanceId> Served = {};
  bool CanSelectPartialAmount = false;  // but one at least
  bool CanCancelWithoutSelecting = false;
  // What the chosen will get, the first chosen the first. Empty where chance decides that afterwards.
  std::vector<platform::Guid> BoosterIds = {};
  // In place of what is going to happen, which the button says, too.
  std::string Title = {};
  // In content's notation, in place of the usual sentence.
  std::string Description = {};
  std::vector<std::string> Lost = {};  // the names of those who have just left
  // Chance puts another in each one's place, a step rarer.
  bool MakeWayForRarer = false;
  // On the button, and above it.
  std::string Price = {};
  std::string Purse = {};
};

// In the order in which they were chosen; nothing if the player has cancelled.
using SelectedSymbols = std::optional<std::vector<engine::InstanceId>>;

platform::Task<SelectedSymbols> ShowSymbolSelectionPopup(ScenesController& scenes, SelectFromInventoryModel model);

// What the engine asks when symbols are to be copied or replaced: in the popup's words, and with its answer.
SelectFromInventoryModel AskAsTheEngine(const engine::IGameInputState& question);
platform::Task<platform::Ref<const engine::BaseGameResponse>> AnswerTheEngine(GameEngineBridge& bridge,
                                                                              const engine::IGameInputState& question,
                                                                              std::vector<engine::InstanceId> chosen);

// The same popup, for who may ask again: it stays from one question to the next.
class ISymbolSelection {
 public:
  virtual platform::Task<SelectedSymbols> Ask(SelectFromInventoryModel model) = 0;
  virtual platform::Task<> Close() = 0;

 protected:
  virtual ~ISymbolSelection() = default;
};

platform::Task<platform::Weak<ISymbolSelection>> OpenSymbolSelection(ScenesController& scenes);

// The options for a boost: those that can take a booster and have none yet.
std::vector<engine::InstanceId> GetBoostableSymbols(const SpinContext& spinContext);
// Who of them gets one. Those that have theirs are seen, too.
SelectFromInventoryModel AskWhomToBoost(const SpinContext& spinContext, std::int32_t amount,
                                        std::vector<platform::Guid> boosterIds);

}  // namespace client
