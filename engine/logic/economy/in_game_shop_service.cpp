/*
 * Builds the shop state of a run from the configured amounts, weights and prices, and turns its
 * slots into sold ones as the player buys. A new shop takes the offers of the previous one as a
 * list of what to leave out. Each purchase follows the same path: take the payment, mark the slot,
 * hand over the goods or boosters, and then calculate the prices again, because the payment has
 * changed the balance on which they depend. Offers belong to their slots, so marking a slot as
 * sold can destroy the offer that is being bought.
 */
#include "engine/logic/economy/in_game_shop_service.h"

#include <algorithm>

#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/eligible_symbols.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/math_utils.h"
#include "engine/logic/pickers/booster_generator.h"
#include "engine/logic/pickers/entity_picker.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::As;
using platform::Guid;
using platform::Make;
using platform::Ref;

namespace {

// Whether the shop offers the entity or has sold it already.
bool Shows(const InGameShopInputState::Offers& offers, const Guid& id) {
  return std::ranges::any_of(offers, [&](const auto& offer) { return offer->GetMetaDataId() == id; });
}

void ShowDiscounts(const Game& game, InGameShopInputState& shop) {
  if (const auto discounts = game.GameModuleProvider.TryGet<InGameShopPriceDiscountModule>()) {
    shop.DiscountData = {discounts->GetPriceDiscounts()};
  }
}

// The sold slot keeps the id, so Shows still finds it and the next shop can leave it out. Slots
// sold before are passed over, so if two slots have the same id, a second sale marks the second
// one.
void MarkAsBought(InGameShopInputState::Offers& offers, const Guid& id) {
  const auto sold = std::ranges::find_if(offers, [&](const auto& offer) {
    return !platform::Is<BoughtInGameShopOffer>(offer) && offer->GetMetaDataId() == id;
  });
  if (sold != offers.end()) *sold = Make<BoughtInGameShopOffer>(id);
}

}  // namespace

void InGameShopService::SetInGameShopInputState(const IGameContext& context, std::int32_t rerolledAmount,
                                                std::int32_t rvWatchedAmount, std::int32_t updatedAmount) {
  Game& game = *context.Game();
  // This is null when the current state is not a shop, and then nothing is left out of the offers.
  const auto previous = game.InputQueue.CurrentState().As<InGameShopInputState>();
  const auto shop = Make<InGameShopInputState>();
  shop->Symbols = GenerateEntityOffers(context, previous ? previous->Symbols : Offers());
  shop->BoosterPacks = GenerateBoosterPackOffers(context, previous ? previous->BoosterPacks : Offers());
  shop->RerollPrice = PriceOf(Config().GetReRollPrice(rerolledAmount), game);
  shop->UpgradeSymbolData = GenerateUpgradeSymbolData(context, updatedAmount);
  shop->RerollCounter = rerolledAmount;
  shop->RvWatched = rvWatchedAmount;
  ShowDiscounts(game, *shop);
  // Counted only after the offers are made, because GenerateBoosterPackOffers takes a count of 0
  // as the sign of the player's first shop. If it were counted earlier, the free pack would not be
  // offered.
  ++context.Player()->Progress.StatisticsTracker.AmountOfInGameShopsOpened;
  game.InputQueue.ExtendCurrentInputState(shop);
}

InGameShopUpgradeSymbolInputStateData InGameShopService::GenerateUpgradeSymbolData(const IGameContext& context,
                                                                                   std::int32_t updatedAmount) const {
  InGameShopUpgradeSymbolInputStateData upgrade;
  upgrade.UpgradesUsed = updatedAmount;
  // If the config has no price for this number of upgrades, both the price and the list of symbols
  // stay empty.
  if (const auto price = Config().GetEntityUpgradePrice(updatedAmount, _debug)) {
    upgrade.Price = PriceOf(price, *context.Game());
    for (const InstanceId id : GetUpgradableSymbols(context)) upgrade.SupportedEntities.Add(id);
  }
  return upgrade;
}

void InGameShopService::RegeneratePrices(const IGameContext& context, InGameShopInputState& shop) const {
  const auto regenerate = [&](InGameShopPrice& price) {
    // Starts from the original price and not from the present split, so that repeated calls don't
    // build on each other's results.
    price = PriceOf(price.InGameShopCurrencyOriginalPrice, *context.Game());
  };
  // A purchase can use up the last symbol that takes a booster or bring in the first one, so the
  // packs are switched on or off along with the prices.
  const bool canBoost = !GetBoostableSymbols(context).empty();
  for (const Offers* const offers : {&shop.Symbols, &shop.Items, &shop.BoosterPacks}) {
    for (const auto& offer : *offers) {
      if (const auto unsold = As<BaseInGameShopOffer>(offer)) regenerate(unsold->Price);
      if (const auto pack = As<InGameBoosterPackShopOffer>(offer)) pack->IsAvailable = canBoost;
    }
  }
  if (shop.UpgradeSymbolData.Price) regenerate(*shop.UpgradeSymbolData.Price);
  if (shop.RerollPrice) regenerate(*shop.RerollPrice);
  ShowDiscounts(*context.Game(), shop);
}

bool InGameShopService::TryPurchaseEntity(const IGameContext& context, InGameShopInputState& shop,
                                          const InGameEntityShopOffer& offer) {
  // This reference keeps the goods alive, because the offer is destroyed when it leaves its slot.
  const Ref<const IEntityMetadataReferences> goods = offer.MetadataReferences;
  const Guid& id = goods->EntityId();
  // Payment comes before any other change, so a refusal leaves nothing to undo.
  if (!TryPay(context, offer.Price)) {
    _debug.Log("Not enough currency to purchase entity " + id.ToString(), DebugMessageType::Error);
    return false;
  }
  // An id that the content knows as a symbol is sold from the symbols, any other from the items.
  MarkAsBought(_content.GetSymbolById(id) ? shop.Symbols : shop.Items, id);
  const auto bought = _entityFactory.Create(context, *goods);
  RegeneratePrices(context, shop);
  // The list of upgradable symbols was made with the shop, so a symbol bought since has to be
  // added to it. The factory may return nothing, and then there is nothing to add.
  if (bought && std::ranges::count(GetUpgradableSymbols(context), bought->InstanceId()) > 0) {
    shop.UpgradeSymbolData.SupportedEntities.Add(bought->InstanceId());
  }
  return true;
}

std::optional<BoostedSymbolList> InGameShopService::TryPurchaseBoosterPack(
    const IGameContext& context, InGameShopInputState& shop, const InGameBoosterPackShopOffer& offer,
    const BoosterPackService::Choice& symbolsToBoostInstanceIds) {
  const auto pack = _content.GetBoosterPackById(offer.BoosterPackId);
  if (!pack) {
    _debug.Log("Booster pack with id " + offer.BoosterPackId.ToString() + " not found", DebugMessageType::Error);
    return std::nullopt;
  }
  // Asked before the payment, because nothing below gives the money back if the pack refuses the
  // choice.
  if (!_boosterPacks.Accepts(context, *pack, symbolsToBoostInstanceIds)) return std::nullopt;
  if (!TryPay(context, offer.Price)) {
    _debug.Log("Not enough currency to purchase booster pack " + pack->Id.ToString(), DebugMessageType::Error);
    return std::nullopt;
  }
  auto boosted = _boosterPacks.ApplyBoosterPack(context, *pack, symbolsToBoostInstanceIds);
  // Two slots may hold the same pack, so the slot is found by its offer and not by the pack.
  for (auto& slot : shop.BoosterPacks) {
    if (slot.Get() != &offer) continue;
    slot = Make<BoughtInGameShopOffer>(pack->Id);
    // The search must end here: the offer may be gone now, so its address means nothing for the
    // slots that follow.
    break;
  }
  RegeneratePrices(context, shop);
  return boosted;
}

bool InGameShopService::TryPay(const IGameContext& context, const InGameShopPrice& price) {
  std::int32_t& balance = context.Game()->Inventory.InGameCurrencyAmount;
  // An empty optional compares as less than any number, so a price without this part passes the
  // check.
  if (price.InGameShopCurrencyPrice > balance) return false;
  // This call can fail, so the balance is checked before it and lowered only after it. With a
  // price of 30 in the run's currency and 2 in hard currency, and a balance of 40, a refusal here
  // leaves the 40 untouched and a success leaves 10.
  if (!context.Player()->Resources.TryToConsume(MetaGameResourceType::HardCurrency,
                                                price.HardCurrencyPrice.value_or(0))) {
    return false;
  }
  balance -= price.InGameShopCurrencyPrice.value_or(0);
  return true;
}

std::int32_t InGameShopService::GetInGameCurrencyForStageCompletion(const Game& game, std::int32_t stageIndex) const {
  const float multiplier = game.ActiveModifiers.NumericModifiers().GetModifierValue(
      NumericParameterType::InGameCurrencyFromStageCompletionMultiplier);
  // The product is made whole only after the multiplication, so a fraction in the multiplier
  // counts: 10 with a multiplier of 1.5 gives 15.
  return CutToWhole<std::int32_t>(static_cast<float>(Config().InGameCurrencyFromStageIndexCompletion.Get(stageIndex)) *
                                  multiplier);
}

InGameShopService::Offers InGameShopService::GenerateEntityOffers(const IGameContext& context, const Offers& previous) {
  const InGameShopConfig& config = Config();
  std::vector<Guid> pool;
  for (const auto& [id, symbol] : _content.Symbols()) {
    // What the previous shop showed is left out whether it was sold or not. The pool is not filled
    // up again if this leaves few symbols.
    if (!symbol->GetComponents(false).Has<ExcludeFromInGameShopComponent>(true) && !Shows(previous, id)) {
      pool.push_back(id);
    }
  }
  const auto pick = EntityPickEventMetadataBuilderFactory::CreateSymbolPicker(config.AmountOfSymbolsToSell)
                        .WithRarityGenerator(config.SymbolRarityWeights)
                        .WithUpgradeChance(config.SymbolUpgradeChance)
                        .WithEntityPool(std::move(pool))
                        .Build(context);

  const PickerOptions symbols = _picker.GeneratePicks(context, *pick);
  // This has to come before the loop, so that the prices are calculated from the symbols with the
  // boosters they may have got.
  _boosterGenerator.GenerateBoostersForInGameShop(context, symbols);

  Offers offers;
  for (const auto& symbol : symbols) {
    const auto offer = Make<InGameEntityShopOffer>();
    offer->MetadataReferences = symbol;
    offer->Price = PriceOf(config.GetEntityPrice(*As<SymbolMetadataReferences>(symbol), _content), *context.Game());
    offers.push_back(offer);
  }
  return offers;
}

InGameShopService::Offers InGameShopService::GenerateBoosterPackOffers(const IGameContext& context,
                                                                       const Offers& previous) {
  const InGameShopConfig& config = Config();
  Offers offers;
  const auto addOffer = [&](const Guid& packId, std::int32_t price) {
    const auto offer = Make<InGameBoosterPackShopOffer>();
    offer->BoosterPackId = packId;
    // The id must belong to a pack that the content knows, because the result of the lookup is
    // used directly. This holds for the configured first pack too.
    offer->IsAvailable = _content.GetBoosterPackById(packId)->IsApplicable(context.Game()->Inventory, _content);
    offer->Price = PriceOf(price, *context.Game());
    offers.push_back(offer);
  };

  const bool isFirstShopEver = context.Player()->Progress.StatisticsTracker.AmountOfInGameShopsOpened == 0;
  WeightedChanceGenerator<RarityType> rarities(_random, config.BoosterPackRarityWeights);
  for (std::int32_t slot = 0; slot < config.AmountOfBoosterPacksToSell; ++slot) {
    // The first slot of the player's first shop has a fixed pack with a base price of 0 and draws
    // no rarity. The other slots of that shop are filled as usual.
    if (slot == 0 && isFirstShopEver) {
      addOffer(config.FirstTimeBoosterPackOfferId, 0);
      continue;
    }
    const RarityType rarity = rarities.GenerateWeightedResult();
    // Only the previous shop is excluded, not the slots filled just now, so one shop can offer the
    // same pack twice.
    std::vector<Guid> packs = GetBoosterPacksForRarityExcludingPicked(rarity, previous);
    if (packs.empty()) {
      // When the previous shop has shown all packs of the drawn rarity, the rarity one value below
      // is tried, and no further. Common has none below it, so its packs may then repeat those of
      // the previous shop.
      const auto lower = static_cast<RarityType>(static_cast<std::int32_t>(rarity) - 1);
      packs = rarity == RarityType::Common ? GetBoosterPacksForRarityExcludingPicked(rarity, {})
                                           : GetBoosterPacksForRarityExcludingPicked(lower, previous);
    }
    // Without any pack the slot stays empty. A pack of a lower rarity still has the price of the drawn rarity.
    if (!packs.empty()) addOffer(_random.PickOne(packs), config.GetBoosterPackPrice(rarity));
  }
  return offers;
}

std::vector<Guid> InGameShopService::GetBoosterPacksForRarityExcludingPicked(RarityType rarity,
                                                                             const Offers& previous) const {
  std::vector<Guid> packs;
  for (const auto pack : _content.GetBoosterPacksForRarity(rarity)) {
    if (!Shows(previous, pack->Id)) packs.push_back(pack->Id);
  }
  return packs;
}

// New and regenerated prices both come from here, so they follow the same exchange rate, balance
// and discounts. The balance is read at the time of the call, which is why a price goes stale when
// the balance changes.
InGameShopPrice InGameShopService::PriceOf(std::optional<std::int32_t> basePrice, const Game& game) const {
  return InGameShopPrice::Create(basePrice, Config().HardCurrencyToInGameCurrencyExchangeRate,
                                 game.Inventory.InGameCurrencyAmount,
                                 game.GameModuleProvider.TryGet<InGameShopPriceDiscountModule>());
}

const InGameShopConfig& InGameShopService::Config() const { return *_content.GameConfig().InGameShopConfig; }

}  // namespace engine
