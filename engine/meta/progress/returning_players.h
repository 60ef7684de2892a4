// What the player gets for coming back. All days are in UTC.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class ITimeUtils;

// Counts on how many days in a row the player has played, and keeps the current run's modifiers for this up to date. It
// also checks at each spin, because a run may continue past midnight. After a missed day the count starts again at 0.
class ConsecutiveLoginsService final
    : public Receives<PlayerLoggedInSignal, SpinStartedSignal, ActiveGameChangedSignal> {
 public:
  ConsecutiveLoginsService(const GameMetadataController& content, const ITimeUtils& time,
                           const ContentLockerHandler& lockers)
      : _content(content), _time(time), _lockers(lockers) {}

  void OnSignalReceived(const PlayerLoggedInSignal& signal) override { TrySyncInGameModifiers(signal.Context); }
  void OnSignalReceived(const SpinStartedSignal& signal) override { TrySyncInGameModifiers(signal.Context); }
  void OnSignalReceived(const ActiveGameChangedSignal& signal) override { TrySyncInGameModifiers(signal.Context); }

 private:
  void TrySyncInGameModifiers(const IGameContext& context);

  const GameMetadataController& _content;
  const ITimeUtils& _time;
  const ContentLockerHandler& _lockers;
};

// Stores the day from which the player's retention milestones are counted. It never changes later, unless it is in the
// future.
class RetentionMilestonesService final
    : public Receives<StageCompletedSignal, PlayerLeveledUpSignal, PlayerLoggedInSignal> {
 public:
  RetentionMilestonesService(const GameMetadataController& content, const ITimeUtils& time,
                             const ContentLockerHandler& lockers)
      : _content(content), _time(time), _lockers(lockers) {}

  void OnSignalReceived(const StageCompletedSignal& signal) override { UnlockRetentionMilestones(signal.Context); }
  void OnSignalReceived(const PlayerLeveledUpSignal& signal) override { UnlockRetentionMilestones(signal.Context); }
  void OnSignalReceived(const PlayerLoggedInSignal& signal) override { UnlockRetentionMilestones(signal.Context); }

 private:
  void UnlockRetentionMilestones(const IContext& context);

  const GameMetadataController& _content;
  const ITimeUtils& _time;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
