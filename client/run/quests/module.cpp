#include "client/utils/module.h"

#include "client/run/quests/level_definition.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunQuestsModule = {
    .RegisterTypes{[] { platform::RegisterComponents<WorldClearedUi>(); }},
};

}  // namespace client
