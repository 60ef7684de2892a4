/*
 * Builds the client's snapshot of a run. Create awaits the services' parts, fills in the rest from
 * the run, and lets CreateRvData ask both token controllers about adverts.
 */
#include "engine/logic/run/game_dto_factory.h"

#include "engine/dto/game_dto.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/model/events/collect_requests.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

platform::Task<platform::Ref<const GameDTO>> GameDtoFactory::Create(const IGameContext& context) const {
  if (!context.Game()) co_return nullptr;
  const auto dto = platform::Make<GameDTO>();
  // Awaited before the run's fields are read, so that they all come from after the suspension.
  dto->Enrichments = co_await _signalController.Collect(CollectEnrichmentDtosRequest(context));

  const Game& game = *context.Game();
  dto->WorldId = game.WorldId;
  dto->RunNumber = game.HeroRunNumber;
  dto->StageData = StageDataDTO::Create(_metadataController, context);
  dto->Inventory = InventoryDTO::Create(game.Inventory, *context.Player(), _metadataController);
  dto->BoardSize = game.BoardSize;
  dto->GameSessionData = GameSessionDataDTO::Create(game);
  dto->MetaResourcesAwarded = {&game, &game.MetaResourcesAwarded};
  dto->InGameRvData = CreateRvData(context);
  dto->LootGoblinDto = InGameLootGoblinDTO::Create(game.LootGoblinData);
  dto->GameStartTime = game.StartingTimeUtc;
  dto->GameLuckDto = GameLuckDTO::Create(game.GameLuckData);
  co_return dto;
}

// Reroll tokens are offered only at a picker that they could reroll.
InGameRvDataDTO GameDtoFactory::CreateRvData(const IGameContext& context) const {
  const auto picker = context.Game()->InputQueue.CurrentState().As<EntityPickInputState>();
  // The picker's price is the target: at a price of 3, a run with 2 tokens may be offered an
  // advert and one with 3 is not. Without a picker or a price the answer is false.
  return {
      .IsRemoveTokensRvAvailable = _removeEntityController.IsRemoveTokensRvAvailable(context),
      .IsRerollTokensRvAvailable = picker && picker->RerollPrice &&
                                   _rerollPickerController.IsRerollTokensRvAvailable(context, *picker->RerollPrice)};
}

}  // namespace engine
