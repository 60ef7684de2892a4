// The data of an opened chest, for the screens that show its contents.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/rewards/client_rewards.h"
#include "client/state/equipment/relic_slots.h"

namespace client {

class RelicChestAsset;

// The player's choices at the end.
enum class GatchaActionInputType : std::int32_t {
  Hide,
  OfferBuyAnotherChest,
  OfferOpenAnotherChest,
  ForceExit,
  OfferToWatchAnotherAd,
  HasNoMoreAdToWatch,
  PlayNewHero,
  NotPurchasable,
  SinglePrice,
};

enum class GatchaEndActionResult : std::int32_t {
  Exit,
  TryBuyAnother,
  OpenAnotherChest,
  WatchAd,
  PlayNewHero,
};

struct GatchaOpenModel final : platform::Object {
  bool HasAnotherChestToOpen() const { return AmountOfSameChestType > 0; }
  GatchaActionInputType GetGatchaActionInput() const {
    using enum GatchaActionInputType;
    if (IsExitForced) return ForceExit;
    if (ShowPlayNewHero) return PlayNewHero;
    if (!IsPurchasable) return NotPurchasable;
    if (IsFreeChest) return HasAnotherChestToOpen() ? OfferToWatchAnotherAd : HasNoMoreAdToWatch;
    if (HasAnotherChestToOpen()) return OfferOpenAnotherChest;
    return OriginalPrice == 0 ? SinglePrice : OfferBuyAnotherChest;
  }

  platform::Ptr<const RelicChestAsset> ChestData;
  ClientRewards Rewards;                  // in the order in which they are shown
  std::int32_t OriginalPrice = 0;         // the price in gems; 0 if the player owned the chest
  std::optional<std::int32_t> NextPrice;  // the price of another one
  // If this is the player's first chest, the relic for the tutorial's free upgrade.
  std::optional<platform::Guid> FirstTimeOpenFreeUpgradePermaItemId;

  // The next relic slot before the chest was opened, and the relics that the player had for it.
  RelicMetaContext::NextSlot NextRelicSlot;
  std::int32_t PreRelicAmount = 0;

  std::int64_t AmountOfSameChestType = 0;  // the ones that the player still owns; 0 for a gift
  bool IsFreeChest = false;
  bool IsPurchasable = false;
  bool IsExitForced = false;  // the tutorial doesn't allow another chest
  bool ShowPlayNewHero = false;

  // Until these end, the counters show the old values.
  platform::Hold Coins;
  platform::Hold ChestExperience;
};

}  // namespace client
