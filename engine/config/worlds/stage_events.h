// What happens after a stage is completed.
#pragma once

#include "engine/foundations/assert_tool.h"

namespace engine {

class IStageEndEventMetadata : public platform::Object, public IGameIntegrityTestable {};

}  // namespace engine
