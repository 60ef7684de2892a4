/*
 * Describes the start-up module as a constant with two callbacks: one registers the settings type
 * and the scene components, the other appends observers to the global scope. The observers go in
 * group by group, from what the player owns to the data for outside services. An observer finds
 * those before it up to date, so a new one belongs after everything that it reads.
 */
#include "client/utils/module.h"

#include "client/analytics/analytics_handlers.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/service_settings.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/expiries.h"
#include "client/integration/mirrors/player_data.h"
#include "client/reporting/session_manager.h"
#include "client/startup/game_installer.h"
#include "client/startup/preloader.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/equipment/equipment_context.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/interstitials/interstitial_ads_context.h"
#include "client/state/liveops/player_state.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/retention_milestones.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tournament/tournament_context.h"
#include "client/state/unlocks/progression_map.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {
namespace {

// Folds over the comma operator, which runs from left to right, so the observers are appended in
// the order of the template arguments. With <A, B, C> the appends run A, B, C, just as they would
// in three separate calls.
template <class... Observers>
void AppendPlayerObservers(platform::Scope& global) {
  (global.Append<IPlayerObserver, Observers>(), ...);
}

}  // namespace

// A const at namespace scope is normally visible only in its own source file; extern makes this
// one reachable from others. The lambdas capture nothing, so the module holds no state.
extern const Module StartupModule = {
    .RegisterTypes{[] {
      platform::RegisterTypes<ServiceSettings>();
      platform::RegisterComponents<PreloaderSceneController, PreloaderSecondarySplashScreenController, GameInstaller>();
    }},
    // The observers of the engine's answers. Their order matters: each may use the ones before it, which are up to date
    // already.
    .InstallGlobal{[](platform::Scope& global) {
      // What the player owns.
      AppendPlayerObservers<DailyBonusClientModel, PermaItemShopController, HeroesData, GachaLevelContext,
                            EquipmentContext>(global);

      // The season.
      AppendPlayerObservers<SeasonPassContext>(global);

      // Things that expire.
      AppendPlayerObservers<BoosterClientData, PiggyBankClientData>(global);

      // The map of progress, quests, interstitials, the tournament, achievements, logins and their milestones.
      AppendPlayerObservers<PlayerProgressionMapContext, QuestsContentController, InterstitialAdsContext>(global);
      AppendPlayerObservers<TournamentContext, AchievementContext, ConsecutiveLoginContext>(global);
      // Stays behind ConsecutiveLoginContext, so that the milestones are handled when the logins
      // are up to date.
      AppendPlayerObservers<RetentionMilestoneRewardContext>(global);
      // TournamentContext is in two lists: above as an observer of the player, here as an observer
      // of the run. Its place in one list says nothing about its place in the other.
      global.Append<IRunObserver, TournamentContext>();

      // Data for outside services.
      AppendPlayerObservers<AnalyticsSessionManagerV2, KinoaVarnholdPlayerStateContext>(global);
    }},
};

}  // namespace client
