/*
 * Reacts to the first chest that a player opens, if it has the id that content names, by looking
 * through its rewards for a relic that the player holds. The first match gets a full discount and
 * a notification, and ends the search. If no reward matches, an error is logged and no discount is
 * set.
 */
#include "engine/meta/equipment/first_chest.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"

namespace engine {

void PermaItemFtueController::OnSignalReceived(const ChestOpenedSignal& signal) {
  const RelicChestFtueConfig& config = _content.GameConfig().PremiumShopConfig->RelicShopConfig->RelicChestFtueConfig;
  if (signal.LifeTimeAmountChestsOpened != 1 || signal.ChestId != config.FtueChestId) return;

  Player& player = *signal.Context.Player();
  for (const auto& reward : signal.Rewards) {
    const auto relic = platform::As<const ExtendedRewardDTO<RelicInstanceRewardData>>(reward);
    // The relic must already be in the player's data here, so the rewards have to be granted
    // before this signal is sent.
    if (!relic || !player.RelicData.Relics.Contains(relic->ExtendedData.TypeId)) continue;
    player.PlayerRelicsData.SetDiscountProportion(relic->ExtendedData.TypeId, 1, _debug);
    _notifications.Add(platform::Make<FirstPermaItemChestOpened>(relic->ExtendedData.TypeId));
    return;
  }
  _debug.Log(fmt::format("[PermaItemFtue] Can't find awarded perma item with id {}, id was taken from "
                         "EquipmentChestFtueConfig.FreeUpgradeItemId",
                         config.FreeUpgradeItemId.ToString()),
             DebugMessageType::Error);
}

}  // namespace engine
