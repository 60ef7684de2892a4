// One spin, from choosing its seed to the next question of the run.
#include <fmt/format.h>

#include "engine/api/command_handler.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/random_provider.h"
#include "engine/logic/difficulty/dynamic_difficulty_service.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/logic/spin/deal_game_logic.h"
#include "engine/logic/spin/generation/tutorial_board_generator.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

namespace {

ResponseResultType PreSpinStateValidator(const GameCommand<SpinRequest>& command, const PreSpinInputState& state) {
  const std::int32_t investment = command.Request.SpinInvestment;
  const std::vector<std::int32_t>& options = state.SpinInvestmentOptions;
  // The emptiness test comes first because an empty list has no maximum. This block only logs; the
  // refusal itself follows below.
  if (!options.empty() && investment > std::ranges::max(options)) {
    command.Get<IDebug>().Log(fmt::format("Spin investment {0} is higher than the maximum allowed {1}", investment,
                                          std::ranges::max(options)),
                              DebugMessageType::Error);
  }
  // The amount must be listed, not merely below the maximum: with options 1, 3 and 5, a 2 is
  // refused.
  const bool canSpin = std::ranges::count(options, investment) > 0 && command.Game()->StageData.RemainingStageSpins > 0;
  return canSpin ? ResponseResultType::Ok : ResponseResultType::Fail;
}

void SpinCommandHandler(GameCommand<SpinRequest>& command, PreSpinInputState&, SpinResponse& response) {
  const auto& content = command.Get<GameMetadataController>();
  const std::int32_t investment = command.Request.SpinInvestment;
  Player& player = *command.Player();
  Game& game = *command.Game();
  GameStageData& stage = game.StageData;

  // Cleared before the board is generated, so that a bonus from earlier doesn't carry over into
  // this spin.
  game.PickerLuckData.BaseLuckBonus = 0;
  // Tournaments don't adapt the difficulty to the player.
  if (game.IsStandardGame(content)) {
    command.Get<IRandomProvider>().SetSeed(
        command.Get<DynamicDifficultyServiceV2>().DynamicDifficultySeedSelector(command));
  }
  // Needs the seed to be set already, as that decides the random draws from here on. The spin
  // number still has its old value at this point.
  const auto board =
      command.Get<BoardGeneratorServiceLocator>().GetBoardGenerator(command).GenerateBoard(command, investment);
  // One board counts as several spins: an investment of 3 takes the number from 4 to 7.
  stage.CurrentStageSpinNumber += investment;
  // Both snapshots must be taken before the evaluation, which works on this very board.
  response.PreSpinBoard = BoardDTO::Create(*board, player, content);
  response.PreSpinInventory = InventoryDTO::Create(game.Inventory, player, content);

  DealGameLogicController evaluation(command, *board, /*writeEvents=*/true);
  evaluation.Execute(response);
  // Stands after the events of Execute and before whatever EndSpin adds.
  response.Events.Add(platform::Make<SpinEndedEvent>());
  evaluation.EndSpin(response);
  command.Get<GameStateController>().ProcessPostSpinState(command);
  // Actions that ran without the spin's context have enlarged only the run's board.
  if (board->Size() != game.BoardSize) board->GrowBoard(game.BoardSize);
  // Comes last, so that the player sees the board after the post-spin step and any growth.
  response.PostSpinBoard = BoardDTO::Create(*board, player, content);
}

}  // namespace

Reply<SpinResponse> GameApi::Spin(SpinRequest request) {
  return GameCommandWrapper<SpinCommandHandler, PreSpinStateValidator>(_gameContainer, request);
}

}  // namespace engine
