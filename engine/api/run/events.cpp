// Events between stages and at their ends: question marks, relic slots and the escaping goblin.
#include "engine/api/command_handler.h"
#include "engine/api/run/refusals.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/run/question_mark.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_flow.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/run/question_mark_service.h"
#include "engine/meta/rewards/premium_bundle_service.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Ptr;

namespace {

void QuestionMarkChoiceCommandHandler(GameCommand<QuestionMarkChoiceRequest>& command, QuestionMarkInputState& state,
                                      QuestionMarkChoiceResponse&) {
  // Fallback events don't need an eligible option, and options may have become impossible since. In that case any
  // answer is accepted.
  const auto event = command.Get<GameMetadataController>().GetQuestionMarkEventById(state.QuestionMarkMetadataId);
  if (!event->HasEligibleOption(command)) return;
  command.Get<QuestionMarkEventService>().HandleQuestionMarkEventSelection(command, state, command.Request.ChosenIndex);
}

void RefuseSpecialEventPick(GameCommand<SpecialEventPickRequest>&, Ptr<IGameInputState>, SpecialEventPickResponse&) {
  throw platform::Exception("No special event of a run offers a pick");
}

void ProcessPreRelicPickStateCommandHandler(GameCommand<ProcessPreRelicPickStateRequest>& command,
                                            PreRelicPickInputState&, ProcessPreRelicPickStateResponse&) {
  const RelicPickerConfig& config = *command.Get<GameMetadataController>().GameConfig().RelicPickerConfig;
  // Before the first stage is completed, this is the slot for the start of the run.
  const auto slot = config.GetRelicSlotUnlockConfig(command.Game()->GameSessionData.StagesCompleted - 1);
  if (!slot) return command.Get<IDebug>().Log("No relic slot unlock config found for stage!", DebugMessageType::Error);
  try {
    command.Get<RelicPickService>().TryEnqueueRelicPicker(command, *slot);
  } catch (const EmptyEntityPoolException&) {
    // All of the player's relics are in the run already, or offered in other pickers. The slot stays empty until the
    // player gets another relic.
  }
}

void ExtendStageForEscapingLootGoblinCommandHandler(GameCommand<ExtendStageForEscapingLootGoblinRequest>& command,
                                                    LootGoblinEscapingInputState& state,
                                                    ExtendStageForEscapingLootGoblinResponse& response) {
  // The player has paid for these spins, so they are always given. They can be used to catch the goblin even if the
  // stage's cost is reached.
  command.Game()->StageData.RemainingStageSpins += state.AmountOfSpinsToAdd;
  if (DidAchieveRentAmount(command)) command.Get<GameStateController>().AddPreSpinInputState(command);
  if (command.Request.IsBundleGiven) return;
  if (const auto bundle = command.Get<GameMetadataController>().GetPremiumShopBundleById(state.ExtendStageBundleId)) {
    response.RewardsFromBundle = command.Get<PremiumBundleService>().GiveBundleRewards(*command.Player(), *bundle);
  } else {
    command.Get<IDebug>().Log("Failed to buy premium bundle", DebugMessageType::Error);
    response.Result = ResponseResultType::Fail;
  }
}

void LetEscapingLootGoblinEscapeCommandHandler(GameCommand<LetEscapingLootGoblinEscapeRequest>& command,
                                               LootGoblinEscapingInputState& state,
                                               LetEscapingLootGoblinEscapeResponse&) {
  Game& game = *command.Game();
  game.LootGoblinData.reset();
  if (const auto goblin = game.Inventory.GetSymbolByInstanceId(state.LootGoblinInstanceId)) {
    game.Inventory.RemoveSymbol(goblin);
  } else {
    command.Get<IDebug>().Log("Loot goblin not found", DebugMessageType::Error);
  }
  // The offer was made before the end of the last spin was processed, so this happens now.
  command.Get<GameStateController>().ProcessPostSpinState(command);
}

}  // namespace

Reply<QuestionMarkChoiceResponse> GameApi::PerformQuestionMarkChoice(QuestionMarkChoiceRequest request) {
  return GameCommandWrapper<QuestionMarkChoiceCommandHandler>(_gameContainer, request);
}

Reply<SpecialEventPickResponse> GameApi::SpecialEventPick(SpecialEventPickRequest request) {
  return GameCommandWrapper<RefuseSpecialEventPick>(_gameContainer, request);
}

Reply<ProcessPreRelicPickStateResponse> GameApi::ProcessPreRelicPickState(ProcessPreRelicPickStateRequest request) {
  return GameCommandWrapper<ProcessPreRelicPickStateCommandHandler>(_gameContainer, request);
}

Reply<ExtendStageForEscapingLootGoblinResponse> GameApi::ExtendStageForEscapingLootGoblin(
    ExtendStageForEscapingLootGoblinRequest request) {
  return GameCommandWrapper<ExtendStageForEscapingLootGoblinCommandHandler>(_gameContainer, request);
}

Reply<LetEscapingLootGoblinEscapeResponse> GameApi::LetEscapingLootGoblinEscape(
    LetEscapingLootGoblinEscapeRequest request) {
  return GameCommandWrapper<LetEscapingLootGoblinEscapeCommandHandler>(_gameContainer, request);
}

}  // namespace engine
