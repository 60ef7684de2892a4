#pragma once

#include "client/ui/module.h"
#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {

// A small scene that may use all components of the game's screens.
struct ToolkitScene : platform::SmallScene {
  ToolkitScene() {
    RegisterClientUtilities();
    RegisterToolkit();
  }
};

}  // namespace client
