#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/quests/consecutive_login_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/retention_milestones.h"
#include "client/state/quests/season_pass_context.h"
#include "platform/container/scope.h"

namespace client {

extern const Module StateQuestsModule = {
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<AchievementContext>();
      global.Register<SeasonPassContext>();
      global.Register<DailyBonusClientModel>();
      global.Register<ConsecutiveLoginContext>();
      global.Register<RetentionMilestoneRewardContext>();
      global.Register<QuestsContentController>();
    }},
};

}  // namespace client
