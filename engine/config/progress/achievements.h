// Long-term goals. All have the same number of levels, and progress starts again at 0 with each level.
#pragma once

#include <vector>

#include "engine/config/progress/progress_trackers.h"
#include "engine/contracts/formulas.h"
#include "engine/contracts/rewards.h"
#include "engine/model/lockers/content_locker.h"

namespace engine {

// Every achievement is checked against the level count kept here, so raising it calls for one more
// reward in each of them.
class AchievementsConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // By default, achievements are unlocked from the first level on.
  AchievementsConfig();

  // This is a count, so with 3 levels the valid indexes are 0, 1 and 2.
  std::int32_t MaxAchievementLevel = 3;
  // The locker can't be changed through this reference; to unlock achievements later, assign a new
  // locker.
  platform::Ref<const PlayerLevelContentLocker> ContentLocker;

  // With 3 levels this is false for 0, 1 and 2 and true from 3 on. The index one past the last
  // level therefore stands for a finished achievement.
  bool DidReachMaxLevel(std::int32_t achievementLevelIndex) const {
    return achievementLevelIndex >= MaxAchievementLevel;
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AchievementsConfig>& type);
};

// Holds what doesn't depend on the kind of progress: the targets and the rewards. What is counted
// comes from the tracker that Achievement adds.
class BaseAchievementMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  // Must be set before GetTarget is called, which uses it directly. It receives the level index,
  // so the first level is computed from 0, not 1.
  platform::Ref<const IUnaryIntFormula<std::int64_t>> TargetFormulaByLevelIndex;
  std::vector<platform::Ref<const IPlayerReward>> Rewards;  // one for each level

  // Levels start at 0.
  std::int64_t GetTarget(std::int32_t currentLevel) const {
    return TargetFormulaByLevelIndex->GetFormulaOutput(currentLevel);
  }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseAchievementMetadata>& type);
};

// Joins the common data with one tracker interface, so that code can handle an achievement either
// as metadata or as its tracker. The method bodies are in the source file, which limits Tracker to
// the types instantiated there.
template <class Tracker>
class Achievement final : public BaseAchievementMetadata, public Tracker {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  // Static, so it hides the base version instead of overriding it, and has to add the base
  // description itself.
  static void Describe(platform::Description<Achievement>& type);
};

using SpinTotalTimesAchievementMetadata = Achievement<ISpinTotalTimesProgressTrackerMetadata>;
using ClaimDailyRewardAchievementMetadata = Achievement<IClaimDailyRewardProgressTrackerMetadata>;
using OpenChestsAchievementMetadata = Achievement<IOpenChestsProgressTrackerMetadata>;
using PickEntitiesByRarityAchievementMetadata = Achievement<IPickEntitiesByRarityProgressTrackerMetadata>;
using GainInGameCurrencyAchievementMetadata = Achievement<IGainInGameCurrencyProgressTrackerMetadata>;
using DestroyCountAchievementMetadata = Achievement<IDestroyCountProgressTrackerMetadata>;
using RemoveCountAchievementMetadata = Achievement<IRemoveCountProgressTrackerMetadata>;
using SymbolCountAchievementMetadata = Achievement<ISymbolCountProgressTrackerMetadata>;
using LevelUpRelicAchievementMetadata = Achievement<ILevelUpRelicsProgressTrackerMetadata>;
using QuestCompletionAchievementMetadata = Achievement<IQuestCompletionCountProgressTrackerMetadata>;
using ReachStageAchievementMetadata = Achievement<IReachStageProgressTrackerMetadata>;
using RerollCountAchievementMetadata = Achievement<IRerollCountProgressTrackerMetadata>;
using PlayerLevelAchievementMetadata = Achievement<IPlayerLevelProgressTrackerMetadata>;
using WorldCompletedAchievementMetadata = Achievement<IWorldCompletedProgressTrackerMetadata>;

}  // namespace engine
