// The daily tournament: its world, its rules, and the rewards for each rank.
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
  platform::OrderedSet<platform::Guid> GenericModifiersPool;  // stored with the content, but no rule uses it
  std::int32_t AmountOfModifiersToSelect = 3;                 // the number of modifiers for each day
  std::vector<TournamentModifiersConfig> DailyModifiers;      // used one after the other
  std::vector<platform::Guid> ExcludedEntityIds;              // generic symbols that pickers must not offer
  platform::TimeSpan MinimalTournamentTimeLeftToJoin;
  platform::TimeSpan MinimalTournamentTimeLeftToRerun;
  platform::Guid TournamentWorldId;

  static void Describe(platform::Description<TournamentGlobalMetadata>& type);
};

struct TournamentHeroSpecificMetadata {
  engine::HeroType HeroType{};
  std::vector<platform::Guid> ExcludedEntityIds;  // generic symbols or symbols of the hero that pickers must not offer

  static void Describe(platform::Description<TournamentHeroSpecificMetadata>& type);
};

// A range of ranks, including both ends. The winner has rank index 0.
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

  // Returns nothing if the rank is in no range.
  platform::Ptr<const IPlayerReward> GetRewardForRank(std::int32_t rankIndex) const;
  platform::Ptr<const TournamentHeroSpecificMetadata> GetHeroSpecificMetadata(HeroType heroType) const;

  // After the check of the locker, all errors are reported together.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TournamentConfig>& type);
};

}  // namespace engine
