/*
 * Carries out the use of a relic: QuestionOf works out what the player has to choose, Use shows
 * that and activates the relic, and Answer passes the choice on to the engine. Each valid response
 * goes into the player's data before the next step. The input state reached last is handed to the
 * run's loop, which continues from there.
 */
#include "client/screens/item_info/relic_use.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/machine/game_state_handler.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/systems/unique/boost_from_inventory.h"
#include "engine/logic/systems/unique/copy_from_inventory.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/run/input_states.h"

namespace client {

using platform::Is;
using platform::Task;

// A relic with both components is treated as duplicating, since that is tested first. One with
// neither gives no question, and Use then activates it directly.
Task<std::optional<SelectFromInventoryModel>> RelicUse::QuestionOf(const EquipmentInstance& relic) const {
  const engine::RelicEntityMetadata& metadata = relic.Asset.Data();
  std::optional<SelectFromInventoryModel> question;
  if (GetComponents<engine::DuplicateSymbolFromInventoryComponent>(metadata, false)) {
    question = {.ShowConfirmationType = ShowConfirmationType::Duplicate,
                .Options = engine::GetDuplicableSymbols(_contexts.GetGameContext(nullptr, nullptr))};
  } else if (const auto boost = GetComponents<engine::BoostSymbolFromInventoryComponent>(metadata, false)) {
    // Only a constant provider names its booster before the relic is used. With another kind, Use
    // goes on without a choice.
    const auto booster = platform::As<const engine::ConstantBoosterProvider>(boost->BoostersToApply);
    if (!booster) co_return std::nullopt;
    const std::int32_t amount = co_await _metaBridge.GetEntityIntValueProvider(metadata, *boost->SymbolPicksToBoost);
    // The list has one booster for each pick: an amount of 2 gives the same id twice. The amount
    // mustn't be negative, as the cast would turn it into a huge size.
    question = AskWhomToBoost(_run, amount, std::vector(static_cast<std::size_t>(amount), booster->BoosterId));
  }
  if (question) question->CanCancelWithoutSelecting = true;
  co_return question;
}

Task<> RelicUse::Use(engine::InstanceId id) {
  const platform::Ref<const EquipmentInstance> relic = _run.GetEquipment(id);
  SelectedSymbols chosen;
  if (auto question = co_await QuestionOf(*relic)) {
    chosen = co_await ShowSymbolSelectionPopup(_scenes, std::move(*question));
    // The run may have moved on while the popup was open, so a choice counts only if the loop
    // still waits for a spin.
    if (!chosen || !_loop.IsWaitingForSpinClick().Value()) co_return;
  }
  // Taken after the popup, which needs the player's input. It lasts until this method ends, and so
  // covers both requests and the boost animations.
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  const auto answer = co_await _bridge.ActivateItem(id);
  // Leaves the player's data, the familiar relics and the loop as they were.
  if (!IsValidResponse(answer->Result)) co_return;
  _playerData.SetNewPlayerData(answer->Player, answer->Game);
  State next = answer->InputState;
  // Without a choice made beforehand, the engine's state goes to the loop unanswered. With one,
  // the relic becomes familiar even if the engine then refuses the answer.
  if (chosen) {
    _familiar.Add(relic->EquipmentMetaGuidId());
    next = co_await Answer(next, *std::move(chosen));
  }
  // What the relic asks otherwise comes in place of the spin that the run waits for.
  _loop.InterruptPreSpinInputState(next);
}

// A question that is refused its answer stays, and is put by the run's loop.
auto RelicUse::Answer(State question, std::vector<engine::InstanceId> chosen) -> Task<State> {
  // Duplicating takes one symbol, so only the first is sent. An empty choice would throw here.
  if (Is<engine::DuplicateSymbolInstanceInputState>(question)) {
    const auto response = co_await _bridge.DuplicateSymbol(chosen.at(0));
    if (!IsValidResponse(response->Result)) co_return question;
    _playerData.SetNewPlayerData(response->Player, response->Game);
    co_return response->InputState;
  }
  // A state of another kind is returned untouched, and the choice is dropped.
  if (!Is<engine::BoostSymbolInstancesInputState>(question)) co_return question;
  const auto response = co_await _bridge.BoostSymbolInstances({std::move(chosen)});
  if (!IsValidResponse(response->Result)) co_return question;
  _playerData.SetNewPlayerData(response->Player, response->Game);
  // The data is already up to date here, so the animations only show what has happened. They play
  // one after another, and the loop gets its next state after the last.
  for (const auto& [symbol, booster] : response->BoostedSymbols)
    co_await _boostFlow.ShowSymbolBoostAnimationOnBoardOrInventory(_run.GetSymbol(symbol), booster);
  co_return response->InputState;
}

}  // namespace client
