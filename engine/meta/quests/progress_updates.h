// Quests and achievements are both trackers: something that content wants counted, and a target. Whoever counts needs
// to know neither; each family has a service here that keeps its progress and knows what reaching the target means.
//
// Progress never falls below 0. A tracker that cannot progress is logged and stays as it is.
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

  // Those that can progress now and whose data is a TData.
  template <std::derived_from<IProgressTrackerMetadata> TData>
  std::vector<Tracker> GetRelevantProgressTrackers(const IGameContext& context) const {
    return FindTrackers(context, [](const platform::Object& record) -> const IProgressTrackerMetadata* {
      return dynamic_cast<const TData*>(&record);
    });
  }

 protected:
  // Null for a record of another kind.
  using AsTracker = const IProgressTrackerMetadata* (*)(const platform::Object& record);

  virtual std::vector<Tracker> FindTrackers(const IGameContext& context, AsTracker asTracker) const = 0;
};

// At its target a quest becomes claimable. Only increments tell the player of the thresholds on the way there.
class QuestProgressTrackerUpdateService final : public IProgressTrackerUpdateService {
 public:
  QuestProgressTrackerUpdateService(const GameMetadataController& content, IDebug& debug, GameSignalController& signals,
                                    INotificationService& notifications, const ITimeUtils& time)
      : _content(content), _debug(debug), _signals(signals), _notifications(notifications), _time(time) {}

  void TrySetProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;
  void TryIncrementProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toIncrement) override;
  void TrySetProgressIfHigher(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;

 private:
  // The quest of a hero counts only in that hero's runs.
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

// At its target an achievement gains one level and begins again at 0; what went beyond the target is dropped.
class AchievementsProgressTrackerUpdateService final : public IProgressTrackerUpdateService {
 public:
  AchievementsProgressTrackerUpdateService(const GameMetadataController& content, INotificationService& notifications)
      : _content(content), _notifications(notifications) {}

  // These throw for a player without achievements, and for an id that content doesn't have.
  void TrySetProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;
  void TryIncrementProgress(const IGameContext& context, const platform::Guid& id, std::int64_t toIncrement) override;
  void TrySetProgressIfHigher(const IGameContext& context, const platform::Guid& id, std::int64_t toSet) override;

 private:
  std::vector<Tracker> FindTrackers(const IGameContext& context, AsTracker asTracker) const override;

  const GameMetadataController& _content;
  INotificationService& _notifications;
};

// All of them, in the order of their registration.
class ProgressTrackerUpdateServiceProvider {
 public:
  explicit ProgressTrackerUpdateServiceProvider(std::span<IProgressTrackerUpdateService* const> services)
      : _services(services) {}

  std::span<IProgressTrackerUpdateService* const> GetAllProgressTrackerUpdateServices() const { return _services; }

 private:
  std::span<IProgressTrackerUpdateService* const> _services;
};

}  // namespace engine
