/*
 * Holds the callback that registers the scene components for the special stage icons, their
 * tooltip and the toll ahead.
 */
#include "client/utils/module.h"

#include "client/run/special_stages/stage_icons.h"
#include "client/run/special_stages/toll_ahead.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module RunSpecialStagesModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<SpecialStageController, SpecialStageIconController, SpecialStageIconView,
                                   SpecialStageToolTipController, TollAhead>();
    }},
};

}  // namespace client
