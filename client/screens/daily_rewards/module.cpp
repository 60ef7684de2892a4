#include "client/screens/daily_rewards/module.h"

#include "client/screens/daily_rewards/daily_bonus_window.h"
#include "client/screens/daily_rewards/entrances.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterDailyRewards() {
  platform::RegisterComponents<DailyBonusDisplayUi, DailyBonusWindow, DailyBonusPopup, DailyBonusButton,
                               DailyBonusShopController, BoosterLobbyFloatingItem>();
}

}  // namespace client
