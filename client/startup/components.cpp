/*
 * Makes the types of the whole client known to the platform, folder by folder, so that assets and
 * scenes can refer to them. RegisterGameComponents does this in one pass, mostly through one
 * function per folder, and has to run before the first asset or scene that uses such a type is
 * loaded. It doesn't decide the order in which services are initialised, which follows the Modules
 * table in composition.cpp.
 */
#include "client/analytics/module.h"
#include "client/console/module.h"
#include "client/contracts/service_settings.h"
#include "client/infra/conditions/conditions.h"
#include "client/infra/content/module.h"
#include "client/integration/module.h"
#include "client/liveops/module.h"
#include "client/notifications/module.h"
#include "client/reporting/module.h"
#include "client/run/animation/module.h"
#include "client/run/board/module.h"
#include "client/run/controls/module.h"
#include "client/run/gains/module.h"
#include "client/run/goblin/module.h"
#include "client/run/jackpot/module.h"
#include "client/run/loop/module.h"
#include "client/run/machine/module.h"
#include "client/run/panels/run_header.h"
#include "client/run/quests/level_definition.h"
#include "client/run/relics/module.h"
#include "client/run/shop_currency/module.h"
#include "client/run/special_stages/module.h"
#include "client/run/stage/module.h"
#include "client/screens/account/module.h"
#include "client/screens/achievements/module.h"
#include "client/screens/bars/module.h"
#include "client/screens/boosters/module.h"
#include "client/screens/chests/module.h"
#include "client/screens/connection/module.h"
#include "client/screens/daily_rewards/module.h"
#include "client/screens/equipment/module.h"
#include "client/screens/hero_unlocked/module.h"
#include "client/screens/heroes/module.h"
#include "client/screens/inventory/module.h"
#include "client/screens/item_info/module.h"
#include "client/screens/level_up/module.h"
#include "client/screens/library/module.h"
#include "client/screens/login_streak/module.h"
#include "client/screens/mid_run_shop/module.h"
#include "client/screens/modifiers/module.h"
#include "client/screens/objectives/module.h"
#include "client/screens/offers/module.h"
#include "client/screens/owed_rewards/module.h"
#include "client/screens/picker/module.h"
#include "client/screens/piggy_bank/module.h"
#include "client/screens/progress_map/module.h"
#include "client/screens/question_mark/module.h"
#include "client/screens/quests/module.h"
#include "client/screens/relic_popups/relic_popups.h"
#include "client/screens/reminders/module.h"
#include "client/screens/revive/module.h"
#include "client/screens/rewards/module.h"
#include "client/screens/run_end/module.h"
#include "client/screens/season_pass/module.h"
#include "client/screens/settings/module.h"
#include "client/screens/shop/module.h"
#include "client/screens/stage_end/module.h"
#include "client/screens/stage_pay/module.h"
#include "client/screens/tournament/module.h"
#include "client/screens/tournament_end/module.h"
#include "client/startup/composition.h"
#include "client/startup/game_installer.h"
#include "client/startup/preloader.h"
#include "client/state/adverts/module.h"
#include "client/state/interstitials/module.h"
#include "client/state/settings/module.h"
#include "client/state/tournament/module.h"
#include "client/state/tutorial/module.h"
#include "client/tutorial/module.h"
#include "client/ui/flights/module.h"
#include "client/ui/module.h"
#include "client/ui/rewards/module.h"
#include "client/utils/module.h"
#include "platform/scene/component_type.h"

namespace client {

// A new folder with types needs its header above and a call in the matching group. A forgotten
// call still compiles, so the gap won't show before something tries to use the type.
void RegisterGameComponents() {
  RegisterClientUtilities();
  RegisterAnalytics();

  // infra/, integration/
  RegisterConditions();
  RegisterContent();
  RegisterEngineIntegration();

  // state/, reporting/
  RegisterSettings();
  // The state of the tutorial and of tournaments is registered apart from their screens.
  // RegisterTutorial, RegisterTournamentScreens and RegisterTournamentResults follow further down.
  RegisterTutorialState();
  RegisterTournamentState();
  RegisterAdverts();
  RegisterInterstitials();
  RegisterReporting();

  // ui/
  RegisterToolkit();
  RegisterFlights();
  // Not to be confused with RegisterRewardScreens and RegisterOwedRewards, which are separate
  // calls in the group of the screens.
  RegisterRewards();

  // run/
  RegisterRunMachine();
  RegisterRunLoop();
  RegisterBoard();
  RegisterSymbolAnimations();
  RegisterGains();
  RegisterJackpot();
  RegisterStage();
  RegisterRunControls();
  RegisterRunHeader();
  RegisterGoblin();
  RegisterRunRelics();
  RegisterShopCurrency();
  RegisterSpecialStages();
  // Registered directly, without a function of its own folder. This is a different type from the
  // WorldClearedPopup that ends a run.
  platform::RegisterComponents<WorldClearedUi>();

  // screens/, notifications/, console/
  RegisterRelicPopups();
  RegisterQuestionMark();
  RegisterPicker();
  RegisterItemInformation();
  RegisterInventory();
  RegisterLibrary();
  RegisterTutorial();
  RegisterShopScreen();
  RegisterEquipmentScreen();
  RegisterMidRunShop();
  RegisterBoosterScreens();
  RegisterRewardScreens();
  RegisterStageEndScreens();
  RegisterStagePayScreens();
  RegisterModifierScreens();
  RegisterLevelUpScreen();
  RegisterHeroScreens();
  RegisterChestScreens();
  RegisterTournamentScreens();
  RegisterTournamentResults();
  RegisterAccountScreens();
  RegisterLoginStreakScreens();
  RegisterPiggyBankScreens();
  RegisterProgressMapScreens();
  RegisterReminders();
  RegisterBars();
  RegisterSettingsScreens();
  RegisterConnectionScreens();
  // The end of a run, the end of a stage and the payment for a stage have a call each, so a change
  // to one group of screens leaves the other two calls alone.
  RegisterRunEnd();
  RegisterHeroUnlocked();
  RegisterRevive();
  RegisterQuestScreens();
  RegisterSeasonPassScreens();
  RegisterAchievementScreens();
  RegisterLiveOps();
  RegisterDailyRewards();
  RegisterOffers();
  RegisterObjectives();
  RegisterNotifications();
  RegisterOwedRewards();
  RegisterConsole();

  // startup/
  platform::RegisterTypes<ServiceSettings>();
  // The start of the game loads the scene "Preloader" right after the global scope is ready, so
  // the components of startup/ can't be registered any later than this.
  platform::RegisterComponents<PreloaderSceneController, PreloaderSecondarySplashScreenController, GameInstaller>();
}

}  // namespace client
