#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

class EntityGameComponentController;

// For reading: a record may have no components, but everybody relies on its having a list of them.
void RefuseAbsentList(platform::Ptr<const EntityGameComponentController> components);

// What every symbol's components must keep to: ids of their own, one lock at most, and each one's own rules.
void AssertComponentsAreValid(const EntityGameComponentController& components, IAssertTool& assert,
                              platform::Ptr<const platform::Object> source);

void AssertHasOneLockAtMost(const EntityGameComponentController& components, IAssertTool& assert);

}  // namespace engine
