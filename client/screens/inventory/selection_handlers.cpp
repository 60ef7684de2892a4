/*
 * Turns a question of the engine into a popup, and the player's choice into the engine's next
 * input state. Handle leads through it: AskAsTheEngine translates the question, the popup waits
 * for the player, AnswerTheEngine sends the request, and the response updates the game data. A
 * null state is returned if there was nothing to choose from or the response isn't valid.
 */
#include "client/screens/inventory/selection_handlers.h"

#include <algorithm>

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/inventory/transitions.h"
#include "client/run/machine/transition_context.h"
#include "engine/dto/responses/run_responses.h"

namespace client {

using platform::As;
using platform::Ref;
using platform::Task;

namespace {

ShowConfirmationType PurposeOf(engine::ReplacementStrategyType strategy) {
  switch (strategy) {
    case engine::ReplacementStrategyType::UpgradeSymbol:
      return ShowConfirmationType::Upgrade;
    case engine::ReplacementStrategyType::RemoveOnly:
      return ShowConfirmationType::Remove;
    default:
      return ShowConfirmationType::Transform;
  }
}

}  // namespace

SelectFromInventoryModel AskAsTheEngine(const engine::IGameInputState& question) {
  // Tries the question to copy first. Whatever isn't one is taken for a replacement, as the
  // handler is declared for these two states only.
  if (const auto copy = As<const engine::DuplicateSymbolInstanceInputState>(question))
    return {ShowConfirmationType::Duplicate, 1, copy->EntityIds};
  const auto replacement = As<const engine::ReplaceSymbolsInputState>(question);
  SelectFromInventoryModel model{PurposeOf(replacement->ReplacementStrategyType), replacement->AmountToReplace};
  for (const engine::InstanceId id : replacement->SupportedEntityIds) model.Options.push_back(id);
  return model;
}

Task<Ref<const engine::BaseGameResponse>> AnswerTheEngine(GameEngineBridge& bridge,
                                                          const engine::IGameInputState& question,
                                                          std::vector<engine::InstanceId> chosen) {
  const auto replacement = As<const engine::ReplaceSymbolsInputState>(question);
  // A copy is asked for with an amount of 1, so the first id is the whole answer.
  if (!replacement) co_return co_await bridge.DuplicateSymbol(chosen.at(0));
  engine::ReplaceSymbolsRequest request;
  // Uses the satchel's order, in which the symbols are replaced. So each new symbol is shown in the place of the one
  // that it replaces.
  for (const engine::InstanceId id : replacement->SupportedEntityIds) {
    // Goes through the engine's ids and not the player's: with 4, 7 and 9 supported, and 9 chosen
    // before 4, the request has 4 and then 9.
    if (std::ranges::count(chosen, id) != 0) request.SymbolsToReplace.Add(id);
  }
  co_return co_await bridge.ReplaceSymbols(std::move(request));
}

Task<InputState> SymbolSelectionStateHandler::Handle(InputState state) {
  const auto replacement = state.As<const engine::ReplaceSymbolsInputState>();
  const bool isUpgrade =
      replacement && replacement->ReplacementStrategyType == engine::ReplacementStrategyType::UpgradeSymbol;
  // QuestionMarks may be null, so it is checked here and again after the response.
  if (_needs.QuestionMarks && isUpgrade && _needs.Transition.ShouldPlayTransitionAnimation())
    co_await _needs.QuestionMarks->HandleStageEndSymbolUpgradeReplace();

  // Builds the model only now, because the player may have removed symbols in the satchel while that screen was open.
  SelectFromInventoryModel model = AskAsTheEngine(*state);
  // If no options are left, the run waits for something else already.
  if (model.Options.empty()) co_return nullptr;
  const SelectedSymbols chosen = co_await ShowSymbolSelectionPopup(_needs.Scenes, std::move(model));
  const auto response = co_await AnswerTheEngine(_needs.Bridge, *state, *chosen);
  // Leaves before the game data is touched, so a refused choice changes nothing on the screen.
  if (!IsValidResponse(response->Result)) co_return nullptr;

  // Has to be created before SetNewGameData, while the spin context still has the satchel from
  // before the answer. It is then passed on to the question marks, which are handled after the
  // update.
  const InventoryTransitionCollector transitions(_needs.Spin);
  _needs.GameData.SetNewGameData(response->Game, response->Resources ? &*response->Resources : nullptr).Dispose();
  if (_needs.QuestionMarks) co_await _needs.QuestionMarks->TryHandleDelayQuestionMarkData(transitions);
  co_return response->InputState;
}

}  // namespace client
