/*
 * Runs a visit to the shop as a loop of player moves. ShowMidRunShop gets the scene and hands the
 * model to the controller, which waits in NextMove for a choice, runs that move to its end and
 * then listens again. A move that yields a state ends the call and passes the state to the caller;
 * a null one keeps the loop going. Moves ask the engine through the bridge or, for a pack, leave
 * the purchase to its opening screen. New offers arrive with the model of the next call.
 */
#include "client/screens/mid_run_shop/shop_controller.h"

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/analytics/events/run.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/booster_pack.h"
#include "client/contracts/screens/entity_info.h"
#include "client/contracts/screens/inventory.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/machine/safety_net.h"
#include "client/run/shop_currency/gain_display.h"
#include "client/screens/mid_run_shop/confirmations.h"
#include "client/state/store/gem_payment.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/buttons/rewarded_video_button.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/tiles/information_model.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/run_responses.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

Task<InputState> ShowMidRunShop(ScenesController& scenes, MidRunShopModel model) {
  const auto shop =
      co_await ShowSceneAs<MidRunShopController>(scenes, SceneConsts::MidRunShop, {}, /*mayBeLoaded=*/true);
  const InputState next = co_await shop->ShowAndWaitForResponse(std::move(model));
  // next isn't null here, because ShowAndWaitForResponse returns only once a move yields a state.
  if (!Is<engine::InGameShopInputState>(next)) co_await scenes.UnloadScene(SceneConsts::MidRunShop);
  co_return next;
}

void MidRunShopController::Describe(Description<MidRunShopController>& type) {
  using Self = MidRunShopController;
  type.Base<SceneController>()
      .Members<&Self::_view, &Self::_rewardedVideoButtonController, &Self::_confirmationPopupController>();
}

Task<InputState> MidRunShopController::ShowAndWaitForResponse(MidRunShopModel model) {
  _model = std::move(model);
  co_await _view->SetData(_model);
  // Only the first call on this controller activates the view. Later calls, for example after a
  // reroll, just replace the data.
  if (!std::exchange(_isOpen, true)) {
    RefuseHastyTaps().Forget();
    co_await _view->Activate();
  }
  const RewardedVideoButtonModel advert{_model.RewardedVideoMRSTGainAmount, "MidRunShopGetMRSTPlacement"};
  co_await _rewardedVideoButtonController->SetData(advert, /*andActivate=*/true);

  while (true) {
    const Move move = co_await NextMove();
    const SafetyNet net(_needs->Scenes);
    const Task<InputState> next = move();
    // The order matters: Result is read only after Carries has returned true. If it returns false
    // or the state is null, the loop waits for another move.
    if (co_await net.Carries(next, "A move in the shop") && next.Result()) co_return next.Result();
  }
}

// Taps during a move are ignored, because there are no subscribers then.
auto MidRunShopController::NextMove() -> Task<Move> {
  // Lives in this coroutine's frame, and the handlers below refer to it, so they must not outlast
  // this call.
  Subject<Move> moves;
  const auto choose = [this, &moves](auto move) {
    // Publishes the move instead of running it, so that the loop can run it once the listeners are
    // gone. The method pointer is copied, because choose has long returned when the tap comes.
    return [=, this, &moves] { moves.OnNext(std::bind_front(move, this)); };
  };
  // Declared after moves and so destroyed before it, which leaves no handler that refers to a dead
  // subject.
  DisposalList listening;
  // The move gets its own copy of the item, because it runs after the event's call has ended.
  _view->PurchaseAction
      .Add([&](const MidRunShopOfferModel& item) { moves.OnNext([this, item] { return TryPurchaseOffer(item); }); })
      .AddTo(listening);
  _view->RerollAction().Add(choose(&MidRunShopController::RerollShop)).AddTo(listening);
  _view->ExitShopAction().Add(choose(&MidRunShopController::CloseShop)).AddTo(listening);
  _rewardedVideoButtonController->OnWatchedAd().Subscribe(choose(&MidRunShopController::OnWatchedAd)).AddTo(listening);
  // Publishes no move, so NextMove goes on listening after the panel is opened.
  _view->InventoryAction().Add(&ShowInventoryPanel).AddTo(listening);
  co_return co_await AwaitFirstValue<Move>(moves);
}

// Takes the item by value: the copy lives in this coroutine while the purchase methods awaited
// here use it by reference.
Task<InputState> MidRunShopController::TryPurchaseOffer(MidRunShopOfferModel item) {
  // Held until the method ends, whichever way that is, and so through both the confirmation and
  // the purchase.
  const Hold counter = _needs->ShopGains.ShowMidRunShopCurrency();
  if (!co_await _confirmationPopupController->ShowConfirmPopUp(
          CreateMidRunShopConfirmation(item, _needs->Descriptions))) {
    co_return nullptr;
  }
  // The fields tell the kind: Entity means a symbol, neither Entity nor BoosterPackAsset means an
  // upgrade, and the rest are packs. Symbols and packs need an OfferID, because value() throws
  // without one.
  if (item.Entity) co_return co_await PurchaseSymbol(item);
  if (!item.BoosterPackAsset) co_return co_await TryPurchaseSymbolUpgrade(item);
  const BoosterPackOpeningFromMidRunShopModel pack{_model.MidRunShopId, item.OfferID.value(),
                                                   item.MidRunShopGemCost.value_or(0),
                                                   item.RemainingMidRunShopCurrency.value_or(0), item.BoosterPackAsset};
  co_return co_await ShowBoosterPackOpening(_needs->Scenes, pack);
}

Task<InputState> MidRunShopController::PurchaseSymbol(const MidRunShopOfferModel& item) {
  // Filled in before the request, so that GemsBalanceBefore is the balance before the purchase. It
  // is sent only if the purchase yields a state.
  MidRunShopPurchaseAnalyticsEvent purchase{.ShopID = _model.MidRunShopId,
                                            .GemsBalanceBefore = _needs->PlayerData.HardCurrency().Data().Value(),
                                            .MidRunShopTokenPrice = item.RemainingMidRunShopCurrency.value_or(0),
                                            .GemPrice = item.MidRunShopGemCost.value_or(0),
                                            .OfferTypeName = item.OfferType,
                                            .PackId = {},
                                            .SymbolsOrItemsID = {item.Entity->BaseAsset().Name()},
                                            .BoostersID = {}};
  if (const auto& booster = item.Entity->BoosterId()) purchase.BoostersID.push_back(booster->ToString());

  const auto response = co_await _needs->Bridge.PurchaseInGameShopOffer({item.OfferID.value()});
  const InputState next = Apply(*response, "PurchaseInGameShopOffer");
  if (next) SafeSendAnalytics([&] { SendAnalytics(_needs->Analytics, std::move(purchase)); });
  co_return next;
}

Task<InputState> MidRunShopController::TryPurchaseSymbolUpgrade(const MidRunShopOfferModel& item) {
  const SelectFromInventoryModel selection{.ShowConfirmationType = ShowConfirmationType::Upgrade,
                                           .Options = item.SupportedEntities};
  const engine::InstanceId id = (co_await ShowSymbolSelectionPopup(_needs->Scenes, selection)).value().at(0);
  // Looked up before the request, because the popup needs the symbol as it was before the upgrade.
  const EntityUIOptionModel before{OptionalEntityInstance(_needs->Spin.GetSymbol(id))};

  const auto response = co_await _needs->Bridge.UpgradeSymbolInGameShop({id});
  // The popup ends before Apply takes in the response. Any other result skips the popup and goes
  // straight to Apply.
  if (response->Result == engine::ResponseResultType::Ok) {
    co_await ShowEntityUpgradePopup(_needs->Scenes, _needs->Information.Create(before));
  }
  co_return Apply(*response, "UpgradeSymbolInGameShop");
}

Task<InputState> MidRunShopController::RerollShop() {
  // A missing gem cost counts as 0. If HandlePayWithGems returns false, no request is sent and the
  // offers stay.
  const std::int32_t gemCost = _model.RerollCostInHardCurrency.value_or(0);
  if (!co_await HandlePayWithGems(_needs->PlayerData, _needs->Store, gemCost, _needs->Toasts, nullptr))
    co_return nullptr;
  // Ignores taps for a moment. Otherwise a quick second tap would pay for new offers before the player has seen these.
  RefuseHastyTaps().Forget();
  co_return Apply(*co_await _needs->Bridge.RerollInGameShopOffers(), "RerollInGameShopOffers");
}

Task<InputState> MidRunShopController::OnWatchedAd() {
  const auto response = co_await _needs->Bridge.WatchRvInGameShop();
  co_return IsValidResponse(response->Result) ? response->InputState : nullptr;
}

Task<InputState> MidRunShopController::CloseShop() {
  // A refused request gives null, so the shop stays open and the player can choose again.
  co_return Apply(*co_await _needs->Bridge.CloseInGameShop(), "CloseInGameShop");
}

// Takes the response into the player's data before its state is handed on. If that fails, the
// request is logged by name and the null result makes the loop wait for another move.
InputState MidRunShopController::Apply(const engine::BaseGameResponse& response, std::string_view requestName) const {
  if (!ApplyPlayerAndRun(response, _needs->PlayerData)) {
    CrashlyticsBridge::LogException(
        Format(" {0} failed with response: {1}", requestName, platform::ToString(response.Result)));
    return nullptr;
  }
  return response.InputState;
}

}  // namespace client
