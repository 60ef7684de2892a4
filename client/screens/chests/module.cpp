/*
 * Makes the chest screens usable by the program: it registers their component types and puts a
 * PurchaseChestHandler into the global scope. A new component of these screens has to be added to
 * the list of types here.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/screens/chests/end_sequence.h"
#include "client/screens/chests/gatcha_blob.h"
#include "client/screens/chests/gatcha_reveal.h"
#include "client/screens/chests/gatcha_scene.h"
#include "client/screens/chests/level_popups.h"
#include "client/state/store/free_chest_controller.h"
#include "client/ui/chests/chest_confirm_popup.h"
#include "client/ui/chests/chest_contents.h"
#include "client/ui/chests/gacha_progress_bar.h"
#include "platform/scene/component_type.h"

namespace client {

// A const object at namespace scope is local to its file by default. The extern makes it visible
// to the linker.
extern const Module ScreensChestsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<GatchaSceneController, GatchaReveal, GatchaBlob, GachaEndInputSequence,
                                   GachaLevelPopup, GachaLevelInfoPopup, GachaLevelInfoView, GachaProgressBarController,
                                   ChestConfirmPopup>();
    }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<PurchaseChestHandler>(); }},
};

}  // namespace client
