#include "client/screens/mid_run_shop/shop_controller.h"

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/offers_exposure.h"
#include "client/analytics/events/run.h"
#include "client/contracts/screens/booster_pack.h"
#include "client/contracts/screens/inventory.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/safety_net.h"
#include "client/run/shop_currency/gain_display.h"
#include "client/screens/mid_run_shop/confirmations.h"
#include "client/ui/buttons/rewarded_video_button.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/async/handles_and_taps.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/dto/responses/run_responses.h"
#include "platform/reactive/await.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

namespace {

// Marks are only for this run, so a tap on the price is enough. And the choice of a symbol, which tells what it is for,
// can be left.
bool NeedsNoQuestion(const MidRunShopOfferModel& item) {
  if (item.MidRunShopGemCost) return false;
  if (item.IsDecided) return true;
  if (item.Entity) return false;
  return !item.BoosterPackAsset || item.BoosterPackAsset->Data().Type == engine::BoosterPackType::PlayerSelect;
}

}  // namespace

Task<InputState> ShowMidRunShop(ScenesController& scenes, MidRunShopModel model) {
  const auto shop =
      co_await ShowSceneAs<MidRunShopController>(scenes, SceneConsts::MidRunShop, {}, /*mayBeLoaded=*/true);
  const InputState next = co_await shop->ShowAndWaitForResponse(std::move(model));
  if (!Is<engine::InGameShopInputState>(next)) co_await scenes.UnloadScene(SceneConsts::MidRunShop);
  co_return next;
}

void MidRunShopController::Describe(Description<MidRunShopController>& type) {
  using Self = MidRunShopController;
  type.Base<SceneController>()
      .Members<&Self::_view, &Self::_rewardedVideoButtonController, &Self::_confirmationPopupController>();
}

void MidRunShopController::Inject(GameEngineBridge& bridge, PlayerDataController& playerData,
                                  GameDataController& gameData, ScenesController& scenes, DescriptionParser& parser,
                                  MidRunShopGainDisplayController& counter,
                                  engine::IAnalyticsEventProvider& analyticsEventProvider) {
  _gameEngineBridge = bridge;
  _playerData = playerData;
  _gameData = gameData;
  _scenesController = scenes;
  _parser = parser;
  _midRunShopGainDisplayController = counter;
  _analyticsEventProvider = analyticsEventProvider;
}

Task<InputState> MidRunShopController::ShowAndWaitForResponse(MidRunShopModel model) {
  _model = std::move(model);
  co_await _view->SetData(_model);
  if (!std::exchange(_isOpen, true)) {
    _view->ExitShopAction().Add([this] { _wantsToMoveOn = true; }).AddTo(UntilDestroyed());
    RefuseHastyTaps().Forget();
    co_await _view->Activate();
  }
  const RewardedVideoButtonModel advert{_model.RewardedVideoMRSTGainAmount, "MidRunShopGetMRSTPlacement"};
  co_await _rewardedVideoButtonController->SetData(advert, /*andActivate=*/true);

  while (true) {
    const Move move = co_await NextMove();
    const SafetyNet net(*_scenesController);
    const Task<InputState> next = move();
    if (co_await net.Carries(next, "A move in the shop") && next.Result()) co_return next.Result();
  }
}

// Nobody listens during a move, so taps meanwhile are dropped: only who wants to go on needn't ask twice.
auto MidRunShopController::NextMove() -> Task<Move> {
  if (std::exchange(_wantsToMoveOn, false)) co_return std::bind_front(&MidRunShopController::CloseShop, this);
  Subject<Move> moves;
  const auto choose = [this, &moves](auto move) {
    return [=, this, &moves] { moves.OnNext(std::bind_front(move, this)); };
  };
  DisposalList listening;
  _view->PurchaseAction
      .Add([&](const MidRunShopOfferModel& item) { moves.OnNext([this, item] { return TryPurchaseOffer(item); }); })
      .AddTo(listening);
  _view->RerollAction().Add(choose(&MidRunShopController::RerollShop)).AddTo(listening);
  _view->ExitShopAction().Add(choose(&MidRunShopController::CloseShop)).AddTo(listening);
  _rewardedVideoButtonController->OnWatchedAd().Subscribe(choose(&MidRunShopController::OnWatchedAd)).AddTo(listening);
  _view->InventoryAction().Add(&ShowInventoryPanel).AddTo(listening);
  const Move move = co_await AwaitFirstValue<Move>(moves);
  _wantsToMoveOn = false;
  co_return move;
}

Task<InputState> MidRunShopController::TryPurchaseOffer(MidRunShopOfferModel item) {
  if (!NeedsNoQuestion(item)) {
    // Only the question covers the stall's own purse.
    const Hold counter = _midRunShopGainDisplayController->ShowMidRunShopCurrency();
    if (!co_await _confirmationPopupController->ShowConfirmPopUp(CreateMidRunShopConfirmation(item, *_parser)))
      co_return nullptr;
  }
  if (item.Entity) co_return co_await PurchaseSymbol(item);
  if (!item.BoosterPackAsset) co_return co_await TryPurchaseSymbolUpgrade(item);
  const BoosterPackOpeningFromMidRunShopModel pack{_model.MidRunShopId, item.OfferID.value(),
                                                   item.MidRunShopGemCost.value_or(0),
                                                   item.RemainingMidRunShopCurrency.value_or(0), item.BoosterPackAsset};
  co_return co_await ShowBoosterPackOpening(*_scenesController, pack);
}

std::int64_t MidRunShopController::Marks() const { return _gameData->MidRunShopCurrency().Data().Value(); }

Task<InputState> MidRunShopController::PurchaseSymbol(const MidRunShopOfferModel& item) {
  MidRunShopPurchaseAnalyticsEvent purchase{.ShopID = _model.MidRunShopId,
                                            .GemsBalanceBefore = _playerData->HardCurrency().Data().Value(),
                                            .MidRunShopTokenPrice = item.RemainingMidRunShopCurrency.value_or(0),
                                            .GemPrice = item.MidRunShopGemCost.value_or(0),
                                            .OfferTypeName = item.OfferType,
                                            .PackId = {},
                                            .SymbolsOrItemsID = {item.Entity->BaseAsset().Name()},
                                            .BoostersID = {}};
  if (const auto& booster = item.Entity->BoosterId()) purchase.BoostersID.push_back(booster->ToString());

  const auto response = co_await _gameEngineBridge->PurchaseInGameShopOffer({item.OfferID.value()});
  const InputState next = Apply(*response, "PurchaseInGameShopOffer");
  if (next) SafeSendAnalytics([&] { SendAnalytics(*_analyticsEventProvider, std::move(purchase)); });
  co_return next;
}

Task<InputState> MidRunShopController::TryPurchaseSymbolUpgrade(const MidRunShopOfferModel& item) {
  const SelectedSymbols chosen =
      co_await ShowSymbolSelectionPopup(*_scenesController, {.ShowConfirmationType = ShowConfirmationType::Upgrade,
                                                             .Options = item.SupportedEntities,
                                                             .CanCancelWithoutSelecting = true});
  if (!chosen) co_return nullptr;
  co_return Apply(*co_await _gameEngineBridge->UpgradeSymbolInGameShop({chosen->at(0)}), "UpgradeSymbolInGameShop");
}

Task<InputState> MidRunShopController::RerollShop() {
  const bool takesGems = _model.RerollCostInHardCurrency.has_value();
  if (takesGems && !co_await _confirmationPopupController->ShowConfirmPopUp(CreateMidRunShopRerollConfirmation(_model)))
    co_return nullptr;
  // A second tap in haste would pay for others before these have been seen.
  RefuseHastyTaps().Forget();
  co_return Apply(*co_await _gameEngineBridge->RerollInGameShopOffers(), "RerollInGameShopOffers");
}

Task<InputState> MidRunShopController::OnWatchedAd() {
  const auto response = co_await _gameEngineBridge->WatchRvInGameShop();
  co_return IsValidResponse(response->Result) ? response->InputState : nullptr;
}

Task<InputState> MidRunShopController::CloseShop() {
  co_return Apply(*co_await _gameEngineBridge->CloseInGameShop(), "CloseInGameShop");
}

InputState MidRunShopController::Apply(const engine::BaseGameResponse& response, std::string_view requestName) const {
  if (!IsValidResponse(response.Result)) {
    CrashlyticsBridge::LogException(
        Format(" {0} failed with response: {1}", requestName, platform::ToString(response.Result)));
    return nullptr;
  }
  _playerData->SetNewPlayerData(response.Player, response.Game);
  return response.InputState;
}

}  // namespace client
