// The eight rays from the item to the edges of the board, one after the other and clockwise from the top. Nothing stops
// a ray. An item that is not on the board has none, which is logged.
#pragma once

#include "engine/logic/systems/board_patterns/board_pattern.h"

namespace engine {

class IDebug;

struct DepthFirstOutwardPatternComponent final : BaseActionWrapperComponent {
  static void Describe(platform::Description<DepthFirstOutwardPatternComponent>& type);
};

class DepthFirstOutwardPatternSystem final : public BoardPatternSystem<DepthFirstOutwardPatternComponent> {
 public:
  explicit DepthFirstOutwardPatternSystem(IDebug& debug) : _debug(debug) {}

 private:
  CellList GetCellsInPattern(IGameSpinContext& context, const DepthFirstOutwardPatternComponent& component) override;

  IDebug& _debug;
};

}  // namespace engine
