#include "client/infra/identity/module.h"

#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/user_card.h"
#include "client/infra/identity/external_ids.h"
#include "client/infra/identity/login_context.h"
#include "client/infra/identity/player_identity.h"
#include "platform/container/scope.h"
#include "platform/services/attribution.h"
#include "platform/services/sign_in.h"

namespace client {

void InstallIdentity(platform::Scope& scope) {
  scope.Register<PlatformIdManager>();
  scope.Register<FacebookIdManager>();
  scope.Register<PlayerIdentity>();
  scope.Register<LoginContext>();
}

}  // namespace client
