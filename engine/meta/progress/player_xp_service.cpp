/*
 * GiveXp adds XP to the player and spends it level by level, gathering rewards and unlocked
 * features on the way. However many levels are gained, it sends one signal and one notification at
 * the end. Handle is separate from this: it only lists the XP bonuses of a run for the client.
 */
#include "engine/meta/progress/player_xp_service.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/progress/player_levels.h"
#include "engine/contracts/notifications.h"
#include "engine/contracts/signals.h"
#include "engine/dto/xp_details_dto.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Ref;

namespace {

// Null means that the source has no DTO, which the caller logs as an error. A new kind of bonus
// needs a case here.
Ref<MultiplicativeXpDetailsDTO> MapXpBonusToDto(SourceType xpBonus, float multiplier) {
  if (xpBonus != SourceType::ConsecutiveLogins) return nullptr;
  return platform::Make<XpConsecutiveLoginsDto>(multiplier);
}

}  // namespace

void PlayerXpService::GiveXp(const IGameContext& context, std::int64_t xpToGive) {
  const PlayerLevelsMetadata& levels = *_content.GameConfig().PlayerLevels;
  PlayerXpData& xp = context.Player()->Progress.XpData;
  std::int64_t required = levels.GetXpRequirementForLevel(xp.Level);

  // The old level and XP must be copied before the grant changes them. The list of requirements
  // starts with the old level's, so it ends up one longer than the number of levels gained.
  LevelUpAggregatedData levelUp;
  levelUp.PreviousLevelIndex = xp.Level;
  levelUp.PreviousExperience = xp.Xp;
  levelUp.RequiredXpPerLevel = {required};

  xp.Xp = SafeLongAddition(xp.Xp, xpToGive);
  // With 80 XP, a grant of 200 and requirements of 100, 150 and 200, the total goes 280, 180, 30,
  // which is two levels. A requirement of 0 or less ends the climb and leaves the XP unspent.
  while (required > 0 && xp.Xp >= required) {
    if (xp.Level - levelUp.PreviousLevelIndex == MaxLevelsPerGrant) {
      _debug.Log(fmt::format("The player has experience for more than {} levels", MaxLevelsPerGrant),
                 DebugMessageType::Error);
      // The levels gained so far are still announced below. The XP that is left stays with the
      // player, and the next grant continues from it.
      break;
    }
    xp.Xp -= required;
    // Rewards belong to the level being left, so this comes before the increment. Features are
    // looked up after it, for the level reached.
    std::ranges::move(GetRewardsForLevel(context, xp.Level), std::back_inserter(levelUp.Rewards));
    required = levels.GetXpRequirementForLevel(++xp.Level);
    levelUp.RequiredXpPerLevel.push_back(required);
    for (const auto feature :
         GetUnlockedFeaturesAtPlayerIndex(_content.GameConfig(), _content.SeasonPassConfig(), xp.Level)) {
      levelUp.UnlockedFeatures.Add(feature);
    }
  }
  if (xp.Level == levelUp.PreviousLevelIndex) return;

  levelUp.CurrentLevelIndex = xp.Level;
  levelUp.CurrentExperience = xp.Xp;
  // Must come before the notification, which moves levelUp away.
  _signals.SendSignal(PlayerLeveledUpSignal{context, levelUp.PreviousLevelIndex, levelUp.CurrentLevelIndex});
  _notifications.Add(platform::Make<HeroLevelUpNotification>(std::move(levelUp)));
}

ConcreteRewards PlayerXpService::GetRewardsForLevel(const IGameContext& context, std::int32_t playerLevel) const {
  const auto& rewards = _content.GameConfig().PlayerLevels->Rewards;
  // Levels beyond the list get its last rewards: with 50 entries, level 60 uses index 49.
  return rewards[ClampArrayIndex(playerLevel, rewards.size())]->CreateConcreteRewards(context);
}

std::vector<Ref<MultiplicativeXpDetailsDTO>> PlayerXpService::Handle(
    const CollectXpMultiplierDetailsDtoRequest& request) {
  const auto bonuses = request.Game ? request.Game->GameModuleProvider.TryGet<XpBonusGameModule>() : nullptr;
  if (!bonuses) return {};

  std::vector<Ref<MultiplicativeXpDetailsDTO>> details;
  for (const auto& [source, multiplier] : bonuses->GetXpBonuses()) {
    if (auto detail = MapXpBonusToDto(source, multiplier)) {
      details.push_back(std::move(detail));
    } else {
      _debug.Log("No DTO mapping found for " + platform::ToString(source), DebugMessageType::Error);
    }
  }
  return details;
}

}  // namespace engine
