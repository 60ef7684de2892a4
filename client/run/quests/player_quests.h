// A player's share of the quests that the client counts: those under way, and how often each kind has been completed.
#pragma once

#include <map>

#include "client/run/quests/active_quest.h"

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

  std::vector<platform::Ref<ActiveQuestState>> ActiveQuests;  // a place may be empty

  // It is made if there is none.
  PlayerDailyQuestState& GetState(platform::Guid id) { return _quests.try_emplace(id, id).first->second; }
  std::vector<PlayerDailyQuestState> QuestStates() const;
  // The quest stops counting, and keeps its place.
  void RefreshActiveQuest(std::size_t index) { ActiveQuests.at(index)->UnregisterToQuestEvents(); }

  // Of each kind in the catalogue, the higher count. In each place that both have, the other's quest, unless that would
  // put one of an unknown kind where a known one or none was.
  void Merge(const PlayerDailyQuestsState& toMerge);

 private:
  std::map<platform::Guid, PlayerDailyQuestState> _quests;
};

}  // namespace client
