/*
 * Registers the relic popup controller as a component type, so that scenes can contain it.
 */
#include "client/utils/module.h"

#include "client/screens/relic_popups/relic_popups.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensRelicPopupsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<RelicPopupSceneController>(); }},
};

}  // namespace client
