#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

class EntityGameComponentController;

// Called when a record is read. A record may have no components, but it must have a list, because other code relies on
// that.
void RefuseAbsentList(platform::Ptr<const EntityGameComponentController> components);

// Checks the rules for the components of symbols: different ids, at most one lock, and the rules of each component.
void AssertComponentsAreValid(const EntityGameComponentController& components, IAssertTool& assert,
                              platform::Ptr<const platform::Object> source);

void AssertHasOneLockAtMost(const EntityGameComponentController& components, IAssertTool& assert);

}  // namespace engine
