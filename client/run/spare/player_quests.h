// The player's progress in the quests that the client counts: the active ones, and how often each kind has been
// completed.
#pragma once

#include <map>

#include "client/run/spare/active_quest.h"

namespace client {

class PlayerDailyQuestState {
 public:
  explicit PlayerDailyQuestState(platform::Guid id = {}) : _id(id) {}

  platform::Guid Id() const { return _id; }
  platform::Ptr<DailyQuestMetadata> Metadata() const { return GameResourceManager::GetDailyQuestMetadata(_id); }
  std::int32_t TimesCompleted() const { return _timesCompleted; }
  void IncrementTimesCompleted() { ++_timesCompleted; }

 private:
  platform::Guid _id;
  std::int32_t _timesCompleted = 0;
};

class PlayerDailyQuestsState {
 public:
  static constexpr std::size_t ActiveQuestCount = 3;

  std::vector<platform::Ref<ActiveQuestState>> ActiveQuests;  // elements may be absent

  // Created if there is none.
  PlayerDailyQuestState& GetState(platform::Guid id) { return _quests.try_emplace(id, id).first->second; }
  std::vector<PlayerDailyQuestState> QuestStates() const;
  // Stops the quest's counting, but keeps it in the list.
  void RefreshActiveQuest(std::size_t index) { ActiveQuests.at(index)->UnregisterToQuestEvents(); }

  // For each kind, uses the higher count. In each place that both lists have, uses the other's quest, unless its kind
  // is unknown and this one's isn't.
  void Merge(const PlayerDailyQuestsState& toMerge);

 private:
  std::map<platform::Guid, PlayerDailyQuestState> _quests;
};

}  // namespace client
