// What the player gains by coming back. Days are those of UTC.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class ITimeUtils;

// Counts the days in a row on which the player has played, and keeps the modifiers that they earn in the run at hand.
// It looks at every spin too, since a run may last past midnight. After a missed day the count begins again at 0.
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

// Notes, once and for good unless it lies in the future, the day from which the player's retention milestones count.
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
