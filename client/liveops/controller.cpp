/*
 * Runs a chain of awaited steps from the first known player id to a started session, and turns the
 * rewards of messages into orders. Initialize subscribes to the session's outcome and starts SetUp
 * in the background, which brings up the bridge, the message handlers, the inbox and the session
 * in that order. SyncIdentity compares _playerId with the current id to tell a new player from a
 * mere change of linked ids. The reward methods don't wait for the session.
 */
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
  // TryWatchAdFromKinoa asks the order book about this same voucher, so an order without it
  // couldn't be recognised there.
  order->Voucher = rewards.Voucher;
  return order;
}

}  // namespace

KinoaController::KinoaController(const Needs& needs) : _needs(needs) {}

// ---- The session

void KinoaController::Initialize() {
  // Both outcomes are subscribed to before SetUp starts, so that no result of StartSession is
  // missed.
  _disposable.Add(_needs.LiveOps.SessionStarted.Add(std::bind_front(&KinoaController::OnGameSessionStarted, this)));
  _disposable.Add(
      _needs.LiveOps.SessionStartFailed.Add(std::bind_front(&KinoaController::OnGameSessionStartFailed, this)));
  // Initialize returns without waiting for SetUp. An exception in one step of SetUp ends it, so
  // the steps and subscriptions after that one don't happen.
  ReportingFailure(SetUp()).Forget();
}

Task<> KinoaController::SetUp() {
  co_await platform::WhenTrue(_needs.Identity.DidGetRealUserFromServer());
  // Kept as a copy, because the identity may change during the awaits below and the later
  // comparisons need the id that the service was given.
  _playerId = _needs.Identity.RealPlayerId();
  platform::Localization& localization = platform::TheLocalization();
  co_await _needs.Bridge.Initialize(_playerId, localization.Current().Code);
  _disposable.Add(
      localization.Localized.Add([this, &localization] { _needs.Bridge.SetLanguage(localization.Current().Code); }));

  // The state must exist before identifiers can be written into it and before StartSession can
  // send it.
  co_await _needs.PlayerState.WhenThereIsAState();
  // Usually the id is still the one given to the bridge, so this only writes the linked ids and
  // sends the event.
  SetPlayerIdentityChange();
  KinoaMessagesController* const messages = &_needs.Messages;
  // The handlers are in place before the inbox is fetched and the session starts, so a push or a
  // recall that comes during those awaits is handled.
  _disposable.Add(
      _needs.LiveOps.CommandReceived.Add(std::bind_front(&KinoaMessagesController::OnCommandReceived, messages)));
  _disposable.Add(
      _needs.LiveOps.MessagesReceived.Add(std::bind_front(&KinoaMessagesController::OnInnAppReceived, messages)));
  co_await _needs.Bridge.InitializeMessaging();
  co_await messages->GetInboxMessagesAsync();
  co_await _needs.LiveOps.StartSession(_needs.PlayerState.State());

  // Catches a change that happened during the awaits above, when nothing was subscribed yet. If
  // the service was given "A" and the id is now "B", SyncIdentity goes through its whole branch
  // for a new player.
  if (_needs.Identity.RealPlayerId() != _playerId) SetPlayerIdentityChange();
  _disposable.Add(_needs.Identity.PlayerIdentityChange().Subscribe([this] { SetPlayerIdentityChange(); }));
}

void KinoaController::SetPlayerIdentityChange() { ReportingFailure(SyncIdentity()).Forget(); }

Task<> KinoaController::SyncIdentity() {
  if (_playerId != _needs.Identity.RealPlayerId()) {
    // Updated before the first await, so that another notification with the same id, coming while
    // the session starts, skips this branch.
    _playerId = _needs.Identity.RealPlayerId();
    // The former player's messages go before the id changes, and the inbox is fetched only after
    // the new id is set and its session has been requested. Otherwise messages of two players
    // could mix.
    _needs.Messages.DeleteAllLocalInboxMessages();
    _needs.Bridge.SetNewEnginePlayerID(_playerId);
    co_await _needs.LiveOps.StartSession(_needs.PlayerState.State());
    co_await _needs.Messages.GetInboxMessagesAsync();
  }
  _needs.PlayerState.SetIdentifiers({.NativeId = _needs.Identity.DeviceId(),
                                     .FacebookId = _needs.Identity.FacebookId(),
                                     .GoogleId = _needs.Identity.PlatformSpecificId(),
                                     .AppleId = {},
                                     .ExtraId1 = _needs.Identity.RealPlayerId(),
                                     .ExtraId2 = _needs.Identity.AppsflyerId(),
                                     .ExtraId3 = _needs.Identity.KinoaId()});
  // Comes after SetIdentifiers, so that the state sent with the event has the new ids.
  _needs.LiveOps.SendEvent({platform::LiveOpsEvent::Kind::SocialConnect}, _needs.PlayerState.State());
}

void KinoaController::OnGameSessionStarted(const LiveOpsResponse& response) {
  Log::Info(
      fmt::format("The new game session is successfully started: {0}.", response.IsSuccessful() ? "True" : "False"));
  _isReady.Set(true);
}

void KinoaController::OnGameSessionStartFailed(const LiveOpsResponse& response) {
  const std::string text = fmt::format("The new game session start is failed: {}. \nResponse status: {}",
                                       response.Error, platform::NameOf(response.Status));
  // Being offline is only logged, which keeps it out of the reported exceptions. Other statuses
  // are reported.
  if (response.Status == platform::LiveOpsStatus::ConnectionError) return Log::Error(text);
  CrashlyticsBridge::LogException("Kinoa OnGameSessionStartFailed " + text);
}

// ---- Paying out

Task<bool> KinoaController::GiveRewardsFromKinoa(Rewards model) { return _needs.Deliveries.Give(OrderOf(*model)); }

Task<bool> KinoaController::GiveRewardsOnceClaimed(Rewards model, std::function<Task<bool>()> claim) {
  return _needs.Deliveries.GiveIfAllowed(OrderOf(*model), std::move(claim));
}

// The goods come from the message and not from the store product, which gives the order only its
// id. A purchase without a result becomes false.
Task<bool> KinoaController::TryBuyProduct(platform::StoreProduct product, Rewards model,
                                          platform::Ref<AnalyticsOffersExposurePrepare> prepare) {
  const auto order = platform::Make<Order>(product.Id);
  order->Goods = model->ToGoods();
  order->Voucher = model->Voucher;
  co_return (co_await _needs.Store.Purchase(order, std::move(prepare))).has_value();
}

Task<bool> KinoaController::TryWatchAdFromKinoa(std::string placementId, Rewards model) {
  // If the order book already holds this voucher, the answer is true with neither an advert nor a
  // second delivery, so a repeated request doesn't cost the player another advert. A model without
  // a voucher skips this check.
  if (model->Voucher && _needs.Orders.Holds(*model->Voucher)) co_return true;
  // An empty placement id selects the standard rewarded placement.
  const bool isWatched = co_await (placementId.empty() ? _needs.Ads.TryShowAd(AdsManager::RewardedVideoPlacement)
                                                       : _needs.Ads.ShowDynamicRewardedVideoAd(placementId));
  if (!isWatched) co_return false;
  co_return co_await GiveRewardsFromKinoa(std::move(model));
}

}  // namespace client
