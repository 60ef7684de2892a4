/*
 * Fills the global scope: the signal bus and the audio manager first, then one install function
 * after another, from analytics and content through the engine and the player's state to the
 * store, adverts and screens. The functions all receive the same scope, so what one of them
 * registers is there for the others. Player observers are appended at the very end, once the
 * features have had their turn.
 */
#include "client/analytics/module.h"
#include "client/infra/content/module.h"
#include "client/integration/mirrors/module.h"
#include "client/integration/module.h"
#include "client/liveops/module.h"
#include "client/notifications/module.h"
#include "client/reporting/module.h"
#include "client/screens/account/module.h"
#include "client/screens/chests/module.h"
#include "client/screens/connection/module.h"
#include "client/screens/equipment/module.h"
#include "client/screens/heroes/module.h"
#include "client/screens/item_info/module.h"
#include "client/screens/objectives/module.h"
#include "client/screens/offers/module.h"
#include "client/screens/progress_map/module.h"
#include "client/screens/quests/module.h"
#include "client/screens/reminders/module.h"
#include "client/screens/rewards/module.h"
#include "client/screens/season_pass/module.h"
#include "client/screens/shop/module.h"
#include "client/screens/tournament/module.h"
#include "client/screens/tournament_end/module.h"
#include "client/startup/composition.h"
#include "client/state/adverts/module.h"
#include "client/state/bars/module.h"
#include "client/state/chests/module.h"
#include "client/state/equipment/module.h"
#include "client/state/heroes/module.h"
#include "client/state/interstitials/module.h"
#include "client/state/quests/module.h"
#include "client/state/settings/module.h"
#include "client/state/shop/module.h"
#include "client/state/store/module.h"
#include "client/state/tournament/module.h"
#include "client/state/tutorial/module.h"
#include "client/state/unlocks/module.h"
#include "client/tutorial/module.h"
#include "client/ui/flights/module.h"
#include "client/ui/module.h"
#include "client/ui/rewards/module.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"

namespace client {

void InstallGlobal(platform::Scope& global) {
  // Start-up announces a new run on this bus with NewGameStartedSignal. It is registered before
  // any feature, so it's already in the scope when their install functions run.
  global.Register<platform::SignalBus>();
  global.Register<AudioLinkManager>();
  InstallAnalytics(global);

  // Content.
  InstallContent(global);

  // The engine, its store and the bridge to it.
  InstallEngine(global);

  // The player's mirror, and the state that depends on it.
  InstallPlayerMirror(global);
  InstallHeroes(global);
  InstallEquipment(global);
  InstallChests(global);
  InstallUnlocks(global);
  InstallSettings(global);
  InstallTutorialState(global);
  // Global, because the queue of the top bar is needed before a run's scene exists: start-up sets
  // the default items before it loads the scene Common.
  InstallBarRequests(global);
  InstallShopState(global);
  InstallTournamentState(global);
  InstallQuestState(global);

  // The store, adverts, live operations and reports.
  InstallStore(global);
  InstallAdverts(global);
  InstallInterstitials(global);
  InstallLiveOps(global);
  InstallReporting(global);

  // Screens.
  InstallToolkit(global);
  // The tutorial is installed in two parts: its state goes in with the player's state above, this
  // part with the screens. The tournament is divided in the same way.
  InstallTutorial(global);
  InstallItemPresentation(global);
  InstallFlights(global);
  InstallRewards(global);
  InstallChestScreens(global);
  InstallItemInformation(global);
  InstallProgressMapTab(global);
  InstallShopScreen(global);
  InstallEquipmentScreen(global);
  InstallConnectionScreens(global);
  // The global half of the notifications. InstallRun adds the other half, InstallNotifications, to
  // the scope of a run.
  InstallGlobalNotifications(global);
  InstallHeroCenterTab(global);
  InstallTournamentTab(global);
  InstallSeasonPassTab(global);
  InstallEarnedPrizes(global);
  InstallTournamentClaims(global);
  InstallAccountScreens(global);
  InstallReminders(global);
  InstallOffers(global);
  InstallObjectives(global);

  // Appending depends on order, because an observer may rely on those before it being up to date.
  // As the last call, it puts its observers behind any that the install functions above have
  // appended.
  AppendObservers(global);
}

}  // namespace client
