// Daily quests that the client counts itself, from the board's events. Players don't see these: their quests are the
// engine's (state/quests). So far the game creates none of these, and there are no kinds of them.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/utils/scene/identifiable_asset.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/reactive/event.h"

namespace client {

class DailyQuestMetadata;

class ActiveQuestState final : public platform::Object {
 public:
  ActiveQuestState() = default;
  ActiveQuestState(platform::Guid id, std::int64_t target, std::int64_t reward)
      : Id(id), IsNew(true), Target(target), Reward(reward) {}

  platform::Guid Id;  // the id of its kind
  bool IsNew = false;
  std::int64_t CurrentProgress = 0;
  std::int64_t Target = 0;
  std::int64_t Reward = 0;
  std::optional<platform::DateTime> DateClaimed;
  std::optional<platform::DateTime> DateRefreshed;  // the time when it was assigned

  // Raised for progress below the target, and when the target is reached. Reaching it ends all subscriptions to both.
  platform::Event<ActiveQuestState&> Progressed;
  platform::Event<ActiveQuestState&> Completed;

  // Absent if the catalogue doesn't have the quest's kind.
  platform::Ptr<DailyQuestMetadata> Metadata() const;
  bool DidReachTarget() const { return CurrentProgress >= Target; }
  bool IsDone() const { return DateClaimed || DidReachTarget(); }
  float PercentageProgress() const;
  std::optional<platform::DateTime> DateRefreshedUtc() const { return DateClaimed; }
  std::optional<platform::DateTime> DateRerollReadyUtc() const { return DateRefreshed; }
  std::string GetTextualDescriptionWithProgress() const;

  // Sets the time of assignment to now, unless there is one.
  void Init();
  void Register();
  void UnregisterToQuestEvents();

  // These do nothing if the quest is done.
  void SetProgress(std::int64_t value);
  void SetProgressIfHigher(std::int64_t value) { SetProgress(std::max(value, CurrentProgress)); }
  void IncrementProgress(std::int64_t amount) { SetProgress(CurrentProgress + amount); }
  void MarkResolve();
  void MarkClaimed(platform::DateTime verifiedUtcTime);

  // Combines it with another copy of the same quest: uses the later dates and the larger numbers.
  void Merge(platform::Ptr<const ActiveQuestState> toMerge);
};

// A kind of quest. While at least one quest is registered, it listens to the game and updates the progress of all of
// them.
class DailyQuestMetadata : public IdentifiableAsset {
 public:
  const std::vector<platform::Ref<ActiveQuestState>>& ActiveQuests() const { return _activeQuests; }

  platform::Ref<ActiveQuestState> CreateQuestInstance() const;
  // Waits until there is a board.
  platform::Task<> RegisterToQuestEvents(platform::Ref<ActiveQuestState> quest);
  void UnregisterToQuestEvents(const ActiveQuestState& quest);

  virtual bool IsValidForPlayer() const { return true; }
  std::string GetTextualDescriptionWithProgress(const ActiveQuestState& quest) const;

 protected:
  virtual void RegisterToQuestEventsInternal() = 0;
  virtual void UnregisterToQuestEventsInternal() = 0;
  virtual std::string GetTextualDescription(const ActiveQuestState& quest) const = 0;

  void SetProgress(std::int64_t value) { Advance(&ActiveQuestState::SetProgress, value); }
  void SetProgressIfHigher(std::int64_t value) { Advance(&ActiveQuestState::SetProgressIfHigher, value); }
  void IncrementProgress(std::int64_t amount) { Advance(&ActiveQuestState::IncrementProgress, amount); }

 private:
  void Advance(void (ActiveQuestState::*change)(std::int64_t), std::int64_t value);

  std::vector<platform::Ref<ActiveQuestState>> _activeQuests;
};

// The application's catalogue of these kinds.
class GameResourceManager {
 public:
  static std::vector<platform::Ref<DailyQuestMetadata>>& DailyQuests();
  static platform::Ptr<DailyQuestMetadata> GetDailyQuestMetadata(const platform::Guid& id);
};

}  // namespace client
