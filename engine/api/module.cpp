// Registers the API's controllers that have state or receive signals. Its other operations are plain functions.
#include "engine/module.h"

#include "engine/api/online/tournaments.h"
#include "engine/api/progress/daily_reward.h"
#include "engine/api/progress/season_pass.h"
#include "engine/api/shop/piggy_bank.h"
#include "engine/api/shop/relic_chests.h"
#include "engine/api/transaction.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/foundations/time_utils.h"
#include "platform/container/container.h"

namespace engine {

void RegisterMetaApis(platform::Container& container) {
  container.Register<GrantsOfNextRequest>();
  container.Register<SeasonPassController>();
  container.Register<PiggyBankController>();
  container.Register<RelicChestController>();
  container.Register<DailyRewardController>();
  // They receive signals before all other receivers, and in this order.
  AppendReceivers<SeasonPassController, PiggyBankController, RelicChestController, DailyRewardController,
                  TournamentController>(container);
}

}  // namespace engine
