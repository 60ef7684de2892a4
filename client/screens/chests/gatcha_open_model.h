// What the engine has opened at one tap, a chest or all that waited, from then until the player has seen what it held.
#pragma once

#include <algorithm>
#include <cstdint>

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
};

enum class GatchaEndActionResult : std::int32_t {
  Exit,
  TryBuyAnother,
  OpenAnotherChest,
  WatchAd,
  PlayNewHero,
  OpenAllChests,
};

struct GatchaOpenModel final : platform::Object {
  static constexpr std::size_t MostBubbles = 6;  // at once

  bool IsTogether() const { return Chests > 1 || IsHandedOver; }
  // By the summary alone. The bubbles of a single chest come by turns, and among a treasure's are the best of all.
  bool IsToldAtOnce() const { return IsTogether() && !IsTreasure && InBubbles().size() > MostBubbles; }
  // The relics, each a find. What else there is counts itself in beside them.
  ClientRewards InBubbles() const { return WithRelics(true); }
  ClientRewards Besides() const { return WithRelics(false); }
  bool HasAnotherChestToOpen() const { return AmountInStock > 0 || AmountOfSameChestType > 0; }
  GatchaActionInputType GetGatchaActionInput() const {
    using enum GatchaActionInputType;
    if (IsExitForced) return ForceExit;
    if (ShowPlayNewHero) return PlayNewHero;
    if (IsHandedOver) return NotPurchasable;
    if (AmountInStock > 0) return OfferOpenAnotherChest;
    // Nobody who has just been given one is asked to pay for the next.
    if (!IsPurchasable || (OriginalPrice == 0 && !IsFreeChest)) return NotPurchasable;
    if (IsFreeChest) return AmountOfSameChestType > 0 ? OfferToWatchAnotherAd : HasNoMoreAdToWatch;
    return CanPayNext ? OfferBuyAnotherChest : NotPurchasable;
  }

  platform::Ptr<const RelicChestAsset> ChestData;  // of several, the finest
  std::int32_t Chests = 1;
  std::string Title;                      // a term, if what is opened is known by another name
  bool IsHandedOver = false;              // with all else that waited
  bool IsTreasure = false;                // such as a boss leaves
  bool HasGifts = false;                  // relics that no chest has held
  ClientRewards Rewards;                  // in the order of their revealing
  std::int32_t OriginalPrice = 0;         // the gems that were paid
  std::optional<std::int32_t> NextPrice;  // of another like it
  bool CanPayNext = false;                // or else an offer would lead from the loot straight to a till
  // After the first chest ever, the relic that the tutorial lets the player upgrade.
  std::optional<platform::Guid> FirstTimeOpenFreeUpgradePermaItemId;

  // The slot that was the next to open before, and the relics that the player had towards it.
  RelicMetaContext::NextSlot NextRelicSlot;
  std::int32_t PreRelicAmount = 0;

  // What waits besides, without an advert: nothing after a gift.
  platform::Ptr<const RelicChestAsset> NextInStock;  // like this one, if there is another
  std::int64_t AmountInStock = 0;
  std::int64_t AmountAtOnce = 0;  // of them, by a single tap
  std::int64_t AmountOfSameChestType = 0;
  bool IsFreeChest = false;
  bool IsPurchasable = false;
  bool IsExitForced = false;  // by the tutorial
  bool ShowPlayNewHero = false;

  // Until these end, the screen shows what the player had before.
  platform::Hold Coins;
  platform::Hold ChestExperience;

 private:
  ClientRewards WithRelics(bool areRelics) const {
    ClientRewards some;
    std::ranges::copy_if(Rewards, std::back_inserter(some),
                         [=](const ClientRewardData& reward) { return reward.TypeId.has_value() == areRelics; });
    return some;
  }
};

}  // namespace client
