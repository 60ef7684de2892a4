// The daily quests in content: what each counts, its target at each difficulty, and which players can get it.
#pragma once

#include <optional>

#include "engine/config/progress/progress_trackers.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/player/quests.h"

namespace engine {

class GameMetadataController;

class BaseQuestMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::optional<HeroType> HeroTypeForQuest;  // only for players who have unlocked this hero
  platform::OrderedMap<QuestDifficultyType, std::int32_t> TargetPerDifficulty;

  bool Supports(QuestDifficultyType difficulty) const { return TargetPerDifficulty.Contains(difficulty); }
  // If the quest doesn't support the difficulty, the first target is used. Throws if there is no target at all.
  std::int32_t GetTargetAmount(QuestDifficultyType difficulty) const;
  // Whether the player can complete the quest, so that it may be assigned now.
  bool IsValidForPlayer(const IGameContext& context, QuestDifficultyType difficulty,
                        const GameMetadataController& metadataController) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseQuestMetadata>& type);

 private:
  virtual bool IsValidForPlayerInternal(const IGameContext& context, std::int32_t target) const = 0;
};

template <class Tracker>
class DailyQuest final : public BaseQuestMetadata, public Tracker {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DailyQuest>& type);

 private:
  bool IsValidForPlayerInternal(const IGameContext& context, std::int32_t target) const override;
};

using SpinTotalTimesQuestMetadata = DailyQuest<ISpinTotalTimesProgressTrackerMetadata>;
using StageCompletionCountQuestMetadata = DailyQuest<IStageCompletionCountProgressTrackerMetadata>;
using ReachStageQuestMetadata = DailyQuest<IReachStageProgressTrackerMetadata>;
using RerollCountQuestMetadata = DailyQuest<IRerollCountProgressTrackerMetadata>;
using UpgradeSymbolsQuestMetadata = DailyQuest<IUpgradeSymbolsProgressTrackerMetadata>;
using BoostSymbolsQuestMetadata = DailyQuest<IBoostSymbolsProgressTrackerMetadata>;
using ClaimDailyRewardQuest = DailyQuest<IClaimDailyRewardProgressTrackerMetadata>;
using LevelUpRelicsQuest = DailyQuest<ILevelUpRelicsProgressTrackerMetadata>;
using OpenChestsQuest = DailyQuest<IOpenChestsProgressTrackerMetadata>;
using PickEntitiesOfRarityQuest = DailyQuest<IPickEntitiesByRarityProgressTrackerMetadata>;
using QuestsCompletionCountQuest = DailyQuest<IQuestCompletionCountProgressTrackerMetadata>;
using DestroyCountQuest = DailyQuest<IDestroyCountProgressTrackerMetadata>;
using RemoveCountQuestMetadata = DailyQuest<IRemoveCountProgressTrackerMetadata>;
using SymbolCountQuestMetadata = DailyQuest<ISymbolCountProgressTrackerMetadata>;
using GainInGameCurrencyQuest = DailyQuest<IGainInGameCurrencyProgressTrackerMetadata>;

}  // namespace engine
