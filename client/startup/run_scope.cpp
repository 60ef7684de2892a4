/*
 * Fills the scope of a single run, separately from the global scope. The mirrors, the bridge and
 * the reports come first, then the board and its playback, then the handlers for the engine's
 * waiting states and the popups between states. The controls and the loop close the list. The
 * order follows the course of a run: what plays a spin, what answers the engine afterwards, and
 * what may open before the next state.
 */
#include "client/integration/mirrors/module.h"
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
#include "client/run/playback/module.h"
#include "client/run/relics/module.h"
#include "client/run/shop_currency/module.h"
#include "client/run/stage/module.h"
#include "client/screens/account/module.h"
#include "client/screens/bars/module.h"
#include "client/screens/boosters/module.h"
#include "client/screens/daily_rewards/module.h"
#include "client/screens/hero_unlocked/module.h"
#include "client/screens/heroes/module.h"
#include "client/screens/inventory/module.h"
#include "client/screens/item_info/module.h"
#include "client/screens/mid_run_shop/module.h"
#include "client/screens/modifiers/module.h"
#include "client/screens/offers/module.h"
#include "client/screens/picker/module.h"
#include "client/screens/piggy_bank/module.h"
#include "client/screens/progress_map/module.h"
#include "client/screens/question_mark/module.h"
#include "client/screens/quests/module.h"
#include "client/screens/reminders/module.h"
#include "client/screens/run_end/module.h"
#include "client/screens/season_pass/module.h"
#include "client/screens/settings/module.h"
#include "client/screens/tournament/module.h"
#include "client/screens/tournament_end/module.h"
#include "client/startup/composition.h"
#include "platform/container/scope.h"

namespace client {

// Keeps nothing itself and only hands the scope on. Features with a longer life are divided
// between this function and InstallGlobal: the tournament, for example, has its state and its tab
// there, and its entry and its end here.
void InstallRun(platform::Scope& run) {
  // The run's mirror and the bridge to the engine.
  InstallRunMirrors(run);
  InstallRunBridge(run);
  // The reports have a global part too, InstallReporting. This call adds what belongs to one run,
  // in the run's own scope.
  InstallRunReporting(run);

  // The board and the code that plays spins on it.
  InstallRunMachine(run);
  InstallBoard(run);
  InstallSymbolAnimations(run);
  InstallGains(run);
  InstallBoardRewards(run);
  InstallStage(run);
  InstallPlayback(run);
  InstallGoblin(run);
  InstallBoardInformation(run);
  InstallShopCurrency(run);

  // Handlers for the states in which the engine waits for the player.
  InstallRunRelics(run);
  InstallQuestionMark(run);
  InstallPicker(run);
  InstallInventory(run);
  InstallMidRunShop(run);
  InstallBoosterScreens(run);
  InstallModifiers(run);
  InstallRunEnd(run);

  // Popups that may open between two states.
  InstallNotifications(run);
  InstallRunLiveOps(run);
  InstallDailyGiftStep(run);
  InstallPiggyBankStep(run);
  InstallRetentionStep(run);
  InstallSeasonPassEnd(run);
  InstallOffersOfTheRun(run);
  InstallQuestScreens(run);
  InstallCompensationStep(run);
  InstallReminderMoments(run);
  InstallRatingQuestion(run);
  // The requests for the bars are global, see InstallBarRequests, so they can be made before this
  // scope exists.
  InstallBars(run);
  InstallSpeedReminder(run);
  InstallHeroCenter(run);
  InstallTournamentEntry(run);
  InstallTournamentEnd(run);

  InstallRunControls(run);
  // Last, so that the handlers for the engine's states and the popups are already in the scope
  // when the loop is installed.
  InstallRunLoop(run);
}

}  // namespace client
