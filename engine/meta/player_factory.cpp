/*
 * Starts from a default Player and sets what depends on the clock, the save version or content.
 */
#include "engine/meta/player_factory.h"

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"

namespace engine {

platform::Ref<Player> PlayerFactory::Create() const {
  const auto player = platform::Make<Player>();
  // The integer division drops the fraction, so 1.9 seconds after the epoch gives 1.
  player->CreationTime = (_timeUtils.GetDeviceUtcDateTime() - platform::DateTime::UnixEpoch()).Ticks() /
                         platform::TimeSpan::TicksPerSecond;
  player->CurrentPlayerVersion = Player::LatestPlayerVersion;
  player->StartOfSessionUtc = _timeUtils.GetCurrentUtcDateTime();
  // Starting at the present time makes the wait for the next free chest count from the player's
  // creation. The starting chests are added separately below.
  player->PremiumShopData.LastFreeChestRefresh = _timeUtils.GetCurrentUtcDateTime();
  const FreeRelicChestConfig& chest = _content.GameConfig().PremiumShopConfig->RelicShopConfig->FreeRelicChestConfig;
  player->PremiumShopData.IncreaseChestAmount(chest.ChestId, chest.StartingAmount);
  return player;
}

}  // namespace engine
