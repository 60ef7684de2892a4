/*
 * Reacts to two signals to keep quest slots filled. A received command refreshes the slots of a
 * player who already has quest data, while a handled command creates that data once the lock
 * condition is met. A refresh first collects the free slots and open difficulties, then fills the
 * slots in order. The same vacancies are updated along the way, so a later slot cannot draw a
 * quest that an earlier one took.
 */
#include "engine/meta/quests/quest_service.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/quests_config.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Guid;

void QuestService::OnSignalReceived(const CommandReceivedSignal& signal) { TryRefreshQuests(*signal.Context.Player()); }

void QuestService::OnSignalReceived(const CommandHandledSignal& signal) {
  Player& player = *signal.Context.Player();
  const QuestsConfig& config = *_content.GameConfig().QuestsConfig;
  if (player.QuestsData || !_lockers.IsUnlocked(config.LockCondition, player)) return;
  // The data must exist before the refresh, which returns at once without it. Existing data ends
  // this function earlier, so `FtueQuests` are handed out only together with new data.
  player.QuestsData.emplace(config);
  TryRefreshQuests(player, config.FtueQuests);
}

void QuestService::TryRefreshQuests(Player& player, const ForcedQuests& forceIds) {
  if (!player.QuestsData) return;

  Vacancies vacancies = FindVacancies(*player.QuestsData);
  std::size_t slot = 0;
  for (const auto& [id, difficulty] : forceIds) {
    ForceQuestId(player, vacancies.Slots.at(slot++), id, difficulty);
    vacancies.SelectedQuests.Add(id);
  }
  for (; slot < vacancies.Slots.size(); ++slot) TryRefreshQuest(player, vacancies.Slots[slot], vacancies);
  _notifications.Add(platform::Make<QuestsRefreshedNotification>());
}

QuestService::Vacancies QuestService::FindVacancies(const QuestsPlayerData& quests) const {
  const QuestsConfig& config = *_content.GameConfig().QuestsConfig;
  const platform::DateTime now = _time.GetCurrentUtcDateTime().AddSeconds(TimeBufferInSeconds);

  Vacancies vacancies;
  vacancies.DifficultiesToFill = config.QuestAmountPerDifficulty;
  for (const auto& quest : quests.GetQuests()) {
    if (platform::Is<PlaceholderQuestState>(quest)) {
      vacancies.Slots.push_back(quest->Id);
      continue;
    }
    vacancies.SelectedQuests.Add(quest->Id);
    // A claimed quest doesn't use up its difficulty, even while it cools down. The buffer moves
    // `now` forward: with a completion at 12:00:00 and a cooldown of one hour, the slot is free
    // just after 12:59:58.
    if (const auto claimed = platform::As<ClaimedQuestState>(quest)) {
      if (claimed->CompletionTime.ToUtc() + config.QuestCooldown < now) vacancies.Slots.push_back(quest->Id);
    } else {
      --vacancies.DifficultiesToFill[quest->DifficultyType];
    }
  }
  return vacancies;
}

void QuestService::TryRefreshQuest(Player& player, const Guid& oldQuestId, Vacancies& vacancies) {
  std::vector<QuestDifficultyType> wanted;
  // A count falls below 0 if more quests of a difficulty are active than the configuration asks
  // for, such as 2 instead of 1. Such a difficulty is not offered.
  for (const auto& [difficulty, count] : vacancies.DifficultiesToFill) {
    if (count > 0) wanted.push_back(difficulty);
  }
  const QuestDifficultyType difficulty = _random.PickOne(wanted);

  const auto quest = DrawQuest(player, difficulty, vacancies);
  if (!quest) _debug.Log("failed to refresh quest, could not find a replacement quest", DebugMessageType::Error);
  // Without a replacement, the old quest starts again in its slot. If content has no quest with
  // the old id either, `ForceQuestId` throws.
  const Guid newQuestId = quest ? quest->Id : oldQuestId;
  ForceQuestId(player, oldQuestId, newQuestId, difficulty);
  vacancies.SelectedQuests.Add(newQuestId);
  --vacancies.DifficultiesToFill[difficulty];
}

platform::Ptr<const BaseQuestMetadata> QuestService::DrawQuest(Player& player, QuestDifficultyType difficulty,
                                                               const Vacancies& vacancies) {
  const GameContext context = _contexts.GetGameContext(player, nullptr);
  std::vector<platform::Ptr<const BaseQuestMetadata>> candidates;
  for (const auto& [id, quest] : _content.Quests()) {
    if (!vacancies.SelectedQuests.Contains(id) && quest->IsValidForPlayer(context, difficulty, _content)) {
      candidates.push_back(quest);
    }
  }
  if (candidates.empty()) return nullptr;

  // Pairs compare by their first value, so the random number decides only between equal counts.
  // With completions of 2, 0 and 0, one of the last two quests is drawn.
  std::vector<std::pair<std::uint32_t, float>> ranks;
  for (const auto quest : candidates) {
    const auto* const completed = player.Progress.StatisticsTracker.QuestStatistics.Find(quest->Id);
    ranks.emplace_back(completed ? completed->AmountOfQuestsCompleted : 0, _random.Next());
  }
  return candidates[std::ranges::min_element(ranks) - ranks.begin()];
}

void QuestService::ForceQuestId(Player& player, const Guid& questIdToReplace, const Guid& newQuestId,
                                QuestDifficultyType difficulty) {
  const auto quest = _content.GetQuestById(newQuestId);
  // Thrown before the player's data is touched, so the slot keeps its old state.
  if (!quest) throw platform::Exception("There is no quest for the slot " + questIdToReplace.ToString());
  player.QuestsData->ChangeQuestStateToActiveQuest(
      questIdToReplace, platform::Make<ActiveQuestState>(newQuestId, quest->GetTargetAmount(difficulty), difficulty),
      _debug);
}

}  // namespace engine
