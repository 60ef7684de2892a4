/*
 * Registers the component types of the out-of-spins popup with the platform, so that its scene can
 * contain them.
 */
#include "client/utils/module.h"

#include "client/screens/revive/out_of_spins.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensReviveModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<OutOfSpinsSceneController, OutOfSpinsView, ReviveOfferController>(); }},
};

}  // namespace client
