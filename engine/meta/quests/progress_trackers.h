// There is one service for each thing that quests and achievements can count.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/meta/quests/progress_tracker_service.h"

namespace engine {

// ---- Services that count every signal

template <class TData, class TSignal>
class CountingProgressTrackerService final : public BaseProgressTrackerSignalService<TData, TSignal> {
 public:
  using BaseProgressTrackerSignalService<TData, TSignal>::BaseProgressTrackerSignalService;

 private:
  // The signal has no name because its content doesn't matter: its arrival alone adds 1 to each
  // tracker of this kind.
  void TryHandleProgressionSignal(const ProgressTrackerContext<TData>& tracker, const TSignal&) override {
    tracker.Increment();
  }
};

using BoostSymbolsProgressTrackerService =
    CountingProgressTrackerService<IBoostSymbolsProgressTrackerMetadata, SymbolBoostedSignal>;
using ClaimDailyRewardProgressTrackerService =
    CountingProgressTrackerService<IClaimDailyRewardProgressTrackerMetadata, DailyRewardClaimedSignal>;
using LevelUpPermaItemsProgressTrackerService =
    CountingProgressTrackerService<ILevelUpRelicsProgressTrackerMetadata, PermaItemLeveledUpSignal>;
using RerollCountProgressTrackerService =
    CountingProgressTrackerService<IRerollCountProgressTrackerMetadata, RerolledPickerSignal>;
using SpinTotalTimeProgressTrackerService =
    CountingProgressTrackerService<ISpinTotalTimesProgressTrackerMetadata, SpinEndedSignal>;
using StageCompletionCountProgressTrackerService =
    CountingProgressTrackerService<IStageCompletionCountProgressTrackerMetadata, StageCompletedSignal>;
using UpgradeSymbolsProgressTrackerService =
    CountingProgressTrackerService<IUpgradeSymbolsProgressTrackerMetadata, SymbolUpgradedSignal>;

// ---- Services that count a signal only if it matches the tracker

class DestroyCountProgressTrackerService final
    : public BaseProgressTrackerSignalService<IDestroyCountProgressTrackerMetadata, EntityDestroyedSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  // Called once per tracker, so one destroyed entity can count for a quest and an achievement at
  // the same time.
  void TryHandleProgressionSignal(const Tracker& tracker, const EntityDestroyedSignal& signal) override;
};

// Listens to another signal than the service above, so a removal counts here only when it is
// announced as EntityRemovedSignal.
class RemoveCountProgressTrackerService final
    : public BaseProgressTrackerSignalService<IRemoveCountProgressTrackerMetadata, EntityRemovedSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  void TryHandleProgressionSignal(const Tracker& tracker, const EntityRemovedSignal& signal) override;
};

// Runs that were lost or given up don't count.
class WorldCompletedProgressTrackerService final
    : public BaseProgressTrackerSignalService<IWorldCompletedProgressTrackerMetadata, GameOverSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  // Needs no check of the hero: a quest bound to a hero is left out earlier, when the trackers are
  // collected.
  void TryHandleProgressionSignal(const Tracker& tracker, const GameOverSignal& signal) override;
};

// Chests can weigh differently: if a tracker maps one chest to 1 and another to 3, opening both
// adds 4.
class OpenChestsProgressTrackerService final
    : public BaseProgressTrackerSignalService<IOpenChestsProgressTrackerMetadata, ChestOpenedSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  void TryHandleProgressionSignal(const Tracker& tracker, const ChestOpenedSignal& signal) override;
};

// A pick counts if its picker has a wanted type and the entity's rarity fits. Rarities above the
// wanted one count only if the tracker allows it; lower ones never do.
class PickEntitiesByRarityProgressTrackerService final
    : public BaseProgressTrackerSignalService<IPickEntitiesByRarityProgressTrackerMetadata, EntityPickedSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  void TryHandleProgressionSignal(const Tracker& tracker, const EntityPickedSignal& signal) override;
};

// Looks at how many quests are claimable at the moment of a completion, not at how many were ever
// completed. Each completion that finds enough of them adds 1.
class QuestCompletionCountProgressTrackerService final
    : public BaseProgressTrackerSignalService<IQuestCompletionCountProgressTrackerMetadata, QuestCompletedSignal> {
 public:
  // The inherited constructor is not enough here, because the content reference must be set as
  // well.
  QuestCompletionCountProgressTrackerService(const ProgressTrackerUpdateServiceProvider& updateServices, IDebug& debug,
                                             const GameMetadataController& content)
      : BaseProgressTrackerSignalService(updateServices, debug), _content(content) {}

 private:
  void TryHandleProgressionSignal(const Tracker& tracker, const QuestCompletedSignal& signal) override;

  const GameMetadataController& _content;
};

// ---- Services that record the highest value so far

class PlayerLevelProgressTrackerService final
    : public BaseProgressTrackerSignalService<IPlayerLevelProgressTrackerMetadata, PlayerLeveledUpSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  // One signal can stand for several levels, so the level itself is recorded; adding 1 for a rise
  // from 4 to 7 would lose two levels.
  void TryHandleProgressionSignal(const Tracker& tracker, const PlayerLeveledUpSignal& signal) override;
};

// A new run that starts at a lower stage leaves the best one untouched, so the progress spans
// runs.
class ReachStageProgressTrackerService final
    : public BaseProgressTrackerSignalService<IReachStageProgressTrackerMetadata, NewStageStartedSignal> {
  using BaseProgressTrackerSignalService::BaseProgressTrackerSignalService;
  void TryHandleProgressionSignal(const Tracker& tracker, const NewStageStartedSignal& signal) override;
};

// Counts before and after a spin, so that symbols that are destroyed or created during the spin count too.
class SymbolCountProgressTrackerService final : public BaseProgressTrackerService<ISymbolCountProgressTrackerMetadata>,
                                                public Receives<SpinEndedSignal, SpinStartedSignal> {
 public:
  using BaseProgressTrackerService::BaseProgressTrackerService;

  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const SpinStartedSignal& signal) override;

 private:
  // Both handlers share this. It keeps the higher count, so measuring twice in a spin doesn't
  // count a symbol twice.
  static void CountSymbols(const Tracker& tracker, Board& board);
};

// ---- Coins

// Counts the coins that cells earn, without the board's multiplier and the stake: the best cell, the best spin, or the
// sum of one run or of all runs.
class GainInGameCurrencyProgressTrackerService final
    : public BaseProgressTrackerService<IGainInGameCurrencyProgressTrackerMetadata>,
      public Receives<SpinEndedSignal, NewGameStartedSignal> {
 public:
  using BaseProgressTrackerService::BaseProgressTrackerService;

  // For some trackers the gains are added to a sum, so this must run just once for each spin.
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  // Must arrive before the first spin of the run ends, or that spin's gains would be wiped from
  // trackers that count a single run.
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
};

}  // namespace engine
