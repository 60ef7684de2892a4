// The state of each tab's feature, for its button.
#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

class AchievementContext;
class DailyBonusClientModel;
class HeroAcknowledgeContext;
class HeroesData;
class IEquipmentContext;
class SeasonPassContext;
class ShopContext;
class TournamentContext;

// Each of these gives its present value at once.
struct TabStatus {
  platform::Observable<bool> IsUnlocked = platform::ReactiveProperty(true);
  // The tab's badge: how many things wait there, or a hero.
  platform::Observable<std::int32_t> Count = platform::ReactiveProperty(0);
  platform::Observable<std::optional<engine::HeroType>> Hero =
      platform::ReactiveProperty<std::optional<engine::HeroType>>();
};

class TabStatuses {
 public:
  TabStatuses(const HeroesData& heroes, const HeroAcknowledgeContext& newHeroes, const TournamentContext& tournament,
              const IEquipmentContext& equipment, const ShopContext& shop, const SeasonPassContext& seasonPass,
              const AchievementContext& achievements, const DailyBonusClientModel& dailyBonus);

  TabStatus Of(NavigationButtonType tab) const;

 private:
  std::map<NavigationButtonType, TabStatus> _statuses;
};

}  // namespace client
