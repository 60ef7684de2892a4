/*
 * Adds the header's two components and the world's scenery to the types that the component system
 * knows, as the module's type registration step.
 */
#include "client/utils/module.h"

#include "client/run/panels/run_header.h"
#include "client/run/panels/world_scenery.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunPanelsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<SlotMachineUi, StageDataDisplay, WorldScenery>(); }},
};

}  // namespace client
