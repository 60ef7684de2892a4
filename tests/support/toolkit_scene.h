#pragma once

#include "client/utils/module.h"
#include "tests/support/small_scene.h"

namespace client {

inline void RegisterToolkit() {
  UtilsModule.RegisterTypes();
  UiModule.RegisterTypes();
}

// A small scene that may use all components of the game's screens.
struct ToolkitScene : platform::SmallScene {
  ToolkitScene() { RegisterToolkit(); }
};

}  // namespace client
