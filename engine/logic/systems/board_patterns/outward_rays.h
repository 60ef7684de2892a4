// The eight lines from the item to the edges of the board, one after the other, clockwise from the top. No symbol
// blocks a line. If the item is not on the board, that is logged and there are no lines.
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
