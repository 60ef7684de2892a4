// What happens between stages and at their ends: question marks, relic slots and the escaping goblin.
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
  // A fallback is drawn without this question, and what was eligible may have ceased to be. Any answer passes such a
  // one.
  const auto event = command.Get<GameMetadataController>().GetQuestionMarkEventById(state.QuestionMarkMetadataId);
  if (event && !event->HasEligibleOption(command)) return;
  command.Get<QuestionMarkEventService>().HandleQuestionMarkEventSelection(command, state, command.Request.ChosenIndex);
}

void RefuseSpecialEventPick(GameCommand<SpecialEventPickRequest>&, Ptr<IGameInputState>, SpecialEventPickResponse&) {
  throw platform::Exception("No special event of a run offers a pick");
}

void ProcessPreRelicPickStateCommandHandler(GameCommand<ProcessPreRelicPickStateRequest>& command,
                                            PreRelicPickInputState&, ProcessPreRelicPickStateResponse&) {
  const RelicPickerConfig& config = *command.Get<GameMetadataController>().GameConfig().RelicPickerConfig;
  // Before the first stage is completed this is the slot of the run's start.
  const auto slot = config.GetRelicSlotUnlockConfig(command.Game()->GameSessionData.StagesCompleted - 1);
  if (!slot) return command.Get<IDebug>().Log("No relic slot unlock config found for stage!", DebugMessageType::Error);
  try {
    command.Get<RelicPickService>().TryEnqueueRelicPicker(command, *slot);
  } catch (const EmptyEntityPoolException&) {
    // The run has the player's relics already, or other pickers hold them. The slot waits until the player gains more.
  }
}

void ExtendStageForEscapingLootGoblinCommandHandler(GameCommand<ExtendStageForEscapingLootGoblinRequest>& command,
                                                    LootGoblinEscapingInputState& state,
                                                    ExtendStageForEscapingLootGoblinResponse& response) {
  // The spins are paid for, whatever follows, and are there to catch the goblin even if the stage's cost is reached.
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
  // The offer has held back what the last spin led to.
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
