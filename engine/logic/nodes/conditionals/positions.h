// Conditions on where the source and the target are on the board. Row 0 is at the top. They are false for relics, which
// have no position.
#pragma once

#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/primitives/vector2.h"

namespace engine {

// Compares the source's position with the target's, at any distance. Throws unless there are both.
struct BaseRelativePositionConditional : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const final;
  virtual bool Holds(SimpleVector2Int source, SimpleVector2Int target) const = 0;
};

struct IsAboveOtherConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.y < target.y; }
  static void Describe(platform::Description<IsAboveOtherConditional>& type);
};

struct IsBelowOtherConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.y > target.y; }
  static void Describe(platform::Description<IsBelowOtherConditional>& type);
};

struct IsToTheLeftConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.x < target.x; }
  static void Describe(platform::Description<IsToTheLeftConditional>& type);
};

struct IsToTheRightConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.x > target.x; }
  static void Describe(platform::Description<IsToTheRightConditional>& type);
};

struct IsSameRowConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.y == target.y; }
  static void Describe(platform::Description<IsSameRowConditional>& type);
};

struct IsSameColumnConditional final : BaseRelativePositionConditional {
  bool Holds(SimpleVector2Int source, SimpleVector2Int target) const override { return source.x == target.x; }
  static void Describe(platform::Description<IsSameColumnConditional>& type);
};

// Diagonal neighbours count. A cell is not adjacent to itself.
struct IsAdjacentToConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsAdjacentToConditional>& type);
};

// Looks at the target.
struct IsInCornerConditional final : BaseConditional {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsInCornerConditional>& type);
};

// Whether the target is connected to enough symbols of its type.
struct IsPartOfSeriesConditional final : BaseConditional {
  platform::Ref<const IValueProvider<std::int32_t>> MinSeriesLength = Constant(3);
  bool AllowWildSymbols = false;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<IsPartOfSeriesConditional>& type);
};

}  // namespace engine
