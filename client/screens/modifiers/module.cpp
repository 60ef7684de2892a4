#include "client/screens/modifiers/module.h"

#include "client/screens/modifiers/stage_modifiers_popup.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterModifierScreens() {
  platform::RegisterComponents<StageModifiersScenePopupController, ModifiersContentSceneController,
                               ModifiersContentView, GameModifiersController>();
}

}  // namespace client
