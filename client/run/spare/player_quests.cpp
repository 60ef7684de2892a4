/*
 * Lists a player's quest counts and merges another copy of that progress into this one.
 */
#include "client/run/spare/player_quests.h"

namespace client {

std::vector<PlayerDailyQuestState> PlayerDailyQuestsState::QuestStates() const {
  std::vector<PlayerDailyQuestState> states;
  for (const auto& [id, state] : _quests) states.push_back(state);
  return states;
}

void PlayerDailyQuestsState::Merge(const PlayerDailyQuestsState& toMerge) {
  for (const auto& [id, theirs] : toMerge._quests) {
    // A kind without metadata is skipped before GetState could create an entry for it. On equal
    // counts theirs replaces ours.
    if (theirs.Metadata() && theirs.TimesCompleted() >= GetState(id).TimesCompleted()) GetState(id) = theirs;
  }
  for (std::size_t place = 0; place < std::min(ActiveQuests.size(), toMerge.ActiveQuests.size()); ++place) {
    platform::Ref<ActiveQuestState>& ours = ActiveQuests[place];
    const platform::Ref<ActiveQuestState>& theirs = toMerge.ActiveQuests[place];
    // A quest of unknown kind replaces only one that is also unknown, so an absent place stays
    // absent.
    if (theirs && (theirs->Metadata() || (ours && !ours->Metadata()))) ours = theirs;
  }
}

}  // namespace client
