// What a quest or an achievement counts. Each of them is also one of these, so the service that hears an event finds
// all who count it, of both families, by one type.
#pragma once

#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"

namespace engine {

class BaseEntity;

struct IProgressTrackerMetadata {
  virtual ~IProgressTrackerMetadata() = default;
};

// ---- One for each time that it happens

struct ISpinTotalTimesProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IStageCompletionCountProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IRerollCountProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IUpgradeSymbolsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IBoostSymbolsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IClaimDailyRewardProgressTrackerMetadata : IProgressTrackerMetadata {};
struct ILevelUpRelicsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IWorldCompletedProgressTrackerMetadata : IProgressTrackerMetadata {};

struct IOpenChestsProgressTrackerMetadata : IProgressTrackerMetadata {
  platform::OrderedMap<platform::Guid, std::int32_t> ChestIdToProgressAmount;  // other chests don't count

  static void Describe(platform::Description<IOpenChestsProgressTrackerMetadata>& type);
};

struct IPickEntitiesByRarityProgressTrackerMetadata : IProgressTrackerMetadata {
  engine::RarityType RarityType = engine::RarityType::Common;
  platform::OrderedSet<EntityType> RelevantEntityTypes{EntityType::Symbol};  // content can only add to it
  bool IncreaseTargetForHigherRarities = false;                              // higher rarities count too

  static void Describe(platform::Description<IPickEntitiesByRarityProgressTrackerMetadata>& type);
};

// Counts a completed quest if at least so many then wait to be claimed.
struct IQuestCompletionCountProgressTrackerMetadata : IProgressTrackerMetadata {
  std::int32_t NumberOfQuestsToComplete = 0;

  void AssertCanBeReached(IAssertTool& assert, IGameContainer& container) const;
  static void Describe(platform::Description<IQuestCompletionCountProgressTrackerMetadata>& type);
};

// ---- The highest so far

struct IReachStageProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IPlayerLevelProgressTrackerMetadata : IProgressTrackerMetadata {};

// ---- Of certain symbols

struct ISymbolRelatedProgressTrackerMetadata : IProgressTrackerMetadata {
  platform::Ref<const IEntityGroupProvider> TargetEntities;  // absent for all

  bool IsSymbolValid(const IGameContext& context, const BaseEntity& toCheck) const;

  static void Describe(platform::Description<ISymbolRelatedProgressTrackerMetadata>& type);
};

struct IDestroyCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};
struct IRemoveCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};
struct ISymbolCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};  // the most on one board

struct IGainInGameCurrencyProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {
  CurrencyGainType GainType = CurrencyGainType::Symbol;

  static void Describe(platform::Description<IGainInGameCurrencyProgressTrackerMetadata>& type);
};

// The tracker whose description has the members of this one, for those that add none of their own.
template <class Tracker>
using DescribedTracker =
    std::conditional_t<std::derived_from<Tracker, ISymbolRelatedProgressTrackerMetadata> &&
                           !requires(platform::Description<Tracker>& type) { Tracker::Describe(type); },
                       ISymbolRelatedProgressTrackerMetadata, Tracker>;

}  // namespace engine
