/*
 * Registers the input components, including the two empty ones that pointer handling looks for
 * from a node upwards.
 */
#include "platform/ui/input/module.h"

#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/input/slider.h"

namespace platform {

void RegisterInputComponents() {
  RegisterComponents<Button, Toggle, Slider, ScrollView, InputField, IgnoresInputLocks, TakesEarlyPresses>();
}

}  // namespace platform
