/*
 * Turns the end of a completed stage into the next question for the player. HandleStageEnd finds
 * the stage that was just completed and passes its end event to the service for that type, and
 * that service puts the question into the game's input queue. The replacement of symbols is
 * handled here as well, with a picker as the substitute when too few symbols qualify.
 * BuildFallbackPicker is shared with the check of waiting questions, so both offer the same
 * substitute.
 */
#include "engine/logic/run/stage_end_events.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/foundations/debug.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/pickers/picker_factory.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::As;
using platform::Is;

// The metadata must have a fallback picker, since value() throws on an empty optional.
platform::Ref<const EntityPickEventMetadata> BuildFallbackPicker(const IGameContext& context,
                                                                 const ReplaceSymbolsStageEndEventMetadata& metadata) {
  return EntityPickEventMetadataBuilderFactory::FromProxy(metadata.FallBackPicker.value(), context).Build(context);
}

void ReplaceSymbolsService::TryEnqueueReplaceSymbolsInputState(const IGameContext& context,
                                                               const ReplaceSymbolsStageEndEventMetadata& metadata) {
  const std::vector<InstanceId> eligible = GetEligibleSymbols(context, metadata.ReplacementStrategyType);
  platform::Ref<IGameInputState> state;
  // All or nothing: to replace 3 symbols, 3 must be eligible. With only 2, the player gets the
  // picker instead of a smaller replacement.
  if (std::ssize(eligible) < metadata.NumberOfSymbolsToReplace) {
    state = _pickerFactory.Create(context, BuildFallbackPicker(context, metadata));
  } else {
    state = platform::Make<ReplaceSymbolsInputState>(eligible, metadata.NumberOfSymbolsToReplace,
                                                     metadata.ReplacementStrategyType);
  }
  context.Game()->InputQueue.AddNewInputState(state, /*isFirst=*/false);
}

void StageEndEventController::HandleStageEnd(const IGameContext& context) {
  const Game& game = *context.Game();
  const WorldMetadata& world = *_content.GetWorldById(game.WorldId);
  // StagesCompleted already includes this stage, so 1 means index 0. In a world of 10 stages, a
  // run with 12 completed gets min(12, 10) - 1 = 9, so the last stage's end event repeats from
  // then on.
  const std::int64_t index =
      std::min<std::int64_t>(game.GameSessionData.StagesCompleted, std::ssize(world.Stages())) - 1;
  const auto stage = world.StageAt(index);
  if (!stage) {
    _debug.Log(fmt::format("Invalid world or stage index received at stage end, stage: {0} worldId: {1}!", index,
                           game.WorldId.ToString()),
               DebugMessageType::Error);
    return;
  }

  const auto& event = stage->EndEvent;
  // This tests for a base class, so every kind of entity pick takes this branch. The event may be
  // null, in which case it falls through to the log entry at the end.
  if (const auto pick = As<const BaseEntityPickStageEndEventMetadata>(event)) {
    _entityPickController.CreateAndEnqueueEntityPickStageEndEvent(*pick, context);
  } else if (Is<QuestionMarkStageEndEventMetadata>(event)) {
    _questionMarkService.StartNewQuestionMarkEvent(context);
  } else if (Is<InGameShopStageEndEventMetadata>(event)) {
    _shopService.SetInGameShopInputState(context, /*rerolledAmount=*/0, /*rvWatchedAmount=*/0, /*updatedAmount=*/0);
  } else if (const auto replacement = As<const ReplaceSymbolsStageEndEventMetadata>(event)) {
    _replaceSymbolsService.TryEnqueueReplaceSymbolsInputState(context, *replacement);
  } else {
    _debug.Log(fmt::format("Unhandled stage end event type: {0}", event ? event->ToString() : "none"),
               DebugMessageType::Error);
  }
}

}  // namespace engine
