#include "client/screens/inventory/selection_handlers.h"

#include <algorithm>

#include "client/contracts/run/question_mark_follow_up.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/run/inventory/transitions.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"

namespace client {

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

Task<InputState> SymbolSelectionStateHandler::Handle(InputState state) {
  const auto duplication = state.As<const engine::DuplicateSymbolInstanceInputState>();
  const Response response =
      co_await (duplication ? Duplicate(duplication) : Replace(state.As<const engine::ReplaceSymbolsInputState>()));
  if (!response || !IsValidResponse(response->Result)) co_return nullptr;

  const InventoryTransitionCollector transitions(_spinContext);
  _gameData.SetNewGameData(response->Game, response->Resources ? &*response->Resources : nullptr).Dispose();
  if (_questionMarks) co_await _questionMarks->TryHandleDelayQuestionMarkData(transitions);
  co_return response->InputState;
}

auto SymbolSelectionStateHandler::Duplicate(Ref<const engine::DuplicateSymbolInstanceInputState> state)
    -> Task<Response> {
  if (state->EntityIds.empty()) co_return nullptr;
  const SelectedSymbols chosen =
      co_await ShowSymbolSelectionPopup(_scenes, {ShowConfirmationType::Duplicate, 1, state->EntityIds});
  co_return co_await _engineBridge.DuplicateSymbol(chosen.value().at(0));
}

bool SymbolSelectionStateHandler::IsBroughtByTheRoad() const {
  if (!_gameData.IsBetweenStages()) return false;
  const std::int64_t paid = _gameData.StagesCompleted() - 1;
  const auto stage = _resourceProvider.GetWorld(_gameData.WorldId()).StageAt(paid);
  return stage && platform::Is<const engine::ReplaceSymbolsStageEndEventMetadata>(stage->EndEvent);
}

auto SymbolSelectionStateHandler::Replace(Ref<const engine::ReplaceSymbolsInputState> state) -> Task<Response> {
  if (state->SupportedEntityIds.IsEmpty()) co_return nullptr;
  SelectFromInventoryModel model{PurposeOf(state->ReplacementStrategyType), state->AmountToReplace};
  // Nobody else has told why.
  if (model.ShowConfirmationType == ShowConfirmationType::Upgrade && IsBroughtByTheRoad()) {
    const QuestionMarkAsset& story = _resourceProvider.StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset();
    model.Title = story.Name();
    model.Description = story.QuestionMarkDescription();
  }
  model.MakeWayForRarer = state->ReplacementStrategyType == engine::ReplacementStrategyType::RandomWithBumpedRarity;
  for (const engine::InstanceId id : state->SupportedEntityIds) model.Options.push_back(id);
  const SelectedSymbols chosen = co_await ShowSymbolSelectionPopup(_scenes, std::move(model));
  engine::ReplaceSymbolsRequest request;
  // In the satchel's order, in which they leave it: so each newcomer is shown in the place of whom it replaces.
  for (const engine::InstanceId id : state->SupportedEntityIds) {
    if (std::ranges::count(*chosen, id) != 0) request.SymbolsToReplace.Add(id);
  }
  co_return co_await _engineBridge.ReplaceSymbols(std::move(request));
}

}  // namespace client
