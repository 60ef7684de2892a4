/*
 * Runs one pick from offer to next state. Handle turns the engine's state into a PickerData, waits
 * for the player's choice and passes both to Send, which asks the bridge, applies the returned run
 * and starts the flight of the item. The hold _boardCovered links consecutive picks: Handle takes
 * it, Send decides whether it outlives the answer, and ShowPickedItem reads it to choose the kind
 * of flight.
 */
#include "client/screens/picker/pick_handler.h"

#include <algorithm>

#include "client/analytics/analytics_data.h"
#include "client/analytics/events/milestones.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/screens/picker/picker_screen.h"
#include "client/utils/extensions/entity_extensions.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/run/entity_pick.h"

namespace client {

using namespace platform;

namespace {

// Gives the zero-based place of the chosen card, so the third of three cards gives 2. A choice
// without an entity, such as a reroll, gives -1. If two cards are equal, the first one counts.
std::int32_t IndexOfChoice(const PickerData& offer, const ItemPickerInputResult& choice) {
  const auto isIt = [&](const auto& option) {
    return choice.EntityReference && IsEqual(option, *choice.EntityReference);
  };
  const auto option = std::ranges::find_if(offer.Entities, isIt);
  return option == offer.Entities.end() ? -1 : static_cast<std::int32_t>(option - offer.Entities.begin());
}

// An answer without a game leaves the mirrored run as it is. Resources are optional and then
// passed as null.
void ApplyRun(GameDataController& gameData, const engine::BaseGameResponse& answer) {
  if (answer.Game) gameData.SetNewGameData(answer.Game, answer.Resources ? &*answer.Resources : nullptr);
}

}  // namespace

Task<InputState> PickGameStateHandler::Handle(InputState state) {
  const PickerData offer = _needs.Offers.Create(state.As<const engine::EntityPickInputState>());
  if (const auto& luck = offer.Rules().LuckModifierSnapshot) _needs.GameData.SetPickerLuckData(*luck);

  const ItemPickerInputResult choice = co_await ShowPicker(_needs.Scenes, offer);
  // The hold of the previous pick is dropped first. A pick or a skip takes a new one, while a
  // reroll goes on without.
  _boardCovered.Dispose();
  if (!choice.IsReroll()) _boardCovered = _needs.Flights.CoverBoard();
  const InputState next = co_await Send(offer, choice);
  // The pick may be over, even if the reroll has failed.
  if (!Is<engine::EntityPickInputState>(next)) HidePicker(_needs.Scenes);
  co_return next;
}

// Takes its arguments by value, because the coroutine still reads them after it has been
// suspended.
Task<InputState> PickGameStateHandler::Send(PickerData offer, ItemPickerInputResult choice) {
  engine::PickEntityRequest request{choice.PickActionType, IndexOfChoice(offer, choice)};
  // For symbols, an advert gives tokens, and these then pay for the reroll.
  if (request.ActionType == engine::PickActionType::RerollWithRv && offer.EntityType == engine::EntityType::Symbol) {
    // Without the tokens PickEntity is not called, and the caller gets a null state.
    if (!co_await ClaimRerollTokens()) co_return nullptr;
    request.ActionType = engine::PickActionType::Reroll;
  }
  // Rerolls carry no entity and so report nothing.
  if (choice.EntityReference) HandleAnalytics(offer, *choice.EntityReference);

  // Kept until Send returns, so that it spans both the request and the display of its result.
  const Subscription listening = _needs.Flights.ListenForEvents();
  const auto answer = co_await _needs.Bridge.PickEntity(request);
  // Comes before the validity check, so a run that arrives with a refusal is applied too.
  ApplyRun(_needs.GameData, *answer);
  const bool isAnotherNext = Is<engine::EntityPickInputState>(answer->InputState);
  // The hold stays only when another pick follows a symbol pick. It must be settled before
  // ShowPickedItem tests it.
  if (!isAnotherNext || offer.EntityType != engine::EntityType::Symbol) _boardCovered.Dispose();
  if (IsValidResponse(answer->Result, OnRefusal::KeepQuiet)) co_await ShowPickedItem(answer->InputState);
  co_return answer->InputState;
}

Task<bool> PickGameStateHandler::ClaimRerollTokens() {
  const auto answer = co_await _needs.Bridge.GetRerollTokensFromRewardVideo();
  co_return IsValidResponse(answer->Result, OnRefusal::KeepQuiet);
}

Task<> PickGameStateHandler::ShowPickedItem(InputState next) {
  try {
    if (Is<engine::BasePostPickerRvOfferInputState>(next)) co_return _needs.Flights.HideAndDelayItemPicked();
    // Not awaited, so the next offer need not wait for the flight.
    if (_boardCovered) co_return _needs.Flights.FlyToBag().Forget();
    co_await _needs.Flights.ShowFlyIfNeeded();
  } catch (const ScopeClosed&) {
    // A closed scope has to end the waiting callers as well. Other exceptions are logged, and the
    // run goes on without the flight.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

void PickGameStateHandler::HandleAnalytics(const PickerData& offer,
                                           const engine::EntityMetadataReferencesDTO& picked) const {
  SafeSendAnalytics([&] {
    if (!_needs.AnalyticsData.IsFirstTime(&AnalyticsSavedDataV2::SentFirstSymbolPick)) return;
    FirstPickEventV2 event{
        _needs.Resources.GetEntity(picked.EntityId)->Rarity(), picked.EntityId, {}, picked.EntityBoosterId};
    // The options include the picked item itself.
    for (const auto& option : offer.Entities) event.Options.push_back(option.EntityId);
    SendAnalytics(_needs.Analytics, std::move(event));
  });
}

}  // namespace client
