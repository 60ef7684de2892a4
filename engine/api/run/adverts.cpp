// Rewards for adverts in a run. The client has already shown the advert when it sends the request.
#include "engine/api/command_handler.h"
#include "engine/api/run/refusals.h"
#include "engine/logic/pickers/tokens.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::Make;
using platform::Ptr;

namespace {

// Improves the symbol that the offer refers to. The kind of the offer decides how: a boost offer
// applies the booster it has already picked, and any other offer upgrades the symbol.
void PostSymbolPickRvOfferCommandHandler(GameCommand<PostSymbolPickRvOfferRequest>& command,
                                         BasePostPickerRvOfferInputState& offer,
                                         PostSymbolPickRvOfferResponse& response) {
  // Declining the advert is a normal answer. The symbol stays unchanged, NewEntityState stays
  // unset and nothing is logged.
  if (!command.Request.DidWatchRv) return;
  // The offer stores only the instance id, so the symbol has to be found again, and the lookup can
  // fail if it is no longer in the inventory.
  const Ptr<Symbol> symbol = command.Game()->Inventory.GetSymbolByInstanceId(offer.TargetSymbolInstanceId);
  if (!symbol) {
    return command.Get<IDebug>().Log("PostSymbolPickRvOfferCommandHandler: Symbol not found in inventory",
                                     DebugMessageType::Error);
  }
  auto& signals = command.Get<GameSignalController>();
  if (const auto boost = platform::As<const PostPickerBoostRvOfferInputState>(offer)) {
    symbol->References.Boost(boost->PickedBoosterId, command, signals);
  } else {
    symbol->References.Upgrade(command, signals);
  }
  // Made after the change, as a separate copy, so the client sees the boosted or upgraded state
  // and later changes to the symbol don't alter the response.
  response.NewEntityState = Make<SymbolMetadataReferences>(symbol->References);
}

// Doesn't use the input state, so these tokens are not tied to a certain picker being open.
void GetRemoveTokensFromRvCommandHandler(GameCommand<GetRemoveTokensFromRvRequest>& command, Ptr<IGameInputState>,
                                         GetTokensFromRvResponse& response) {
  const auto& tokens = command.Get<RemoveEntityController>();
  // The test for a game must come first, because it keeps the availability check from running
  // without one.
  if (!command.Game() || !tokens.IsRemoveTokensRvAvailable(command)) {
    return Refuse(command, response, "tried to call GetRemoveTokensFromRv while feature is unavailable");
  }
  response.AmountOfTokensGiven = tokens.GiveTokensForRv(command);
  // Tells the client that the tokens were added while the run still waits for the same input.
  response.Result = ResponseResultType::OkSameInputState;
}

// Takes the picker by reference, unlike the handler for remove tokens, because reroll tokens
// depend on the price of the entity pick that is open.
void GetRerollTokensFromRvCommandHandler(GameCommand<GetRerollTokensFromRvRequest>& command,
                                         EntityPickInputState& picker, GetTokensFromRvResponse& response) {
  // The price is optional and is dereferenced in the availability check below, so a picker without
  // one has to be refused first.
  if (!picker.RerollPrice)
    return Refuse(command, response, "tried to call GetRerollTokensFromRv while rerollPrice is null");
  const auto& tokens = command.Get<RerollPickerController>();
  if (!tokens.IsRerollTokensRvAvailable(command, *picker.RerollPrice)) {
    return Refuse(command, response, "tried to call GetRerollTokensFromRv while feature is unavailable");
  }
  // The controller decides how many tokens are given, and the response passes on the number it
  // returns.
  response.AmountOfTokensGiven = tokens.GiveTokensForRv(command);
  response.Result = ResponseResultType::OkSameInputState;
}

}  // namespace

Reply<PostSymbolPickRvOfferResponse> GameApi::HandlePostSymbolPickRvOffer(PostSymbolPickRvOfferRequest request) {
  return GameCommandWrapper<PostSymbolPickRvOfferCommandHandler>(_gameContainer, request);
}

Reply<GetTokensFromRvResponse> GameApi::GetRemoveTokensFromRv(GetRemoveTokensFromRvRequest request) {
  return GameCommandWrapper<GetRemoveTokensFromRvCommandHandler>(_gameContainer, request);
}

Reply<GetTokensFromRvResponse> GameApi::GetRerollTokensFromRv(GetRerollTokensFromRvRequest request) {
  return GameCommandWrapper<GetRerollTokensFromRvCommandHandler>(_gameContainer, request);
}

}  // namespace engine
