/*
 * Turns the engine's list of quests into what the window shows: a sorted list, a track of rewards
 * with its progress, and the bonus of the streak. The functions keep no state, so each result
 * depends only on its arguments.
 */
#include "client/screens/quests/quest_models.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "client/infra/content/assets/config_assets.h"
#include "client/state/quests/quests_content.h"

namespace client {

using namespace platform;

namespace {

using Quest = Ref<const engine::QuestDTO>;

// The smaller pair comes first: group 0 is unfinished, 1 claimable, 2 claimed. Within a group the
// second number decides: a quest at 3 of 4 gets 0.25 and precedes one at 1 of 4 with 0.75. Claimed
// quests use the seconds from a fixed origin to the end of their cooldown.
std::pair<int, double> RankOf(const engine::QuestDTO& quest) {
  if (const auto claimed = As<const engine::ClaimedQuestDTO>(quest))
    return {2, (claimed->CooldownEnd.ToUtc() - DateTime()).TotalSeconds()};
  return {Is<engine::ClaimableQuestDTO>(quest) ? 1 : 0, 1 - ProgressOf(quest)};
}

}  // namespace

float ProgressOf(const engine::QuestDTO& quest) {
  // Also keeps the division below from a zero target.
  if (quest.Target <= 0) return 1;
  return static_cast<float>(GetQuestCurrentProgress(quest)) / static_cast<float>(quest.Target);
}

bool ShouldShowToolTip(const engine::QuestDTO& quest, const QuestsClientConfig& config) {
  return ProgressOf(quest) >= config.GetQuestConfig().ProgressToShowToolTip;
}

std::vector<Quest> SortQuests(const engine::QuestsDTO& quests) {
  // A multimap, because quests of equal rank must all survive, and it keeps them in the order of
  // insertion.
  std::multimap<std::pair<int, double>, Quest> ranked;
  for (const Quest& quest : quests.Quests) ranked.emplace(RankOf(*quest), quest);
  const auto sorted = std::views::values(ranked);
  return {sorted.begin(), sorted.end()};
}

QuestRewardTrackModel QuestRewardTrackModel::Create(const engine::QuestsDTO& quests) {
  // Each claimable quest counts as one point on the track, on top of those already claimed.
  const auto waiting = static_cast<std::int32_t>(
      std::ranges::count_if(quests.Quests, [](const Quest& quest) { return Is<engine::ClaimableQuestDTO>(*quest); }));
  const std::int32_t claimed = quests.AccumulatedRewardTrackPoints;
  std::multimap<std::int32_t, Ref<const engine::IConcreteRewardData>> entries;
  for (const engine::RewardTrackEntryDTO& entry : quests.RewardTrackEntries)
    entries.emplace(entry.CompletionAmount, entry.Rewards.at(0));

  QuestRewardTrackModel track;
  for (const auto& [amount, reward] : entries) {
    // With 3 points claimed and 2 quests waiting, an entry at 2 is claimed, one at 5 is completed
    // but unclaimed, and one at 8 is neither.
    track.Models.push_back({reward, waiting + claimed >= amount, claimed >= amount, waiting});
    // Overwritten on each pass, so the farthest entry decides: 5 points of 8 give 0.625. Without
    // entries it stays 0.
    track.Completion = std::min(static_cast<float>(waiting + claimed) / static_cast<float>(std::max(amount, 1)), 1.f);
  }
  return track;
}

std::int64_t QuestRewardTrackModel::CountCompleted() const {
  return std::ranges::count_if(Models, &QuestRewardTrackObjectiveModel::IsCompleted);
}

std::optional<ClientRewardData> QuestStreakModel::Bonus() const {
  if (StreakRewards.empty()) return std::nullopt;
  // The list begins with length 1, hence the subtraction. With 5 rewards, a streak of 0 or 1 gives
  // the first, 3 the third and 9 the last.
  return StreakRewards[std::min(static_cast<std::size_t>(std::max(StreakCount, 1)), StreakRewards.size()) - 1];
}

}  // namespace client
