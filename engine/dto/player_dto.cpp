/*
 * Builds the two parts of a player's answer that concern daily returns. A player who lacks the
 * stored data gets an absent value, not a record full of zeros.
 */
#include "engine/dto/player_dto.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/daily_returns.h"

namespace engine {

std::optional<DailyRewardDto> DailyRewardDto::Create(const std::optional<PlayerDailyRewardData>& data,
                                                     const GameMetadataController& gameMetadataController,
                                                     const ITimeUtils& timeUtils) {
  // The optional is passed on before anyone checks it, so GetNextRewardCooldown has to accept a
  // player without data. An empty cooldown also leaves the whole record out.
  const auto cooldown = gameMetadataController.GameConfig().DailyRewardMetadata->GetNextRewardCooldown(data, timeUtils);
  if (!data || !cooldown) return std::nullopt;
  return DailyRewardDto{*cooldown, data->RewardIndex};
}

std::optional<PlayerConsecutiveLoginsDTO> PlayerConsecutiveLoginsDTO::Create(
    const std::optional<PlayerConsecutiveLogins>& playerConsecutiveLogins) {
  if (!playerConsecutiveLogins) return std::nullopt;
  // Only the day of the last login is passed on, without its time.
  return PlayerConsecutiveLoginsDTO{playerConsecutiveLogins->ConsecutiveLogins,
                                    playerConsecutiveLogins->LastLoginUtcDate.Date()};
}

}  // namespace engine
