// Bundles for money and for gems, and gems for an advert. The client has already handled the purchase or the advert.
#include <fmt/format.h>

#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/rewards/premium_bundle_service.h"
#include "engine/model/player/player.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// The last step of both kinds of purchase. It takes no payment, so a caller must have settled that
// before.
Ref<BuyPremiumBundleResponse> HandOver(IGameContainer& container, Player& player, const IPremiumShopBundle& bundle) {
  const auto response = Make<BuyPremiumBundleResponse>();
  response->Rewards = container.GetInstance<PremiumBundleService>().GiveBundleRewards(player, bundle);
  return response;
}

// Charges nothing, as the money was paid outside this code. An unknown bundle is logged with its
// id, so that a purchase without rewards can be traced.
Ref<BuyPremiumBundleResponse> BuyIAPBundle(IGameContainer& container, Player& player,
                                           const BuyIAPPremiumBundleRequest& request) {
  player.PremiumShopData.IsPayingUser = true;  // set for every purchase, even if the bundle is not given
  const auto bundle = container.GetInstance<GameMetadataController>().GetPremiumShopBundleById(request.Id);
  if (bundle) return HandOver(container, player, *bundle);
  return Refusal<BuyPremiumBundleResponse>(
      container.GetInstance<IDebug>(),
      fmt::format("[BuyIAPBundle] bundle with id {} can't be found", request.Id.ToString()));
}

// Finds the bundle, checks its kind, and takes the gems last. So no refusal can follow a payment.
Ref<BuyPremiumBundleResponse> BuyHardCurrencyPremiumBundle(IGameContainer& container, Player& player,
                                                           const BuyHardCurrencyPremiumBundleRequest& request) {
  using Response = BuyPremiumBundleResponse;
  auto& debug = container.GetInstance<IDebug>();
  const std::string id = request.Id.ToString();
  const auto bundle = container.GetInstance<GameMetadataController>().GetPremiumShopBundleById(request.Id);
  if (!bundle) {
    return Refusal<Response>(debug, fmt::format("[BuyHardCurrencyPremiumBundle] bundle with id {} can't be found", id));
  }
  // Only this kind of bundle has a price in gems. For a bundle of another kind the cast gives
  // null, and the request is refused, so a bundle sold for money cannot be had here.
  const auto forGems = platform::As<const PremiumShopHardCurrencyBundleMetadata>(bundle);
  if (!forGems) {
    return Refusal<Response>(
        debug, fmt::format("[ProcessHardCurrencyBundle] bundle with id {} is not hard currency bundle", id));
  }
  if (!player.Resources.TryToConsume(MetaGameResourceType::HardCurrency, forGems->Price)) {
    return Refusal<Response>(debug, "[ProcessHardCurrencyBundle] not enough currency to purchase",
                             ResponseResultType::NotEnoughCurrency);
  }
  return HandOver(container, player, *bundle);
}

// The time of the last claim is the only limit here. A refused claim leaves it alone, so asking
// too early does not make the wait longer.
Ref<BaseNonGameResponse> TryGiveFreeGems(IGameContainer& container, Player& player, const BaseRequest&) {
  const auto& config = container.GetInstance<GameMetadataController>().GameConfig().PremiumShopConfig->FreeGemsConfig;
  const platform::DateTime now = container.GetInstance<ITimeUtils>().GetCurrentUtcDateTime();
  // A reference, so that the assignment below changes the player's save and not a local copy.
  auto& lastClaim = player.PremiumShopData.LastFreeGemsClaimUtc;
  // An empty time means that the player has never claimed, and the first claim passes at once.
  // With a cooldown of 4 hours and a claim at 10:00, 13:59 is refused and 14:00 is accepted,
  // because only a strictly later end refuses.
  if (lastClaim && *lastClaim + config.CooldownBetweenClaims > now) return Refusal<BaseNonGameResponse>();

  player.Resources.TryToAdd(MetaGameResourceType::HardCurrency, config.GemsPerAdView);
  lastClaim = now;
  return Make<BaseNonGameResponse>();
}

}  // namespace

Reply<BuyPremiumBundleResponse> GameApi::BuyIAPPremiumBundle(BuyIAPPremiumBundleRequest request) {
  return NonGameCommandWrapper(_gameContainer, std::move(request), BuyIAPBundle, SyncRemotely::Yes);
}

Reply<BuyPremiumBundleResponse> GameApi::BuyPremiumBundleWithHardCurrency(BuyHardCurrencyPremiumBundleRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, BuyHardCurrencyPremiumBundle, SyncRemotely::Yes);
}

// The claim has no data of its own, so an empty BaseRequest fills the place that the wrapper
// needs.
Reply<BaseNonGameResponse> GameApi::TryClaimFreeGemsForRv() {
  return NonGameCommandWrapper(_gameContainer, BaseRequest(), TryGiveFreeGems, SyncRemotely::Yes);
}

}  // namespace engine
