// The player's totals over all runs. These numbers never fall.
#pragma once

#include <cstdint>

#include "engine/foundations/past.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

// Also the base of EntityStatisticsTracker, so a field added here appears in the records of single
// entities too. All fields start at 0, which makes a newly created record usable at once.
struct GroupStatisticsTracker {
  std::int32_t MaxInstancesAmount = 0;
  std::int32_t MaxCounter = 0;
  std::int64_t MaxSpinGain = 0;
  std::int64_t MaxGameGain = 0;
  std::int64_t LifeTimeGain = 0;

  static void Describe(platform::Description<GroupStatisticsTracker>& type);
};

// Single entities also count their appearances in pickers.
struct EntityStatisticsTracker : GroupStatisticsTracker {
  std::int64_t SelectedInPickerAmount = 0;
  std::int64_t AppearedInPickerAmount = 0;

  static void Describe(platform::Description<EntityStatisticsTracker>& type);
};

struct WorldStatisticsTracker {
  // Starts at 1 and not at 0, so the value 1 alone doesn't prove that a run has taken place.
  std::int32_t BestStageNumber = 1;  // the most stages completed in one run
  std::int64_t MaxBalance = 0;       // the highest balance in a stage

  static void Describe(platform::Description<WorldStatisticsTracker>& type);
};

struct HeroStatisticsTracker {
  // The type is qualified because the member has the same name. Unqualified, the name would mean
  // the type first and then the member within the same class, which C++ doesn't allow.
  engine::WorldStatisticsTracker WorldStatisticsTracker;

  static void Describe(platform::Description<HeroStatisticsTracker>& type);
};

struct TournamentHeroSpecificStatisticsTracker {
  std::int32_t AmountOfTournamentRunsStarted = 0;

  static void Describe(platform::Description<TournamentHeroSpecificStatisticsTracker>& type);
};

struct QuestStatisticTracker {
  std::uint32_t AmountOfQuestsCompleted = 0;

  static void Describe(platform::Description<QuestStatisticTracker>& type);
};

struct DailyQuestStatisticsTracker {
  std::int32_t TimesCompleted = 0;

  static void Describe(platform::Description<DailyQuestStatisticsTracker>& type);
};

struct PremiumShopSpecialOfferStatisticsTracker {
  std::int32_t AmountOfTimesAppeared = 0;
  Past<platform::DateTime> LastAppearanceUtc;

  static void Describe(platform::Description<PremiumShopSpecialOfferStatisticsTracker>& type);
};

class StatisticsTracker {
 public:
  std::uint32_t RerolledAmount = 0;
  std::uint32_t EntityRemovedAmount = 0;
  std::uint32_t AmountOfInGameShopsOpened = 0;
  platform::OrderedMap<platform::Guid, PremiumShopSpecialOfferStatisticsTracker> SpecialOfferStatistics;
  // A value of its own. Raising the field of the same name in a group's or an entity's record
  // doesn't change it.
  std::int64_t MaxSpinGain = 0;
  std::uint32_t SpinAmount = 0;
  std::uint32_t GamesPlayed = 0;  // completed runs, without those of events
  platform::OrderedMap<HeroType, HeroStatisticsTracker> HeroStatistics;
  // Separate from HeroStatistics although both use the hero as key, so a hero can have an entry in
  // one map and none in the other.
  platform::OrderedMap<HeroType, TournamentHeroSpecificStatisticsTracker> TournamentHeroSpecificStatistics;
  platform::OrderedMap<platform::Guid, QuestStatisticTracker> QuestStatistics;
  platform::OrderedMap<platform::Guid, EntityStatisticsTracker> EntitiesStatistics;
  platform::OrderedMap<platform::Guid, GroupStatisticsTracker> GroupsStatistics;

  // Reading the value for a kind of chest adds the chest to the save, with 0.
  std::int64_t GetAmountOfChestOpenedByType(const platform::Guid& type);
  // Const, unlike the method above, because it only walks through existing entries and adds none.
  std::int64_t GetTotalAmountOfChestOpened() const;
  // The amount is unsigned, so callers must rule out negative numbers first: -1 would arrive as
  // 4,294,967,295.
  void IncreaseAmountOfChestOpened(const platform::Guid& type, std::uint32_t amountOpened);

  static void Describe(platform::Description<StatisticsTracker>& type);

 private:
  // Private, unlike the other statistics, so outside code changes the counts only through the
  // methods above.
  platform::OrderedMap<platform::Guid, std::uint32_t> _chestOpenedAmount;
};

}  // namespace engine
