/*
 * Puts the request queues of the top bar and the navigation bar into the global scope, together
 * with the two classes whose holds lock or minimize the navigation bar.
 */
#include "client/utils/module.h"

#include "client/state/bars/return_back.h"

#include "client/state/bars/nav_bar_context.h"
#include "client/state/bars/top_bar_requests.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateBarsModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<TopBarRequestsQueueController>();
      global.Register<NavigationBarReturnBackHandler>();
      global.Register<MinimizeNavigationBarController>();
      global.Register<NavBarContext>();
    }},
};

}  // namespace client
