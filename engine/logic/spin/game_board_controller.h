// Manages the size of a run's board and the slots of its inventory. An inventory always has more slots than the board
// has cells. Slots without a symbol are empty.
#pragma once

#include <cstdint>

#include "engine/model/entity/instance_id.h"
#include "engine/model/primitives/vector2.h"

namespace engine {

class GameMetadataController;
class IGameContext;
class Symbol;
class WorldMetadata;

class GameBoardController {
 public:
  explicit GameBoardController(const GameMetadataController& content) : _content(content) {}

  // A board never shrinks, and exceeds the run's limit only if the change is forced. Throws for a size that is not
  // positive.
  bool CanBoardGrowToSize(const IGameContext& context, SimpleVector2Int boardSize, bool forceChange) const;
  // During a spin, the spin's board grows too.
  void ChangeBoardSize(const IGameContext& context, SimpleVector2Int boardSize, bool forceChange) const;
  SimpleVector2Int GetCurrentStageBoardSize(const IGameContext& context) const;

  // This may destroy the symbol, unless the caller holds a reference to it.
  void RemoveSymbol(const IGameContext& context, const Symbol& toRemove) const;
  void RemoveSymbol(const IGameContext& context, InstanceId toRemove) const;

  std::int32_t GetMinimumSymbolAmount(const IGameContext& context) const;
  void EnsureMinimumSymbolCount(const IGameContext& context) const;

 private:
  const WorldMetadata& WorldOf(const IGameContext& context) const;

  const GameMetadataController& _content;
};

}  // namespace engine
