#pragma once

#include "engine/model/enumerations/run_types.h"

namespace engine {

// On a class of content, a component or an action: only what belongs to that hero may use it.
struct HeroSpecificAttribute {
  engine::HeroType HeroType;
};

}  // namespace engine
