// What each tab's button needs to know of its feature. Its badge counts what can be claimed or done there now, and
// goes with it; relics and heroes open where that is.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>

#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

class AchievementContext;
class DailyBonusClientModel;
class DueUpgrades;
class HeroAcknowledgeContext;
class HeroesData;
class IEquipmentContext;
class QuestsContentController;
class SeasonPassContext;
class ShopContext;
class TournamentContext;

// Each tells its present value at once.
struct TabStatus {
  platform::Observable<bool> IsUnlocked = platform::ReactiveProperty(true);
  // Its badge: how many things wait there, or which hero.
  platform::Observable<std::int32_t> Count = platform::ReactiveProperty(0);
  platform::Observable<std::optional<engine::HeroType>> Hero =
      platform::ReactiveProperty<std::optional<engine::HeroType>>();
  // The player has been there, and so has met that hero.
  std::function<void()> OnLeft = [] {};
};

class TabStatuses {
 public:
  TabStatuses(const HeroesData& heroes, HeroAcknowledgeContext& newHeroes, TournamentContext& tournament,
              const IEquipmentContext& equipment, const DueUpgrades& dueUpgrades, const ShopContext& shop,
              const SeasonPassContext& seasonPass, const AchievementContext& achievements,
              const DailyBonusClientModel& dailyBonus, const QuestsContentController& quests);

  TabStatus Of(NavigationButtonType tab) const;

 private:
  std::map<NavigationButtonType, TabStatus> _statuses;
};

}  // namespace client
