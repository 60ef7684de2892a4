// A chest that the engine has opened, from then until the player has seen what it held.
#pragma once

#include <cstdint>
#include <optional>

#include "client/integration/rewards/client_rewards.h"
#include "client/state/equipment/relic_slots.h"

namespace client {

class RelicChestAsset;

// What the player is offered at the end.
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
  ClientRewards Rewards;                  // in the order of their revealing
  std::int32_t OriginalPrice = 0;         // the gems that were paid; 0 for a chest that the player owned
  std::optional<std::int32_t> NextPrice;  // of another like it
  // After the first chest ever, the relic that the tutorial lets the player upgrade.
  std::optional<platform::Guid> FirstTimeOpenFreeUpgradePermaItemId;

  // The slot that was the next to open before, and the relics that the player had towards it.
  RelicMetaContext::NextSlot NextRelicSlot;
  std::int32_t PreRelicAmount = 0;

  std::int64_t AmountOfSameChestType = 0;  // that the player still owns; 0 for a gift
  bool IsFreeChest = false;
  bool IsPurchasable = false;
  bool IsExitForced = false;  // by the tutorial
  bool ShowPlayNewHero = false;

  // Until these end, the screen shows what the player had before.
  platform::Hold Coins;
  platform::Hold ChestExperience;
};

}  // namespace client
