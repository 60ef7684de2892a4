// The things that quests and achievements can count. The metadata of each quest and achievement derives from one of
// these types, so a service finds everything that counts its signal by this type.
#pragma once

#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/reward_types.h"

namespace engine {

class BaseEntity;

struct IProgressTrackerMetadata {
  virtual ~IProgressTrackerMetadata() = default;
};

// ---- Those that count every signal

struct ISpinTotalTimesProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IStageCompletionCountProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IRerollCountProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IUpgradeSymbolsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IBoostSymbolsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IClaimDailyRewardProgressTrackerMetadata : IProgressTrackerMetadata {};
struct ILevelUpRelicsProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IWorldCompletedProgressTrackerMetadata : IProgressTrackerMetadata {};

struct IOpenChestsProgressTrackerMetadata : IProgressTrackerMetadata {
  // The progress for each kind of chest; other chests don't count.
  platform::OrderedMap<platform::Guid, std::int32_t> ChestIdToProgressAmount;

  static void Describe(platform::Description<IOpenChestsProgressTrackerMetadata>& type);
};

struct IPickEntitiesByRarityProgressTrackerMetadata : IProgressTrackerMetadata {
  engine::RarityType RarityType = engine::RarityType::Common;
  platform::OrderedSet<EntityType> RelevantEntityTypes{EntityType::Symbol};  // content can only add types to these
  bool IncreaseTargetForHigherRarities = false;                              // if true, higher rarities count too

  static void Describe(platform::Description<IPickEntitiesByRarityProgressTrackerMetadata>& type);
};

// Counts a completed quest only if at least this many completed quests are then waiting to be claimed.
struct IQuestCompletionCountProgressTrackerMetadata : IProgressTrackerMetadata {
  std::int32_t NumberOfQuestsToComplete = 0;

  void AssertCanBeReached(IAssertTool& assert, IGameContainer& container) const;
  static void Describe(platform::Description<IQuestCompletionCountProgressTrackerMetadata>& type);
};

// ---- Those that record the highest value so far

struct IReachStageProgressTrackerMetadata : IProgressTrackerMetadata {};
struct IPlayerLevelProgressTrackerMetadata : IProgressTrackerMetadata {};

// ---- Those for certain symbols

struct ISymbolRelatedProgressTrackerMetadata : IProgressTrackerMetadata {
  platform::Ref<const IEntityGroupProvider> TargetEntities;  // if absent, all symbols count

  bool IsSymbolValid(const IGameContext& context, const BaseEntity& toCheck) const;

  static void Describe(platform::Description<ISymbolRelatedProgressTrackerMetadata>& type);
};

struct IDestroyCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};
struct IRemoveCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};
// The highest number on one board.
struct ISymbolCountProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {};

struct IGainInGameCurrencyProgressTrackerMetadata : ISymbolRelatedProgressTrackerMetadata {
  CurrencyGainType GainType = CurrencyGainType::Symbol;

  static void Describe(platform::Description<IGainInGameCurrencyProgressTrackerMetadata>& type);
};

// The type whose description contains the tracker's members. Trackers without members of their own use the description
// of their base.
template <class Tracker>
using DescribedTracker =
    std::conditional_t<std::derived_from<Tracker, ISymbolRelatedProgressTrackerMetadata> &&
                           !requires(platform::Description<Tracker>& type) { Tracker::Describe(type); },
                       ISymbolRelatedProgressTrackerMetadata, Tracker>;

}  // namespace engine
