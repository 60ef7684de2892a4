/*
 * Handles the engine's state that follows a pick with an offer. The order is fixed: build the
 * model, show the offer, send the answer to the engine, take over the new player and run data, and
 * only then animate the symbol. The engine gets an answer in any case where the offer can't be
 * shown or fails, because the run waits for it. Failures of the popup and the animations are
 * logged and don't stop the run, while a closed scope still ends the handler.
 */
#include "client/screens/picker/offer/rv_offer_handler.h"

#include "client/analytics/events/run.h"
#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"

namespace client {

using namespace platform;

namespace {

// Reports failures of the screen, so that the run goes on.
template <class T>
Task<T> ReportingFailure(Task<T> task) {
  try {
    co_return co_await task;
  } catch (const ScopeClosed&) {
    // A closed scope is no failure of the screen. It must get through, or the handler would go on
    // working for a run that has ended.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // The default value stands in for the lost result. For the offer that is false, which means
  // declined.
  co_return T();
}

}  // namespace

Task<InputState> PickerRVOfferStateHandler::Handle(InputState state) {
  // Runs on every way out, also after a refusal or an exception, so the picked symbol can't stay
  // hidden.
  const Hold hiddenSymbol([this] { _needs.Flights.ShowDelayedItem(); });
  const auto model = CreatePickerRVOfferModel(*As<const engine::BasePostPickerRvOfferInputState>(state));
  // Without a model no popup opens and the answer is false.
  const bool didWatchAd = model && co_await ReportingFailure(Offer(*model));

  const auto answer = co_await _needs.Bridge.HandlePostSymbolPickRvOffer({didWatchAd});
  // After a refusal the symbol hasn't changed, so there is nothing to animate.
  if (!ApplyPlayerAndRun(*answer, _needs.PlayerData, OnRefusal::KeepQuiet)) co_return answer->InputState;
  // didWatchAd can be true only if there is a model, so reading it here is valid.
  co_await ReportingFailure(didWatchAd ? PlayPostAnimation(*model) : _needs.Flights.FlyDelayedItem());
  co_return answer->InputState;
}

std::optional<PickerRVOfferModel> PickerRVOfferStateHandler::CreatePickerRVOfferModel(
    const engine::BasePostPickerRvOfferInputState& state) const {
  const Ref<const SymbolInstance> symbol = _needs.Spin.GetSymbol(state.TargetSymbolInstanceId);
  if (!symbol) {
    CrashlyticsBridge::Log(" PickerRVOfferStateHandler: inputState is null.");
    return std::nullopt;
  }
  const auto boost = As<const engine::PostPickerBoostRvOfferInputState>(state);
  if (!boost) return PickerRVOfferModel{PickerRVOfferType::Upgrade, symbol};
  // The popup has to show the symbol with the offered booster, which it doesn't have yet. So a
  // copy is made, and the symbol in the run's data stays as it is.
  return PickerRVOfferModel{PickerRVOfferType::Boost,
                            Make<SymbolInstance>(symbol->InstanceId, symbol->Counter, symbol->Asset,
                                                 boost->PickedBoosterId, symbol->IsUpgraded)};
}

Task<bool> PickerRVOfferStateHandler::Offer(PickerRVOfferModel model) {
  const bool didWatchAd = co_await ShowPickerRVOffer(_needs.Scenes, model);
  // Sent for both answers, but not if the popup itself failed.
  SendOfferAnalytics(model, didWatchAd);
  co_return didWatchAd;
}

void PickerRVOfferStateHandler::SendOfferAnalytics(const PickerRVOfferModel& model, bool didWatchAd) const {
  const SymbolInstance& symbol = *model.SymbolInstance;
  if (model.PickerRVOfferType == PickerRVOfferType::Upgrade) {
    SendAnalytics(_needs.Analytics, UpgradeSymbolRVPickerOfferAnalyticEvent{symbol.Asset.Id(), didWatchAd});
  } else {
    SendAnalytics(_needs.Analytics,
                  BoostSymbolRVPickerOfferAnalyticEvent{symbol.Asset.Id(), symbol.BoosterId, didWatchAd});
  }
}

Task<> PickerRVOfferStateHandler::PlayPostAnimation(PickerRVOfferModel model) {
  // Fetched again by its id, because the engine's answer has been applied since the model was
  // made. For a boost, the model holds just the copy made for the popup.
  const Ref<const SymbolInstance> symbol = _needs.Spin.GetSymbol(model.SymbolInstance->InstanceId);
  if (model.PickerRVOfferType == PickerRVOfferType::Upgrade) {
    co_await ShowEntityUpgradePopup(_needs.Scenes,
                                    _needs.Information.Create(EntityUIOptionModel{OptionalEntityInstance(symbol)}));
    co_return co_await _needs.Flights.FlyDelayedItem();
  }
  // Here the symbol doesn't fly. It must be visible before the booster is animated on it, and the
  // hold in Handle would come too late for that.
  _needs.Flights.ShowDelayedItem();
  co_await _needs.BoostFlow.ShowSymbolBoostAnimationOnBoardOrInventory(symbol, *model.SymbolInstance->BoosterId);
}

}  // namespace client
