#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

// A condition on the player's progress. Content with a locker is locked until the condition is met.
class IContentLocker : public platform::Object, public IGameIntegrityTestable {};

}  // namespace engine
