// Offers that live operations add to a run: marks for an advert, and a booster pack for money. The client decides when
// they appear, and says when they are paid. The engine doesn't check it.
#include <algorithm>
#include <limits>

#include "engine/api/command_handler.h"
#include "engine/api/run/refusals.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/logic/economy/booster_pack_service.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Make;
using platform::Ptr;

namespace {

bool CanQueueOffer(const ICommand& command) {
  // The test for a run must come first, as the queue is read through it. A finished run takes no
  // more offers, because nothing should follow the game over state.
  return command.Game() && !platform::Is<GameOverInputState>(command.Game()->InputQueue.CurrentState());
}

// ---- Marks for an advert

void AddInGameCurrencyRvHandler(GameCommand<AddInGameCurrencyRvRequest>& command, Ptr<IGameInputState>,
                                AddInGameCurrencyRvResponse& response) {
  // The result is set before the checks, so an offer that is not added gets the same answer as one
  // that is. Either way, the player's current input state is still the one to answer.
  response.Result = ResponseResultType::OkSameInputState;
  if (!CanQueueOffer(command)) return;
  // Zero is let through and only negative amounts are stopped. The handler that pays out relies on
  // this, as it guards only the upper end of the balance.
  if (command.Request.AmountOfInGameCurrency < 0) {
    return command.Get<IDebug>().Log("An advert cannot take shop currency away", DebugMessageType::Error);
  }
  const auto offer = Make<InGameShopTokensRvInputState>();
  offer->ClientOfferId = command.Request.ClientOfferId;
  offer->AmountOfInGameCurrency = command.Request.AmountOfInGameCurrency;
  // The offer is not put first, so it doesn't push itself in front of the state that the player is
  // answering.
  command.Game()->InputQueue.AddNewInputState(offer, /*isFirst=*/false);
}

void InGameCurrencyRvGetHandler(GameCommand<InGameCurrencyRvGetRequest>& command, InGameShopTokensRvInputState& offer,
                                InGameCurrencyRvGetResponse& response) {
  std::int32_t& balance = command.Game()->Inventory.InGameCurrencyAmount;
  // The sum is made in 64 bits, because it could overflow in 32. With a balance of 2147483600 and
  // an offer of 100, it is 2147483700, which is then cut to the maximum of 2147483647.
  const std::int64_t sum = std::int64_t{balance} + offer.AmountOfInGameCurrency;
  balance = static_cast<std::int32_t>(std::min<std::int64_t>(sum, std::numeric_limits<std::int32_t>::max()));
  response.AmountOfInGameCurrencyAdded = offer.AmountOfInGameCurrency;
}

// Skipping changes nothing in the run. The offer isn't kept either, so its marks are not paid out
// later.
void InGameCurrencyRvSkipHandler(GameCommand<InGameCurrencyRvSkipRequest>&, InGameShopTokensRvInputState&,
                                 InGameCurrencyRvSkipResponse&) {}

// ---- A pack for money

void AddBoosterPackIapHandler(GameCommand<AddBoosterPackIapRequest>& command, Ptr<IGameInputState>,
                              AddBoosterPackIapResponse& response) {
  response.Result = ResponseResultType::OkSameInputState;
  if (!CanQueueOffer(command)) return;
  const auto& content = command.Get<GameMetadataController>();
  const auto pack = content.GetBoosterPackById(command.Request.PackId);
  // An unknown pack is logged as an error, while a pack that can't be applied below is dropped
  // without a message, since that depends only on the player's inventory.
  if (!pack) {
    return command.Get<IDebug>().Log("Booster with Id" + command.Request.PackId.ToString() + " can't be found",
                                     DebugMessageType::Error);
  }
  // This keeps the player from being offered a pack for money that has no use in the present
  // inventory.
  if (!pack->IsApplicable(command.Game()->Inventory, content)) return;
  const auto offer = Make<BoosterPackIAPOfferInputState>();
  offer->ClientOfferId = command.Request.ClientOfferId;
  // Only the pack's id is stored. The handlers below look the pack up again, and so each of them
  // has to deal with a missing one.
  offer->PackId = pack->Id;
  command.Game()->InputQueue.AddNewInputState(offer, /*isFirst=*/false);
}

void IapBoosterPackIsApplicableHandler(GameCommand<IapBoosterIsApplicableRequest>& command,
                                       BoosterPackIAPOfferInputState& offer, IapBoosterIsApplicableResponse& response) {
  const auto& content = command.Get<GameMetadataController>();
  const auto pack = content.GetBoosterPackById(offer.PackId);
  // The answer is worked out anew, because the inventory may have changed while the offer waited
  // in the queue. A pack that is no longer found counts as not applicable.
  response.isApplicable = pack && pack->IsApplicable(command.Game()->Inventory, content);
  // This is only a question, so the offer stays open for the purchase or the skip that follows.
  response.Result = ResponseResultType::OkSameInputState;
}

// If it is refused, the offer stays, because the player has paid and can then try again.
void IapBoosterPackPurchaseHandler(GameCommand<IapBoosterPackPurchaseRequest>& command,
                                   BoosterPackIAPOfferInputState& offer, BoosterPackPurchaseResponse& response) {
  // The text is made once, as both refusals below name the pack.
  const std::string packId = offer.PackId.ToString();
  const auto pack = command.Get<GameMetadataController>().GetBoosterPackById(offer.PackId);
  if (!pack) return Refuse(command, response, "[IAP booster handler] Could not find booster with Id " + packId);
  auto boosted =
      command.Get<BoosterPackService>().ApplyBoosterPack(command, *pack, command.Request.SymbolsToBoostInstanceIds);
  // No result means that the pack was not applied with the chosen symbols. It must be refused
  // before the result is dereferenced below.
  if (!boosted) return Refuse(command, response, "[IAP booster handler] Could not apply booster with Id " + packId);
  response.BoostedSymbols = std::move(*boosted);
}

// Nothing is applied and nothing is refused, so the offer isn't held open as it is after a refused
// purchase.
void IapBoosterPackSkipHandler(GameCommand<IapBoosterPackSkipRequest>&, BoosterPackIAPOfferInputState&,
                               IapBoosterPackSkipResponse&) {}

}  // namespace

Reply<AddInGameCurrencyRvResponse> GameApi::ClientTrustAddInGameShopTokensRvInputState(
    AddInGameCurrencyRvRequest request) {
  // This request can come during any input state, so its handler takes the general state type. The
  // get and skip requests below need the offer itself as the current state.
  return GameCommandWrapper<AddInGameCurrencyRvHandler>(_gameContainer, request);
}

Reply<InGameCurrencyRvGetResponse> GameApi::GetInGameShopTokensRv(InGameCurrencyRvGetRequest request) {
  return GameCommandWrapper<InGameCurrencyRvGetHandler>(_gameContainer, request);
}

Reply<InGameCurrencyRvSkipResponse> GameApi::SkipInGameShopTokensRv(InGameCurrencyRvSkipRequest request) {
  return GameCommandWrapper<InGameCurrencyRvSkipHandler>(_gameContainer, request);
}

Reply<AddBoosterPackIapResponse> GameApi::ClientTrustAddBoosterIapInputState(AddBoosterPackIapRequest request) {
  return GameCommandWrapper<AddBoosterPackIapHandler>(_gameContainer, request);
}

Reply<IapBoosterIsApplicableResponse> GameApi::IsIapBoosterPackApplicable(IapBoosterIsApplicableRequest request) {
  return GameCommandWrapper<IapBoosterPackIsApplicableHandler>(_gameContainer, request);
}

Reply<BoosterPackPurchaseResponse> GameApi::PurchaseIapBoosterPack(IapBoosterPackPurchaseRequest request) {
  // The request owns the list of chosen symbols, so it is moved on instead of copied.
  return GameCommandWrapper<IapBoosterPackPurchaseHandler>(_gameContainer, std::move(request));
}

Reply<IapBoosterPackSkipResponse> GameApi::SkipIapBoosterPack(IapBoosterPackSkipRequest request) {
  return GameCommandWrapper<IapBoosterPackSkipHandler>(_gameContainer, request);
}

}  // namespace engine
