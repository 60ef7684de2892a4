#pragma once

#include "engine/model/entity/component.h"
#include "engine/model/entity/component_controller.h"

namespace engine {

// A number that actions store on an entity, so that values can read it later in the same spin. All items share it, so
// an item must set it before reading it.
struct TemporaryVariableState final : IComponentState {
  float Value = 0;
};

}  // namespace engine
