// Some logic works only at certain times: an action that needs the board makes no sense in a modifier that runs between
// spins. Classes say by tags when they run and when they can be used.
#pragma once

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

// On a run modifier: when its logic runs.
struct LogicStateAttribute {
  GameLogicStateType State;
};
// On an action, a condition or a value provider: the only time at which it may be used.
struct LogicConstraintAttribute {
  GameLogicStateType Constraint;
};

// Fails when something that `target` is made of cannot be used at a time that was declared on the way to it.
void AssertLogicConstraints(IAssertTool& assert, const platform::Object& target);

}  // namespace engine
