// The shop in a run. It stays open until the player closes it. Refused purchases cost nothing.
#include <fmt/format.h>

#include "engine/api/command_handler.h"
#include "engine/api/run/refusals.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/foundations/signals.h"
#include "engine/logic/economy/in_game_shop_service.h"
#include "engine/model/run/game.h"

namespace engine {

using platform::Make;
using platform::Ptr;

namespace {

// Shared by the entity and booster pack purchases, so an unknown id is refused with the same words
// in both.
constexpr std::string_view NoSuchOffer = "Could not find InGame offer requested by the user";

// Returns nothing if the offer was sold.
template <class Offer>
Ptr<const Offer> FindOffer(const InGameShopInputState::Offers& slots, const platform::Guid& offerId) {
  // Only the given list is searched and the first match wins, so a caller with offers in several
  // lists has to search each of them.
  for (const auto& slot : slots) {
    // A cast that gives null skips the slot, so the id is read only from an offer of the requested
    // type.
    const auto offer = platform::As<const Offer>(slot);
    if (offer && offer->OfferId == offerId) return offer;
  }
  return nullptr;
}

void InGameShopPurchaseEntityCommandHandler(GameCommand<InGameShopPurchaseRequest>& command, InGameShopInputState& shop,
                                            InGameShopPurchaseResponse& response) {
  // Symbols and items are bought with the same request, which doesn't say which list the offer is
  // in. The items are searched only when no symbol offer matches.
  auto offer = FindOffer<InGameEntityShopOffer>(shop.Symbols, command.Request.OfferId);
  if (!offer) offer = FindOffer<InGameEntityShopOffer>(shop.Items, command.Request.OfferId);
  if (!offer) return Refuse(command, response, NoSuchOffer);
  // This is called before the result is known, so it covers a sale and a failed purchase alike. An
  // unknown offer has already returned above.
  command.KeepInputState();
  const bool isSold = command.Get<InGameShopService>().TryPurchaseEntity(command, shop, *offer);
  response.Result = isSold ? ResponseResultType::OkSameInputState : ResponseResultType::Fail;
}

void InGameShopPurchaseBoosterPackCommandHandler(GameCommand<InGameShopPurchaseBoosterPackRequest>& command,
                                                 InGameShopInputState& shop, BoosterPackPurchaseResponse& response) {
  if (shop.BoosterPacks.empty()) return Refuse(command, response, "BoosterPacks is null");
  const auto offer = FindOffer<InGameBoosterPackShopOffer>(shop.BoosterPacks, command.Request.OfferId);
  if (!offer) return Refuse(command, response, NoSuchOffer);
  command.KeepInputState();
  // The service gives back the boosted symbols, or nothing if the pack was not sold. The result
  // must therefore be tested before it is dereferenced below.
  auto boosted = command.Get<InGameShopService>().TryPurchaseBoosterPack(command, shop, *offer,
                                                                         command.Request.SymbolsToBoostInstanceIds);
  response.Result = boosted ? ResponseResultType::OkSameInputState : ResponseResultType::Fail;
  if (boosted) response.BoostedSymbols = std::move(*boosted);
}

void InGameShopUpgradeCommandHandler(GameCommand<InGameShopUpgradeSymbolRequest>& command, InGameShopInputState& shop,
                                     InGameShopUpgradeSymbolResponse& response) {
  // Refusals of an upgrade answer OkSameInputState, while a failed purchase above answers Fail.
  // All the refusals in this handler go through here to keep that result the same.
  const auto refuse = [&](std::string_view reason) {
    Refuse(command, response, reason, ResponseResultType::OkSameInputState);
  };
  // This is a reference into the shop, so the assignment further down replaces the shop's own
  // upgrade data.
  InGameShopUpgradeSymbolInputStateData& upgrade = shop.UpgradeSymbolData;
  const InstanceId id = command.Request.EntityId;
  const Ptr<Symbol> symbol = command.Game()->Inventory.GetSymbolByInstanceId(id);
  if (!upgrade.Price) return refuse("player has no upgrade price");
  if (!symbol) return refuse(fmt::format("symbol with id {0} not found", id.Id));
  if (!upgrade.SupportedEntities.Contains(id))
    return refuse(fmt::format("symbol with id {0} cannot be upgraded", id.Id));
  // Paying is the last check, because it takes the currency when it succeeds. A check placed after
  // it could refuse an upgrade that has been paid for.
  if (!InGameShopService::TryPay(command, *upgrade.Price)) return refuse("player has not enough currency to upgrade");

  symbol->References.Upgrade(command, command.Get<GameSignalController>());
  const auto& service = command.Get<InGameShopService>();
  // The count is read before the old data is overwritten. With UpgradesUsed at 1, the new data is
  // generated for 2, which sets the price and the supported symbols of the next upgrade.
  upgrade = service.GenerateUpgradeSymbolData(command, upgrade.UpgradesUsed + 1);
  // Prices are regenerated after the new upgrade data is in the shop, so the service works on the
  // current state and not on the one before the upgrade.
  service.RegeneratePrices(command, shop);
  command.KeepInputState();
}

void InGameShopRerollCommandHandler(GameCommand<InGameShopRerollRequest>& command, InGameShopInputState& shop,
                                    InGameShopRerollResponse& response) {
  if (!shop.RerollPrice) return Refuse(command, response, "player has no reroll price");
  // The price is optional and is dereferenced here, so the check above has to stay first.
  if (!InGameShopService::TryPay(command, *shop.RerollPrice)) {
    return Refuse(command, response, "player has not enough currency to reroll");
  }
  // A reroll builds a new shop state instead of changing this one. Only the reroll counter grows,
  // for example from 2 to 3. The adverts watched and the upgrades used are handed over, as they
  // would otherwise be lost with the old state.
  command.Get<InGameShopService>().SetInGameShopInputState(command, shop.RerollCounter + 1, shop.RvWatched,
                                                           shop.UpgradeSymbolData.UpgradesUsed);
}

void InGameShopWatchRvCommandHandler(GameCommand<InGameShopWatchRvRequest>& command, InGameShopInputState& shop,
                                     InGameShopWatchRvResponse& response) {
  const InGameShopConfig& config = *command.Get<GameMetadataController>().GameConfig().InGameShopConfig;
  // The reward is looked up by the number of adverts watched before this one. With 2 watched, the
  // lookup gets 2, and the next state below stores 3. No amount means that the limit is reached.
  const auto amount = config.GetInGameCurrencyRewardAmountFromRv(shop.RvWatched);
  if (!amount)
    return Refuse(command, response, "player has watched max amount of rv", ResponseResultType::OkSameInputState);
  command.Game()->Inventory.InGameCurrencyAmount += *amount;
  command.Get<InGameShopService>().RegeneratePrices(command, shop);
  // The copy is made after the prices are regenerated, so it carries the new ones. The count is
  // raised on the copy, and the old state keeps the old count.
  const auto next = Make<InGameShopInputState>(shop);
  ++next->RvWatched;
  command.Game()->InputQueue.ExtendCurrentInputState(next);
}

// Closing needs no work of its own. Unlike the purchases, it doesn't call KeepInputState, so
// nothing here holds the shop open.
void InGameShopCloseCommandHandler(GameCommand<InGameShopCloseRequest>&, InGameShopInputState&,
                                   InGameShopCloseResponse&) {}

}  // namespace

Reply<InGameShopPurchaseResponse> GameApi::PurchaseInGameShopOffer(InGameShopPurchaseRequest request) {
  return GameCommandWrapper<InGameShopPurchaseEntityCommandHandler>(_gameContainer, request);
}

Reply<BoosterPackPurchaseResponse> GameApi::PurchaseInGameShopOffer(InGameShopPurchaseBoosterPackRequest request) {
  // The request owns the list of symbols to boost, so it is moved on instead of copied.
  return GameCommandWrapper<InGameShopPurchaseBoosterPackCommandHandler>(_gameContainer, std::move(request));
}

Reply<InGameShopUpgradeSymbolResponse> GameApi::UpgradeSymbolInGameShop(InGameShopUpgradeSymbolRequest request) {
  return GameCommandWrapper<InGameShopUpgradeCommandHandler>(_gameContainer, request);
}

Reply<InGameShopRerollResponse> GameApi::RerollInGameShopOffers(InGameShopRerollRequest request) {
  return GameCommandWrapper<InGameShopRerollCommandHandler>(_gameContainer, request);
}

Reply<InGameShopWatchRvResponse> GameApi::WatchRvInGameShop(InGameShopWatchRvRequest request) {
  return GameCommandWrapper<InGameShopWatchRvCommandHandler>(_gameContainer, request);
}

Reply<InGameShopCloseResponse> GameApi::CloseInGameShop(InGameShopCloseRequest request) {
  return GameCommandWrapper<InGameShopCloseCommandHandler>(_gameContainer, request);
}

}  // namespace engine
