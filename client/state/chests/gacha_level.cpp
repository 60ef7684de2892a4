/*
 * Takes the chest shop's experience and level from each player state it receives, and reads from
 * the game's configuration how much experience a level needs.
 */
#include "client/state/chests/gacha_level.h"

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/dto/player_dto.h"

namespace client {

std::int32_t GachaLevelContext::GetLevelToMaxProgress(std::int32_t level) const {
  const std::vector<std::int32_t>& requirements =
      _needs.Resources.GetGameConfig().Data().PremiumShopConfig->XpToLevelUp;
  // With three entries in the table, levels 0 to 2 use it, and level 3 or a negative level gets
  // the fallback.
  if (level >= 0 && level < std::ssize(requirements)) return requirements[level];
  return static_cast<std::int32_t>(_gachaExperience.Data().Value());
}

void GachaLevelContext::OnNewPlayer(const engine::PlayerDTO& player) {
  _gachaExperience.SetData(player.PremiumShopDTO.XpDto.Xp);
  _gachaLevel.SetData(player.PremiumShopDTO.XpDto.Level);
}

}  // namespace client
