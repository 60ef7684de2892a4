// Quests and achievements are both trackers: they count something until it reaches a target. The code that counts
// doesn't need to know which of them it is. Each of the two has a service here that updates its progress and handles a
// reached target.
//
// Progress never falls below 0. A tracker that cannot progress is logged and not changed.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/config/progress/progress_trackers.h"

namespace engine {

class GameMetadataController;
class GameSignalController;
class IDebug;
class INotificationService;
class ITimeUtils;
struct AchievementProgressPlayerData;
struct ActiveQuestState;

class IProgressTrackerUpdateService {
 public:
  struct Tracker {
    platform::Guid Id;
    const IProgressTrackerMetadata& Data;
  };

  virtual ~IProgressTrackerUpdateService() = default;

  virtual void TrySetProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) = 0;
  virtual void TryIncrementProgress(const IGameContext& context, const platform::Guid& id,
                                    std::int64_t toIncrement) = 0;
  virtual void TrySetProgressIfHigher(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) = 0;

  // Returns the trackers that can progress now and whose data is a TData.
  template <std::derived_from<IProgressTrackerMetadata> TData>
  std::vector<Tracker> GetRelevantProgressTrackers(const IGameContext& context) const {
    return FindTrackers(context, [](const platform::Object& record) -> const IProgressTrackerMetadata* {
      return dynamic_cast<const TData*>(&record);
    });
  }

 protected:
  // Returns null for a record of another kind.
  using AsTracker = const IProgressTrackerMetadata* (*)(const platform::Object& record);

  virtual std::vector<Tracker> FindTrackers(const IGameContext& context, AsTracker asTracker) const = 0;
};

// When a quest reaches its target, the player can claim it. Only increments cause notifications about the thresholds
// before that.
class QuestProgressTrackerUpdateService final : public IProgressTrackerUpdateService {
 public:
  QuestProgressTrackerUpdateService(const GameMetadataController& content, IDebug& debug, GameSignalController& signals,
                                    INotificationService& notifications, const ITimeUtils& time)
      : _content(content), _debug(debug), _signals(signals), _notifications(notifications), _time(time) {}

  void TrySetProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;
  void TryIncrementProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toIncrement) override;
  void TrySetProgressIfHigher(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;

 private:
  // A quest for one hero counts only in runs of that hero.
  std::vector<Tracker> FindTrackers(const IGameContext& context, AsTracker asTracker) const override;
  platform::Ref<ActiveQuestState> FindActiveQuest(const IGameContext& context, const platform::Guid& id,
                                                  std::string_view operation);
  void SetProgress(const IGameContext& context, ActiveQuestState& quest, std::int64_t progress);
  void AnnounceThreshold(ActiveQuestState& quest);

  const GameMetadataController& _content;
  IDebug& _debug;
  GameSignalController& _signals;
  INotificationService& _notifications;
  const ITimeUtils& _time;
};

// When an achievement reaches its target, it gains one level and starts again at 0. Progress beyond the target is lost.
class AchievementsProgressTrackerUpdateService final : public IProgressTrackerUpdateService {
 public:
  AchievementsProgressTrackerUpdateService(const GameMetadataController& content, INotificationService& notifications)
      : _content(content), _notifications(notifications) {}

  // These functions throw if the player has no achievements, or if the id is missing in content.
  void TrySetProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;
  void TryIncrementProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toIncrement) override;
  void TrySetProgressIfHigher(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;

 private:
  std::vector<Tracker> FindTrackers(const IGameContext& context, AsTracker asTracker) const override;

  const GameMetadataController& _content;
  INotificationService& _notifications;
};

// All these services, in the order in which they are registered.
class ProgressTrackerUpdateServiceProvider {
 public:
  explicit ProgressTrackerUpdateServiceProvider(std::span<IProgressTrackerUpdateService* const> services)
      : _services(services) {}

  std::span<IProgressTrackerUpdateService* const> GetAllProgressTrackerUpdateServices() const { return _services; }

 private:
  std::span<IProgressTrackerUpdateService* const> _services;
};

}  // namespace engine
