// The daily tournament: where and under which rules it is played, and what each rank earns.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class IContentLocker;
class IPlayerReward;

// The modifiers of one day.
struct TournamentModifiersConfig {
  platform::Guid ModifierConfigId;
  std::vector<platform::Guid> ModifiersIds;

  static void Describe(platform::Description<TournamentModifiersConfig>& type);
};

struct TournamentGlobalMetadata {
  platform::OrderedSet<platform::Guid> GenericModifiersPool;  // kept with the content; no rule reads it
  std::int32_t AmountOfModifiersToSelect = 3;                 // in every day's set
  std::vector<TournamentModifiersConfig> DailyModifiers;      // they take turns
  std::vector<platform::Guid> ExcludedEntityIds;              // generic symbols that no picker offers
  platform::TimeSpan MinimalTournamentTimeLeftToJoin;
  platform::TimeSpan MinimalTournamentTimeLeftToRerun;
  platform::Guid TournamentWorldId;

  static void Describe(platform::Description<TournamentGlobalMetadata>& type);
};

struct TournamentHeroSpecificMetadata {
  engine::HeroType HeroType{};
  std::vector<platform::Guid> ExcludedEntityIds;  // generic symbols or the hero's own

  static void Describe(platform::Description<TournamentHeroSpecificMetadata>& type);
};

// A band of ranks, both ends included. The winner has rank index 0.
struct TournamentRewardsEntry {
  std::int32_t FromRankIndex = 0;
  std::int32_t ToRankIndex = 0;
  platform::Ref<const IPlayerReward> Reward;

  static void Describe(platform::Description<TournamentRewardsEntry>& type);
};

class TournamentConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  engine::TournamentGlobalMetadata TournamentGlobalMetadata;
  std::vector<TournamentHeroSpecificMetadata> HeroesSpecificMetadata;
  platform::Ref<const IContentLocker> ContentLocker;
  std::vector<TournamentRewardsEntry> RewardsEntries;

  // Absent for a rank outside all bands.
  platform::Ptr<const IPlayerReward> GetRewardForRank(std::int32_t rankIndex) const;
  platform::Ptr<const TournamentHeroSpecificMetadata> GetHeroSpecificMetadata(HeroType heroType) const;

  // Past the locker, everything that is wrong comes in one report.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TournamentConfig>& type);
};

}  // namespace engine
