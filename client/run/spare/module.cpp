/*
 * Holds the callback that registers the scene components for the display of a special stage, the
 * input highlighter and the window for a cleared world.
 */
#include "client/utils/module.h"

#include "client/run/spare/display_window.h"
#include "client/run/spare/input_state_highlighter.h"
#include "client/run/spare/level_definition.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunSpareModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<WorldClearedUi, SpecialStageDisplayController, SpecialStageDisplayView,
                                   InputStateHighLighter>();
    }},
};

}  // namespace client
