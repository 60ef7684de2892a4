#include "client/screens/piggy_bank/module.h"

#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/notifications.h"
#include "client/screens/piggy_bank/entrances.h"
#include "client/screens/piggy_bank/piggy_bank_popup.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterPiggyBankScreens() {
  platform::RegisterTypes<PiggyBankClientConfiguration>();
  platform::RegisterComponents<PiggyBankPopup, PiggyBankAnimatorState, PiggyBankShopItem, PiggyBankLobbyFloatingItem>();
}

void InstallPiggyBankStep(platform::Scope& run) { run.Append<IPopupStep, PiggyBankAutoPopupCoordinatorHandler>(); }

}  // namespace client
