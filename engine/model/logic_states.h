// Some logic works only at certain times. For example, an action that needs the board doesn't work in a modifier that
// runs between spins. Tags on classes say when they run and when they can be used.
#pragma once

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

// Tags a modifier with the time at which its logic runs.
struct LogicStateAttribute {
  GameLogicStateType State;
};
// Tags an action, a condition or a value with the only time at which it can be used.
struct LogicConstraintAttribute {
  GameLogicStateType Constraint;
};

// Fails if an object inside `target` cannot be used at the time that a tag on an object around it gives.
void AssertLogicConstraints(IAssertTool& assert, const platform::Object& target);

}  // namespace engine
