/*
 * Checks the setup of achievements and ties each kind to the type name under which it is
 * described. All kinds share one class template, and the tracker given as its argument decides at
 * compile time which checks follow the common ones. The common checks compare each achievement
 * with the level count in the game config, which is fetched through the container. The template
 * bodies are here and not in the header, so each kind has to be instantiated at the end, after its
 * name has been specialised.
 */
#include "engine/config/progress/achievements.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// The null default only exists to be specialised. A new kind needs its own specialisation ahead of
// the instantiations below, or its Describe would pass on a null name.
template <class Kind>
constexpr const char* AchievementName = nullptr;
template <>
constexpr const char* AchievementName<SpinTotalTimesAchievementMetadata> =
    "Varnhold.Core.Data.Progress.SpinTotalTimesAchievementMetadata";
template <>
constexpr const char* AchievementName<ClaimDailyRewardAchievementMetadata> =
    "Varnhold.Core.Data.Progress.ClaimDailyRewardAchievementMetadata";
template <>
constexpr const char* AchievementName<OpenChestsAchievementMetadata> =
    "Varnhold.Core.Data.Progress.OpenChestsAchievementMetadata";
template <>
constexpr const char* AchievementName<PickEntitiesByRarityAchievementMetadata> =
    "Varnhold.Core.Data.Progress.PickEntitiesByRarityAchievementMetadata";
template <>
constexpr const char* AchievementName<GainInGameCurrencyAchievementMetadata> =
    "Varnhold.Core.Data.Progress.GainInGameCurrencyAchievementMetadata";
// The first five names lie under Progress, while this one and those after it lie under
// Metadata.Achievements. That is why each name is written out in full and not put together from a
// shared prefix.
template <>
constexpr const char* AchievementName<DestroyCountAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.DestroyCountAchievementMetadata";
template <>
constexpr const char* AchievementName<RemoveCountAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.RemoveCountAchievementMetadata";
template <>
constexpr const char* AchievementName<SymbolCountAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.SymbolCountAchievementMetadata";
template <>
constexpr const char* AchievementName<LevelUpRelicAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.LevelUpRelicAchievementMetadata";
template <>
constexpr const char* AchievementName<QuestCompletionAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.QuestCompletionAchievementMetadata";
template <>
constexpr const char* AchievementName<ReachStageAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.ReachStageAchievementMetadata";
template <>
constexpr const char* AchievementName<RerollCountAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.RerollCountAchievementMetadata";
template <>
constexpr const char* AchievementName<PlayerLevelAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.PlayerLevelAchievementMetadata";
template <>
constexpr const char* AchievementName<WorldCompletedAchievementMetadata> =
    "Varnhold.Core.Data.Metadata.Achievements.WorldCompletedAchievementMetadata";

}  // namespace

AchievementsConfig::AchievementsConfig() {
  const auto locker = platform::Make<PlayerLevelContentLocker>();
  // The member refers to a const locker, so the target has to be set through this local pointer
  // before it is stored.
  locker->Target = 1;
  ContentLocker = locker;
}

void AchievementsConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                             Ptr<const platform::Object> source) const {
  // Rewards are counted against this number, so 0 would ask for achievements without any level.
  assert.IsTrue(MaxAchievementLevel > 0, "MaxAchievementLevel > 0", source);
  assert.AssertIntegrity(ContentLocker, source, false);
}

void BaseAchievementMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                  Ptr<const platform::Object> source) const {
  // The controller must already hold a game config with its AchievementsConfig set when
  // achievements are checked.
  const AchievementsConfig& config = *container.GetInstance<GameMetadataController>().GameConfig().AchievementsConfig;
  assert.AssertIntegrity(TargetFormulaByLevelIndex, source, false);
  // The lengths must match exactly: with the default of 3 levels, both 2 and 4 rewards fail. The
  // signed size avoids comparing signed with unsigned.
  assert.IsTrue(std::ssize(Rewards) == config.MaxAchievementLevel,
                "Rewards array length is not equal to the number of AchievementLevelType types", source);
  assert.AssertIntegrity(Rewards, source, false);
}

template <class Tracker>
void Achievement<Tracker>::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const platform::Object> source) const {
  // The override replaces the base check, so the common rules have to be called by name.
  BaseAchievementMetadata::AssertSetupValidity(assert, container, source);
  // At most one branch is compiled for each kind, and kinds that match none get only the common
  // checks. The first test accepts a whole family of trackers derived from the symbol interface,
  // while the others want one exact type. Members are reached through this-> because they come
  // from a base that depends on the template argument.
  if constexpr (std::derived_from<Tracker, ISymbolRelatedProgressTrackerMetadata>) {
    assert.AssertIntegrity(this->TargetEntities, source, true);
  } else if constexpr (std::same_as<Tracker, IOpenChestsProgressTrackerMetadata>) {
    assert.IsNotNullOrEmpty(this->ChestIdToProgressAmount, "Mapping is null or empty", source);
  } else if constexpr (std::same_as<Tracker, IPickEntitiesByRarityProgressTrackerMetadata>) {
    assert.IsNotNullOrEmpty(this->RelevantEntityTypes, "RelevantEntityTypes is null or empty", source);
  } else if constexpr (std::same_as<Tracker, IQuestCompletionCountProgressTrackerMetadata>) {
    // The tracker itself judges whether its target can be reached; quests with the same tracker
    // use the same check.
    this->AssertCanBeReached(assert, container);
  }
}

void AchievementsConfig::Describe(platform::Description<AchievementsConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.AchievementsConfig", "Varnhold.Core.Data")
      .Member<&AchievementsConfig::MaxAchievementLevel>("MaxAchievementLevel")
      .Member<&AchievementsConfig::ContentLocker>("ContentLocker");
}

void BaseAchievementMetadata::Describe(platform::Description<BaseAchievementMetadata>& type) {
  // No type name is given here, because this class is described only as a base of the concrete
  // kinds, which bring their own names.
  type.Member<&BaseAchievementMetadata::Id>("Id")
      .Member<&BaseAchievementMetadata::TargetFormulaByLevelIndex>("TargetFormulaByLevelIndex")
      .Member<&BaseAchievementMetadata::Rewards>("Rewards");
}

template <class Tracker>
void Achievement<Tracker>::Describe(platform::Description<Achievement>& type) {
  // Inside the template, Achievement means the current instantiation, so the lookup finds the name
  // of this very kind. The two bases add the common members and those of the tracker.
  type.Named(AchievementName<Achievement>, "Varnhold.Core.Data")
      .template Base<BaseAchievementMetadata>()
      .template Base<DescribedTracker<Tracker>>();
}

// Other files see only declarations of the template's methods, so a kind missing from this list
// would fail to link. A new kind needs an alias in the header, a name above and a line here.
template class Achievement<ISpinTotalTimesProgressTrackerMetadata>;
template class Achievement<IClaimDailyRewardProgressTrackerMetadata>;
template class Achievement<IOpenChestsProgressTrackerMetadata>;
template class Achievement<IPickEntitiesByRarityProgressTrackerMetadata>;
template class Achievement<IGainInGameCurrencyProgressTrackerMetadata>;
template class Achievement<IDestroyCountProgressTrackerMetadata>;
template class Achievement<IRemoveCountProgressTrackerMetadata>;
template class Achievement<ISymbolCountProgressTrackerMetadata>;
template class Achievement<ILevelUpRelicsProgressTrackerMetadata>;
template class Achievement<IQuestCompletionCountProgressTrackerMetadata>;
template class Achievement<IReachStageProgressTrackerMetadata>;
template class Achievement<IRerollCountProgressTrackerMetadata>;
template class Achievement<IPlayerLevelProgressTrackerMetadata>;
template class Achievement<IWorldCompletedProgressTrackerMetadata>;

}  // namespace engine
