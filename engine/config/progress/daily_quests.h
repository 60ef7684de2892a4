// The daily quests of content: what each counts, how much it asks at each difficulty, and whom it suits.
#pragma once

#include <optional>

#include "engine/config/progress/progress_trackers.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/player/quests.h"

namespace engine {

class GameMetadataController;

class BaseQuestMetadata : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::optional<HeroType> HeroTypeForQuest;  // only for players who have that hero
  platform::OrderedMap<QuestDifficultyType, std::int32_t> TargetPerDifficulty;

  bool Supports(QuestDifficultyType difficulty) const { return TargetPerDifficulty.Contains(difficulty); }
  // The first target stands in for a difficulty that the quest doesn't support. Throws when there is none at all.
  std::int32_t GetTargetAmount(QuestDifficultyType difficulty) const;
  // Whether the player could complete it, and so may be given it now.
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
