/*
 * Forwards the convenience overloads to the virtual ones, after looking up the cell from the
 * context's target or the board, or wrapping the id in references. They need a context whose
 * target or board is present.
 */
#include "engine/logic/spin/game_logic.h"

#include "engine/contracts/context.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

void IGameLogicController::AddValueGain(IGameSpinContext& context, std::int64_t value, bool logInHistory) {
  // A value of zero returns before the target is read. The overload that takes a cell is not
  // reached then.
  if (value != 0) AddValueGain(context, *context.Target()->Container, value, logInHistory);
}

void IGameLogicController::MultiplyGain(IGameSpinContext& context, float multiplier) {
  MultiplyGain(context, *context.Target()->Container, multiplier);
}

void IGameLogicController::MultiplyGain(IGameSpinContext& context, SimpleVector2Int position, float multiplier) {
  MultiplyGain(context, (*context.Board())[position], multiplier);
}

platform::Ptr<IEntityDecorator> IGameLogicController::CreateEntity(
    IGameSpinContext& context, const platform::Guid& toCreate, const std::optional<SimpleVector2Int>& spawnPosition) {
  return CreateEntity(context, SymbolMetadataReferences(toCreate), spawnPosition);
}

}  // namespace engine
