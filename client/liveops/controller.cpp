#include "client/liveops/controller.h"

#include <fmt/format.h>

#include "client/analytics/events/offers_exposure.h"
#include "client/infra/identity/player_identity.h"
#include "client/liveops/bridge.h"
#include "client/liveops/messages_controller.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/reported.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/order_book.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/text/localization.h"

namespace client {

using platform::LiveOpsResponse;
using platform::Log;
using platform::Task;

namespace {

platform::Ref<Order> OrderOf(const KinoaRewardsModel& rewards) {
  const auto order = platform::Make<Order>(rewards.Source.Grant, rewards.ToGoods());
  order->Voucher = rewards.Voucher;
  return order;
}

}  // namespace

KinoaController::KinoaController(platform::ILiveOps& service, KinoaBridge& bridge, KinoaMessagesController& messages,
                                 KinoaVarnholdPlayerStateContext& playerState, PlayerIdentity& playerIdentity,
                                 Deliveries& deliveries, OrderBook& orders, IAPManager& store, AdsManager& adverts)
    : _service(service),
      _kinoaBridge(bridge),
      _kinoaMessagesController(messages),
      _kinoaPlayerStateContext(playerState),
      _playerIdentity(playerIdentity),
      _deliveries(deliveries),
      _orders(orders),
      _store(store),
      _adverts(adverts) {}

// ---- The session

void KinoaController::Initialize() {
  _disposable.Add(_service.SessionStarted.Add(std::bind_front(&KinoaController::OnGameSessionStarted, this)));
  _disposable.Add(_service.SessionStartFailed.Add(std::bind_front(&KinoaController::OnGameSessionStartFailed, this)));
  ReportingFailure(SetUp()).Forget();
}

Task<> KinoaController::SetUp() {
  co_await platform::WhenTrue(_playerIdentity.DidGetRealUserFromServer());
  _playerId = _playerIdentity.RealPlayerId();
  platform::Localization& localization = platform::TheLocalization();
  co_await _kinoaBridge.Initialize(_playerId, localization.Current().Code);
  _disposable.Add(
      localization.Localized.Add([this, &localization] { _kinoaBridge.SetLanguage(localization.Current().Code); }));

  co_await _kinoaPlayerStateContext.WhenThereIsAState();
  SetPlayerIdentityChange();
  KinoaMessagesController* const messages = &_kinoaMessagesController;
  _disposable.Add(_service.CommandReceived.Add(std::bind_front(&KinoaMessagesController::OnCommandReceived, messages)));
  _disposable.Add(_service.MessagesReceived.Add(std::bind_front(&KinoaMessagesController::OnInnAppReceived, messages)));
  co_await _kinoaBridge.InitializeMessaging();
  co_await messages->GetInboxMessagesAsync();
  co_await _service.StartSession(_kinoaPlayerStateContext.State());

  if (_playerIdentity.RealPlayerId() != _playerId) SetPlayerIdentityChange();
  _disposable.Add(_playerIdentity.PlayerIdentityChange().Subscribe([this] { SetPlayerIdentityChange(); }));
}

void KinoaController::SetPlayerIdentityChange() { ReportingFailure(SyncIdentity()).Forget(); }

Task<> KinoaController::SyncIdentity() {
  if (_playerId != _playerIdentity.RealPlayerId()) {
    _playerId = _playerIdentity.RealPlayerId();
    _kinoaMessagesController.DeleteAllLocalInboxMessages();
    _kinoaBridge.SetNewEnginePlayerID(_playerId);
    co_await _service.StartSession(_kinoaPlayerStateContext.State());
    co_await _kinoaMessagesController.GetInboxMessagesAsync();
  }
  _kinoaPlayerStateContext.SetIdentifiers({.NativeId = _playerIdentity.DeviceId(),
                                           .FacebookId = _playerIdentity.FacebookId(),
                                           .GoogleId = _playerIdentity.PlatformSpecificId(),
                                           .AppleId = {},
                                           .ExtraId1 = _playerIdentity.RealPlayerId(),
                                           .ExtraId2 = _playerIdentity.AppsflyerId(),
                                           .ExtraId3 = _playerIdentity.KinoaId()});
  _service.SendEvent({platform::LiveOpsEvent::Kind::SocialConnect}, _kinoaPlayerStateContext.State());
}

void KinoaController::OnGameSessionStarted(const LiveOpsResponse& response) {
  Log::Info(
      fmt::format("The new game session is successfully started: {0}.", response.IsSuccessful() ? "True" : "False"));
  _isReady.Set(true);
}

void KinoaController::OnGameSessionStartFailed(const LiveOpsResponse& response) {
  const std::string text = fmt::format("The new game session start is failed: {}. \nResponse status: {}",
                                       response.Error, platform::NameOf(response.Status));
  if (response.Status == platform::LiveOpsStatus::ConnectionError) return Log::Error(text);
  CrashlyticsBridge::LogException("Kinoa OnGameSessionStartFailed " + text);
}

// ---- Paying out

Task<bool> KinoaController::GiveRewardsFromKinoa(Rewards model) { return _deliveries.Give(OrderOf(*model)); }

Task<bool> KinoaController::GiveRewardsOnceClaimed(Rewards model, std::function<Task<bool>()> claim) {
  return _deliveries.GiveIfAllowed(OrderOf(*model), std::move(claim));
}

Task<bool> KinoaController::TryBuyProduct(platform::StoreProduct product, Rewards model,
                                          platform::Ref<AnalyticsOffersExposurePrepare> prepare) {
  const auto order = platform::Make<Order>(product.Id);
  order->Goods = model->ToGoods();
  order->Voucher = model->Voucher;
  co_return (co_await _store.Purchase(order, std::move(prepare))).has_value();
}

Task<bool> KinoaController::TryWatchAdFromKinoa(std::string placementId, Rewards model) {
  if (model->Voucher && _orders.Holds(*model->Voucher)) co_return true;
  const bool isWatched = co_await (placementId.empty() ? _adverts.TryShowAd(AdsManager::RewardedVideoPlacement)
                                                       : _adverts.ShowDynamicRewardedVideoAd(placementId));
  co_return isWatched&& co_await GiveRewardsFromKinoa(std::move(model));
}

}  // namespace client
