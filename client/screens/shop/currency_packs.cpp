/*
 * Sells packs of soft currency for gems, and gems through the store or for an advert. Each Refresh
 * binds tiles to copies of the packs, and a tap runs a coroutine that leaves the purchase itself
 * to ShopPurchases and then lets the reward fly from the tile. The shown balance is held from
 * before the purchase until that flight has ended. The free gems always have the first tile of
 * their shelf, with a timer that runs only during the cooldown.
 */
#include "client/screens/shop/currency_packs.h"

#include <cmath>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/animation/effects_controller.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/confirmation/shop_confirm_popup.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/words.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/config/game_config.h"
#include "engine/config/shop/premium_shop.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using engine::PremiumShopBundleDTO;
using platform::Hold;
using platform::Task;
using platform::Weak;

ShopItemLook CurrencySection::LookOf(const PremiumShopBundleDTO& pack, VisualResourceType currency,
                                     std::string price) const {
  // Every pack needs a bundle asset, as the result is dereferenced at once. A file stem of "small"
  // gives the sprite "bundles/small".
  const PremiumBundleAsset& asset = *_needs->Resources.GetPremiumBundle(pack.Id);
  return {.Title = asset.PlayerFacingName(),
          .Sprite = "bundles/" + asset.FileStem(),
          .Amount = GetCurrencyFormatted(TotalAmountOf(pack), currency),
          .Price = std::move(price)};
}

// Only prepares the event. For free gems, ShopPurchases sends it once the claim has succeeded; for
// gem packs, it goes along to the store.
ShopPurchases::Exposure CurrencySection::PrepareExposure(AnalyticsOffersExposureOfferType offerType) const {
  return platform::Make<AnalyticsOffersExposurePrepare>(
      _needs->Analytics, AnalyticsOffersExposureEvent(_needs->Visit.Source, "", offerType));
}

void CurrencySection::Describe(platform::Description<CurrencySection>& type) {
  type.Base<ShopSection>().Members<&CurrencySection::_shelf>();
}

void SoftCurrencySection::Refresh() {
  const auto& packs = _needs->Packs.SoftCurrencyPacks();
  const auto& tiles = _shelf->Wares(packs.size());
  for (std::size_t i = 0; i < packs.size(); ++i) {
    // The handler keeps its own copy of the pack, so a tap buys what the tile showed when it was
    // bound.
    tiles[i]->Bind(LookOf(packs[i], VisualResourceType::SoftCurrency, GemPriceText(packs[i].Price)),
                   [this, tile = tiles[i], pack = packs[i]] { return Buy(tile, pack); });
  }
}

Task<> SoftCurrencySection::Buy(Weak<ShopItemUi> tile, PremiumShopBundleDTO pack) {
  const ShopItemLook look = LookOf(pack, VisualResourceType::SoftCurrency, GemPriceText(pack.Price));
  const ShopConfirmPopupModel question{
      .Title = look.Title,
      .Sprite = look.Sprite,
      .InfoBoxText = platform::Format(platform::TheLocalization().Translate("Shop/Florins Explained"), look.Amount),
      .TextOnButton = look.Price,
      .GemCost = pack.Price,
      .AnalyticsOffersExposurePrepare = PrepareExposure(AnalyticsOffersExposureOfferType::SoftCurrency)};
  if (!co_await _confirmation->ShowConfirmPopUp(question)) co_return;
  // Taken after the player has agreed and before the balance can change. It lives until the
  // coroutine ends, so it covers both the purchase and the flight.
  const Hold counter = HoldShownValues(_needs->PlayerData.SoftCurrency());
  // The tile is checked after the wait, because it may have gone by then. The purchase counts all
  // the same; only the flight is left out.
  if (co_await _needs->Purchases.BuySoftCurrencyPack(pack) && tile)
    co_await tile->FlyRewardA2B({ClientRewardType::SoftCurrency, TotalAmountOf(pack)}, EffectType::MediumCoinBlast);
}

void SoftCurrencySection::Describe(platform::Description<SoftCurrencySection>& type) {
  type.Base<CurrencySection>().Members<&SoftCurrencySection::_confirmation>();
}

void GemsSection::Start() {
  CurrencySection::Start();
  // The price texts depend on the store, so they are bound again when its availability changes.
  // Skip(1) leaves out the first value.
  _needs->Store.CanPurchase().Skip(1).Subscribe([this] { Refresh(); }).AddTo(UntilDestroyed());
  // The timer's callbacks use this section and its tile, so the timer must not outlive them.
  platform::Hold([this] { _freeGemTimer.Dispose(); }).AddTo(UntilDestroyed());
}

void GemsSection::Refresh() {
  const auto& packs = _needs->Packs.GemPacks();
  const auto& tiles = _shelf->Wares(1 + packs.size());
  BindFreeGems(*tiles.front());
  for (std::size_t i = 0; i < packs.size(); ++i) {
    tiles[1 + i]->Bind(LookOf(packs[i], VisualResourceType::HardCurrency, PriceTextOf(packs[i])),
                       [this, tile = tiles[1 + i], pack = packs[i]] { return Buy(tile, pack); });
  }
}

// Keeps the last price on the device, under a key for each IapId, and writes only when the text
// differs. If "4.99" is stored and the store says "5.49", then "5.49" is stored and shown, and it
// stays when the store has no answer. A pack that never had a price shows as unavailable. Needs a
// pack with an IapId.
std::string GemsSection::PriceTextOf(const PremiumShopBundleDTO& pack) const {
  StringPlayerPrefField lastPrice(OfDevice("LastPriceText_" + *pack.IapId));
  const IAPManager::Product product = _needs->Store.GetExistingProduct(*pack.IapId, /*logError=*/false);
  if (product && product->Metadata && product->Metadata->PriceText != lastPrice.Value())
    lastPrice.Set(product->Metadata->PriceText);
  return lastPrice.Value().empty() ? ScriptLocalization::Code::Currently_Unavailable() : lastPrice.Value();
}

Task<> GemsSection::Buy(Weak<ShopItemUi> tile, PremiumShopBundleDTO pack) {
  const Hold counter = HoldShownValues(_needs->PlayerData.HardCurrency());
  if (co_await _needs->Purchases.BuyGemPack(pack, PrepareExposure(AnalyticsOffersExposureOfferType::HardCurrency)) &&
      tile)
    co_await tile->FlyRewardA2B({ClientRewardType::HardCurrency, TotalAmountOf(pack)}, EffectType::LargeGemBlast);
}

void GemsSection::BindFreeGems(ShopItemUi& tile) {
  const engine::FreeGemsConfig& config = _needs->Resources.GetGameConfig().Data().PremiumShopConfig->FreeGemsConfig;
  const platform::DateTime now = _needs->Clock.GetCurrentUtcDateTime();
  // Without an earlier claim the gems are due now. After a claim at 10:00 with a cooldown of 4
  // hours, they are due at 14:00; at 12:30 the timer starts with 5400 seconds.
  const platform::DateTime due =
      Shop().LastFreeGemClaimUtc ? *Shop().LastFreeGemClaimUtc + config.CooldownBetweenClaims : now;
  const bool isDue = due <= now;

  tile.Bind({.Title = platform::TheLocalization().Translate("Shop/Free Gems"),
             .Sprite = "bundles/free_gems",
             .Amount = GetCurrencyFormatted(config.GemsPerAdView, VisualResourceType::HardCurrency),
             .Price = ScriptLocalization::Code::Free(),
             .CostsAnAdvert = !_needs->Ads.IsFreeAd(AdsManager::FreeGemRvPlacement),
             .CanBeBought = isDue},
            [this, &tile, gems = config.GemsPerAdView] { return ClaimFreeGems(tile, gems); });
  // Stops the timer of the previous binding before the early return. Otherwise it would go on
  // writing a countdown on a tile whose gems are due.
  _freeGemTimer.Dispose();
  if (isDue) return tile.ShowCountdown({});
  _freeGemTimer = Timer::StartNewTimer(
      static_cast<std::int32_t>(std::ceil((due - now).TotalSeconds())),
      [&tile](std::int32_t seconds) { tile.ShowCountdown(std::max(seconds, 0)); },
      /*ignoreTimescale=*/true, [this] { _needs->Purchases.RefreshPlayerData().Forget(); });
}

// The amount comes from the binding, so the flight shows the same number of gems as the tile did.
Task<> GemsSection::ClaimFreeGems(Weak<ShopItemUi> tile, std::int32_t gems) {
  const auto exposure = PrepareExposure(AnalyticsOffersExposureOfferType::HardCurrencyWithAds);
  const Hold counter = HoldShownValues(_needs->PlayerData.HardCurrency());
  if (co_await _needs->Purchases.TryClaimFreeGems(exposure) && tile)
    co_await tile->FlyRewardA2B({ClientRewardType::HardCurrency, gems}, EffectType::LargeGemBlast);
}

void GemsSection::RestorePurchases() { _needs->Store.StartRestorePreviousPurchases(); }

void GemsSection::Describe(platform::Description<GemsSection>& type) {
  // Makes RestorePurchases known as an operation, since no other code of this class calls it.
  type.Base<CurrencySection>().Tagged(platform::Operation::Of<&GemsSection::RestorePurchases>());
}

}  // namespace client
