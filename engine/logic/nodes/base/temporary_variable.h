#pragma once

#include "engine/model/entity/component.h"
#include "engine/model/entity/component_controller.h"

namespace engine {

// One number that actions note on an entity, for values to read back later in the same spin. All items share it, so
// whoever reckons with it first sets it.
struct TemporaryVariableState final : IComponentState {
  float Value = 0;
};

}  // namespace engine
