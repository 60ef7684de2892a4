/*
 * Shows the relics of the day on two shelves, one for generic relics and one for those of heroes,
 * and sells them for gems. Refresh rebuilds both shelves, the state of the reroll button and the
 * timer from the current shop data. A tap opens the confirmation popup, which is handed the
 * purchase as a function, and the reward flies from the tile once the popup reports success. When
 * the timer runs out, new player data is requested.
 */
#include "client/screens/shop/relic_offers.h"

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/run/animation/effects_controller.h"
#include "client/state/adverts/ads_manager.h"
#include "client/ui/confirmation/shop_confirm_popup.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/utils/async/pause.h"
#include "client/utils/time/time_texts.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Task;

namespace {

// Waits a little longer, so that the new day has begun for the engine, too.
constexpr std::int32_t SecondsPastMidnight = 10;

// Three copies give "×3".
std::string CopiesText(const engine::IndividualEquipmentDTO& offer) {
  return "×" + std::to_string(offer.ReplicasReward);
}

}  // namespace

void RelicOffersSection::Start() {
  ShopSection::Start();
  // The advert's readiness changes only the reroll button, so the tiles aren't bound again.
  _needs->Ads.ObserveReady(AdsManager::RefreshPremaItems)
      .Subscribe([this] { RefreshRerollState(); })
      .AddTo(UntilDestroyed());
  // The timer's callbacks use this section, so the timer must stop when the section is destroyed.
  platform::Hold([this] { _timer.Dispose(); }).AddTo(UntilDestroyed());
}

void RelicOffersSection::Refresh() {
  Relics generic, ofHeroes;
  // Keeps the sorted order within each shelf.
  for (const auto relic : RelicsOfTheDay()) (relic->IsGenericItem() ? generic : ofHeroes).push_back(relic);
  Fill(*_genericShelf, generic);
  Fill(*_heroShelf, ofHeroes);
  RefreshRerollState();
  StartNewTicker();
}

// Joins the relics still on offer with those already bought, so that a bought relic keeps its tile
// and shows as sold out. Bought relics without an asset are left out.
RelicOffersSection::Relics RelicOffersSection::RelicsOfTheDay() const {
  Relics relics;
  for (const auto& offer : Shop().IndividualEquipments) relics.push_back(_needs->Resources.GetEquipment(offer.Id));
  for (const platform::Guid& id : Shop().BoughtIndividualEquipments) {
    if (const auto relic = _needs->Resources.GetEquipment(id)) relics.push_back(relic);
  }
  // The order doesn't depend on which list a relic comes from, so tiles stay in place after a
  // purchase. With A and C on offer and B bought, all of one rarity and with ids in that order,
  // the shelf still shows A, B, C.
  std::ranges::sort(relics, {}, [](const auto relic) { return std::pair(relic->Rarity(), relic->Id()); });
  return relics;
}

void RelicOffersSection::Fill(ShopShelf& shelf, const Relics& relics) {
  const auto& tiles = shelf.Wares(relics.size());
  for (std::size_t i = 0; i < relics.size(); ++i) Bind(*tiles[i], *relics[i]);
}

void RelicOffersSection::Bind(ShopItemUi& tile, const EquipmentAsset& relic) {
  ShopItemLook look{.Title = relic.Name(), .Sprite = relic.Sprite(), .Rarity = relic.Rarity()};
  if (relic.Hero()) look.HeroSprite = _needs->Resources.GetHero(*relic.Hero()).Sprite();

  const auto offer = std::ranges::find(Shop().IndividualEquipments, relic.Id(), &engine::IndividualEquipmentDTO::Id);
  // Relics come from both lists, so one that is missing from the offers has been bought. Its tile
  // gets no handler and no price.
  look.IsSoldOut = offer == Shop().IndividualEquipments.end();
  if (look.IsSoldOut) return tile.Bind(look, {});

  look.Amount = CopiesText(*offer);
  look.Price = GemPriceText(offer->hardCurrencyPrice);
  // New means that the player doesn't own this relic yet.
  look.IsNew = !_needs->Equipment.Owned().Find(relic.Id());
  // Copies the offer, so that the purchase is made at the price on the tile. BuyEquipment refuses
  // if the price has changed since.
  tile.Bind(look, [this, &tile, offer = *offer] { return Buy(tile, offer); });
}

// Describes the first level, even if the player owns a higher one.
std::string RelicOffersSection::TextOf(const EquipmentAsset& relic) const {
  return _needs->Descriptions.ParseDescription(relic.GetInfoWithParams(relic.Data().GetRelicParameters(0)));
}

Task<> RelicOffersSection::Buy(platform::Weak<ShopItemUi> tile, engine::IndividualEquipmentDTO offer) {
  const EquipmentAsset& relic = *_needs->Resources.GetEquipment(offer.Id);
  const auto* const owned = _needs->Equipment.Owned().Find(offer.Id);
  // Shows the player's own relic if there is one, or else the plain asset. The function holds a
  // pointer to the global ShopPurchases and not to this section, so it doesn't depend on the shop
  // staying open.
  const RelicPurchase purchase{
      .Relic = owned ? OptionalEntityInstance(*owned) : OptionalEntityInstance(relic),
      .Copies = offer.ReplicasReward,
      .Buy = [purchases = &_needs->Purchases, offer] { return purchases->BuyEquipment(offer); }};
  const ShopConfirmPopupModel question{.Title = relic.Name(),
                                       .RelicPurchase = purchase,
                                       .Rarity = relic.Rarity(),
                                       .InfoBoxText = TextOf(relic),
                                       .TextOnButton = GemPriceText(offer.hardCurrencyPrice),
                                       .GemCost = offer.hardCurrencyPrice};
  // The tile may have gone while the popup was open; then the flight is left out.
  if (co_await _confirmation->ShowConfirmPopUp(question) && tile)
    co_await tile->FlyRewardA2B({ClientRewardType::Equipment, offer.ReplicasReward, offer.Id}, EffectType::None);
}

void RelicOffersSection::RefreshRerollState() const {
  namespace Words = ScriptLocalization::Code;
  const bool isReady = _needs->Ads.PlacementsReadyState().At(AdsManager::RefreshPremaItems);
  // A player who has every relic at its highest level would watch the advert for nothing.
  const bool mayDraw = !Shop().DidForceIndividualEquipmentsRefresh && !RelicsOfTheDay().empty();
  // The missing draw comes before the missing advert: after today's reroll the text is
  // Not_Available, even with an advert ready. The button needs both conditions.
  _rerollItemText->SetText(!mayDraw  ? Words::Not_Available()
                           : isReady ? Words::REFRESH_NOW()
                                     : Words::ADS_NOT_AVAILABLE());
  _rerollItems->SetInteractable(isReady && mayDraw);
}

void RelicOffersSection::StartNewTicker() {
  const platform::DateTime end = Shop().LastIndividualEquipmentsRefreshDate + platform::TimeSpan::FromDays(1);
  // With 3600 seconds left until the end of the day's offers, the timer runs for 3610.
  _timer = Timer::StartNewTimer(
      _needs->Clock.GetRemainingSeconds(end) + SecondsPastMidnight,
      [this](std::int32_t seconds) {
        // Never shows a negative time.
        _dailyShopTimerText->SetParams(TimeParseUtil::GetFormattedTime(std::max(seconds, 0)));
      },
      /*ignoreTimescale=*/true, [this] { OnDailyRefreshTime().Forget(); });
}

Task<> RelicOffersSection::OnDailyRefreshTime() {
  co_await Pause(1);
  // New offers come from the engine; this only asks for the player data, and doesn't need a turn
  // in ShopPurchases.
  co_await _needs->Purchases.RefreshPlayerData();
}

void RelicOffersSection::Describe(platform::Description<RelicOffersSection>& type) {
  type.Base<ShopSection>()
      .Members<&RelicOffersSection::_confirmation, &RelicOffersSection::_genericShelf, &RelicOffersSection::_heroShelf,
               &RelicOffersSection::_dailyShopTimerText, &RelicOffersSection::_rerollItems,
               &RelicOffersSection::_rerollItemText>()
      .Tagged(platform::Operation::Of<&RelicOffersSection::Reroll>());
}

}  // namespace client
