/*
 * Finds out whether a relic will reach the player anyway, and returns a translated sentence that
 * names the source. WhoBrings tries the sources in a fixed order and stops at the first hit: the
 * chest of the relic's hero, the daily gifts still to come, then the rewards of later levels. An
 * empty string means that none of them brings it.
 */
#include "client/state/unlocks/coming_relics.h"

#include <algorithm>
#include <ranges>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/unlocks/unlock_progression.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

std::string ComingRelics::WhoBrings(const platform::Guid& relic) const {
  platform::Localization& texts = platform::TheLocalization();
  if (const auto hero = _resources.GetEquipment(relic)->Hero()) {
    const HeroAsset& owner = _resources.GetHero(*hero);
    const auto gift = owner.Data().UnlockChestId;  // it comes with the first run of theirs
    // If the hero has no such chest in stock, the relic can still be found among the gifts or
    // levels below.
    if (gift && ChestsInStock(_playerData, *gift) > 0)
      return platform::Format(texts.Translate("Items/Comes With A Hero"), owner.Name());
  }
  if (IsAmongTheNextGifts(relic)) return texts.Translate("Items/Comes As A Gift");
  // Level indexes start at 0, but players see them from 1: at index 4 the search begins with 5,
  // which is shown as level 6. MaxLevel itself is left out.
  for (std::int32_t level = _playerData.PlayerLevelIndex().Data().Value() + 1; level < _levels.MaxLevel(); ++level) {
    const ClientRewards rewards = ToClientRewards(_levels.GetModel(level).Rewards, _resources);
    if (std::ranges::find(rewards, relic, &ClientRewardData::TypeId) != rewards.end())
      return platform::Format(texts.Translate("Items/Comes With A Level"), level + 1);
  }
  return "";
}

bool ComingRelics::IsAmongTheNextGifts(const platform::Guid& relic) const {
  const std::optional<std::int32_t> next = _gifts.DailyBonusIndex().Value();
  if (!next) return false;
  const auto& gifts = _resources.GetGameConfig().Data().DailyRewardMetadata->Rewards;
  // Skips the gifts before the index: with 2, the search begins at the third. Rewards of other
  // kinds fail the cast and don't match.
  return std::ranges::any_of(gifts | std::views::drop(*next), [&relic](const auto& gift) {
    const auto one = platform::As<const engine::RelicInstanceRewardLogic>(gift);
    return one && one->Data.TypeId == relic;
  });
}

}  // namespace client
