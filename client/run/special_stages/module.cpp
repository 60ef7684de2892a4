#include "client/utils/module.h"

#include "client/run/special_stages/display_window.h"
#include "client/run/special_stages/stage_icons.h"
#include "client/run/special_stages/toll_ahead.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunSpecialStagesModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<SpecialStageController, SpecialStageIconController, SpecialStageIconView,
                                   SpecialStageToolTipController, SpecialStageDisplayController,
                                   SpecialStageDisplayView, TollAhead>();
    }},
};

}  // namespace client
