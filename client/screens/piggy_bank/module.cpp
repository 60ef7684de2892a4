/*
 * Registers the piggy bank's configuration and scene components, and appends its popup step to the
 * scope of a run.
 */
#include "client/utils/module.h"

#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/screens/piggy_bank/entrances.h"
#include "client/screens/piggy_bank/piggy_bank_popup.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope has internal linkage by default. The extern lets other source files
// refer to the module.
extern const Module ScreensPiggyBankModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<PiggyBankClientConfiguration>();
      platform::RegisterComponents<PiggyBankPopup, PiggyBankAnimatorState, PiggyBankShopItem,
                                   PiggyBankLobbyFloatingItem>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Append<IPopupStep, PiggyBankAutoPopupCoordinatorHandler>(); }},
};

}  // namespace client
