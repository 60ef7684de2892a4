#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/player_data.h"
#include "client/startup/composition.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/equipment/equipment_context.h"
#include "client/state/heroes/heroes_data.h"
#include "platform/container/scope.h"

namespace client {
namespace {

template <class... Observers>
void AppendPlayerObservers(platform::Scope& global) {
  (global.Append<IPlayerObserver, Observers>(), ...);
}

}  // namespace

// Each may rely on those before it being up to date.
void AppendObservers(platform::Scope& global) {
  // What the player has.
  AppendPlayerObservers<PermaItemShopController, HeroesData, GachaLevelContext, EquipmentContext>(global);

  // The season.

  // What runs out.
  AppendPlayerObservers<BoosterClientData, PiggyBankClientData>(global);

  // The map of progress, quests, interstitials, the tournament, achievements, logins and their milestones.

  // The session of analytics.
}

}  // namespace client
