#include "client/state/quests/achievement_context.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/dto/player_dto.h"
#include "platform/text/localization.h"

namespace client {

bool AchievementClientDto::HasChanged(const engine::AchievementDTO& newer) const {
  return newer.CurrentLevelIndex != Dto.CurrentLevelIndex || newer.UnclaimedLevelIndex != Dto.UnclaimedLevelIndex ||
         newer.CurrentProgress != Dto.CurrentProgress;
}

void AchievementContext::Initialize() {
  _languageChanges = platform::TheLocalization().Localized.Add([this] {
    const auto entries = _achievementDtos.Entries();
    for (const auto& [id, entry] : entries) _achievementDtos.Set(id, Create(entry.Dto));
  });
}

void AchievementContext::OnNewPlayer(const engine::PlayerDTO& player) {
  _isFeatureUnlocked.Set(player.Achievements.has_value());
  if (!player.Achievements) return;
  for (const engine::AchievementDTO& dto : player.Achievements->Achievements) {
    const AchievementClientDto* const known = _achievementDtos.Find(dto.Id);
    if (!known || known->HasChanged(dto)) _achievementDtos.Set(dto.Id, Create(dto));
  }
  std::int32_t claimable = 0;
  for (const auto& [id, entry] : _achievementDtos) claimable += entry.IsClaimable() ? 1 : 0;
  _notificationCount.Set(claimable);
}

AchievementClientDto AchievementContext::Create(const engine::AchievementDTO& dto) const {
  const AchievementAsset& asset = *_needs.Resources.GetAchievementAsset(dto.Id);
  const std::int32_t tier = std::max(dto.UnclaimedLevelIndex, dto.CurrentLevelIndex);
  AchievementClientDto entry{dto, asset.GetTierTitle(tier), asset.Description(), asset.Tiers().at(tier)};
  if (_needs.Resources.GetGameConfig().Data().AchievementsConfig->DidReachMaxLevel(dto.UnclaimedLevelIndex))
    return entry;

  entry.TargetProgress = asset.Data().GetTarget(dto.UnclaimedLevelIndex);
  const auto rewards = _needs.MetaBridge.GetConcreteReward({asset.Data().Rewards.at(dto.UnclaimedLevelIndex)}).Result();
  if (rewards.Body) entry.Rewards = rewards.Body->ConcreteRewardsData;
  return entry;
}

}  // namespace client
