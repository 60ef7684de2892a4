#pragma once

#include "engine/model/entity/component_controller.h"

namespace engine {

// A number that an action notes on an entity and a value reads back later in the same spin.
struct TemporaryVariableState final : IComponentState {
  float Value = 0;
};

}  // namespace engine
