#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

// A condition of content on the player's progress: until it is met, what carries it stays locked.
class IContentLocker : public platform::Object, public IGameIntegrityTestable {};

}  // namespace engine
