#pragma once

#include "engine/model/enumerations/run_types.h"

namespace engine {

// Tags a component or an action that only entities of this hero may use.
struct HeroSpecificAttribute {
  engine::HeroType HeroType;
};

}  // namespace engine
