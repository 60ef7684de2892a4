/*
 * Registers the two account managers and the two classes that take references to them in the
 * global scope.
 */
#include "client/utils/module.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/infra/identity/external_ids.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/identity/player_identity.h"
#include "platform/container/scope.h"
#include "platform/services/attribution.h"
#include "platform/services/sign_in.h"

namespace client {

// Without `extern`, a const object at namespace scope would by itself be visible only in this
// file.
extern const Module InfraIdentityModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<PlatformIdManager>();
      global.Register<FacebookIdManager>();
      global.Register<PlayerIdentity>();
      global.Register<LoginContext>();
    }},
};

}  // namespace client
