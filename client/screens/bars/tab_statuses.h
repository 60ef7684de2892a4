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
class QuestsContentController;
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
  struct Needs {
    const HeroesData& Heroes;
    const HeroAcknowledgeContext& NewHeroes;
    const TournamentContext& Tournament;
    const IEquipmentContext& Equipment;
    const ShopContext& Shop;
    const SeasonPassContext& SeasonPass;
    const AchievementContext& Achievements;
    const DailyBonusClientModel& DailyBonus;
    const QuestsContentController& Quests;
  };
  explicit TabStatuses(const Needs& needs);

  TabStatus Of(NavigationButtonType tab) const;

 private:
  std::map<NavigationButtonType, TabStatus> _statuses;
};

}  // namespace client
