/*
 * Grows a run's board and keeps the inventory padded with enough slots for it. A size change is
 * first tested by CanBoardGrowToSize, then written to the run, passed on to the board of a running
 * spin, and followed by padding and an event. Removing a symbol ends in the same padding. The
 * class keeps no state of its own besides the reference to content, so the effects land in the
 * context's objects.
 */
#include "engine/logic/spin/game_board_controller.h"

#include <fmt/format.h>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/context.h"
#include "engine/model/board/board.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"
#include "engine/model/run/game.h"

namespace engine {

bool GameBoardController::CanBoardGrowToSize(const IGameContext& context, SimpleVector2Int boardSize,
                                             bool forceChange) const {
  if (boardSize.x <= 0 || boardSize.y <= 0) {
    throw platform::Exception(
        fmt::format("new board size is not positive. board x:{0} board y:{1}", boardSize.x, boardSize.y));
  }
  const Game& game = *context.Game();
  // Forcing does not lift this check. One smaller side is enough to refuse: from 5 by 4, a size of
  // 4 by 6 fails although it has more cells. An equal size is refused too, so it raises no event.
  if (boardSize == game.BoardSize || boardSize.x < game.BoardSize.x || boardSize.y < game.BoardSize.y) return false;
  return !game.MaxBoardSize || forceChange ||
         (boardSize.x <= game.MaxBoardSize->x && boardSize.y <= game.MaxBoardSize->y);
}

void GameBoardController::ChangeBoardSize(const IGameContext& context, SimpleVector2Int boardSize,
                                          bool forceChange) const {
  if (!CanBoardGrowToSize(context, boardSize, forceChange)) return;
  context.Game()->BoardSize = boardSize;
  if (const auto spin = context.AsSpinContext(); spin && spin->Board()) spin->Board()->GrowBoard(boardSize);
  // Must come after the new size is stored, because the minimum is computed from the run's
  // BoardSize.
  EnsureMinimumSymbolCount(context);
  if (const auto events = context.EventsContainer()) {
    events->Events.Add(platform::Make<BoardSizeChangedEvent>(UnknownEventSourceContext(), boardSize));
  }
}

SimpleVector2Int GameBoardController::GetCurrentStageBoardSize(const IGameContext& context) const {
  const WorldMetadata& world = WorldOf(context);
  const SimpleVector2Int limit = world.MaxOrDefaultBoardSize;
  const auto stage = static_cast<std::size_t>(context.Game()->StageData.StageMetaDataIndex);
  const SimpleVector2Int size = world.Stages().at(stage)->BoardSize.value_or(limit);
  // Each side is capped on its own: a stage size of 6 by 3 under a limit of 5 by 4 gives 5 by 3.
  return {std::min(size.x, limit.x), std::min(size.y, limit.y)};
}

void GameBoardController::RemoveSymbol(const IGameContext& context, const Symbol& toRemove) const {
  context.Game()->Inventory.RemoveSymbol(toRemove);
  EnsureMinimumSymbolCount(context);
}

void GameBoardController::RemoveSymbol(const IGameContext& context, InstanceId toRemove) const {
  if (const auto symbol = context.Game()->Inventory.GetSymbolByInstanceId(toRemove)) RemoveSymbol(context, *symbol);
}

std::int32_t GameBoardController::GetMinimumSymbolAmount(const IGameContext& context) const {
  const SimpleVector2Int size = context.Game()->BoardSize;
  return WorldOf(context).BoardSizeSymbolPadding + size.x * size.y;
}

void GameBoardController::EnsureMinimumSymbolCount(const IGameContext& context) const {
  Inventory& inventory = context.Game()->Inventory;
  // The difference is signed, so a surplus of slots gives a negative number and adds nothing. With
  // a padding of 3, a board of 5 by 4 needs 23 slots, and an inventory of 20 gets 3 more.
  for (auto missing = GetMinimumSymbolAmount(context) - std::ssize(inventory.Symbols()); missing > 0; --missing) {
    inventory.AddEmptySymbol();
  }
}

const WorldMetadata& GameBoardController::WorldOf(const IGameContext& context) const {
  return *_content.GetWorldById(context.Game()->WorldId);
}

}  // namespace engine
