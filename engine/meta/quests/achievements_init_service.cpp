/*
 * Creates the player's achievement data, or extends it with the achievements found in content.
 */
#include "engine/meta/quests/achievements_init_service.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/progress/achievements.h"
#include "engine/model/player/player.h"

namespace engine {

void AchievementsInitService::BeginWith(Player& player) const {
  if (player.Achievements || IsUnlocked(player)) Init(player);
}

void AchievementsInitService::OnSignalReceived(const PlayerLeveledUpSignal& signal) {
  Player& player = *signal.Context.Player();
  // Existing data is left alone here; new content is added at login.
  if (!player.Achievements && IsUnlocked(player)) Init(player);
}

bool AchievementsInitService::IsUnlocked(const Player& player) const {
  return _lockers.IsUnlocked(_content.GameConfig().AchievementsConfig->ContentLocker, player);
}

void AchievementsInitService::Init(Player& player) const {
  std::vector<platform::Guid> ids;
  for (const auto& [id, achievement] : _content.Achievements()) ids.push_back(id);
  // Emplacing again would throw away the progress already made, so existing data is kept and only
  // receives the full list of ids.
  if (!player.Achievements) player.Achievements.emplace();
  player.Achievements->Populate(ids);
}

}  // namespace engine
