/*
 * Opens the chest that belongs to the current hero, or returns false without showing a chest if
 * the hero has none or it is not in stock.
 */
#include "client/screens/heroes/hero_gift.h"

#include "client/contracts/screens/chests.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/heroes/heroes_data.h"
#include "engine/config/worlds/hero_metadata.h"

namespace client {

platform::Task<bool> HeroGift::TryShow(PopupMoment) {
  const auto gift = _heroes.GetCurrentHeroVisualModel().HeroAsset.Data().UnlockChestId;
  if (!gift || ChestsInStock(_playerData, *gift) == 0) co_return false;
  co_return co_await ShowGatchaScene(_scenes, *gift, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true);
}

}  // namespace client
