/*
 * Turns inbox messages and vouchers into offers that the engine keeps until the run reaches them,
 * then plays them. A message is taken from the inbox, read into a model and filed in _kinoaModels
 * under a new id, which also goes to the engine. When the engine arrives at that state, Handle
 * finds the model by the same id. Vouchers are queued without a model, so what they pay for is
 * delivered without a popup. The subscriptions made in Initialize also show that the run is open:
 * tasks that were waiting during Dispose find them empty and stop.
 */
#include "client/liveops/templates/delayed_offers.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/booster_pack.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/liveops/templates/offer_popups.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/reported.h"
#include "client/state/store/order_book.h"
#include "engine/dto/responses/run_responses.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"
#include "platform/scene/node.h"

namespace client {

using platform::Guid;
using platform::Task;

namespace {

// Sent both when a message's tokens are queued and when they are granted, so that the two requests
// carry the same text.
std::string AdditionalInfoOf(const KinoaMessageWrapper& message) { return "KinoaMessageName_" + message.Message.Name; }

}  // namespace

// ---- A message comes

void KinoaEngineDelayedManager::Initialize() {
  _additions = _needs.Messages.InboxMessages().ObserveAdd().Subscribe([this] { OnInboxMessageAdded().Forget(); });
  OnInboxMessageAdded().Forget();  // a message may have come before the run opened
  _lateVouchers =
      _needs.Orders.VoucherCameLate.Add([this](const Voucher& voucher) { QueuePaidOffer(voucher).Forget(); });
  // Tries again at each stage, because a run that has just begun may have too few symbols for a pack.
  _stages = _needs.GameData.PresentStageIndex().Data().Subscribe([this](std::int64_t) { QueuePaidOffers(); });
}

void KinoaEngineDelayedManager::Dispose() {
  _additions.Dispose();
  _lateVouchers.Dispose();
  _stages.Dispose();
}

Task<> KinoaEngineDelayedManager::OnInboxMessageAdded() {
  // Take waits between finding a message and deleting it. Without the gate, two additions in quick
  // succession could both find the same message and queue its offer twice.
  const platform::Hold turn = co_await _gate.Acquire();
  if (const Message message = co_await Take(KinoaExternalConst::KinoaOneButtonOneImageWithBoosterKey))
    co_await ReportingFailure(HandleBoosterPackIAPOfferInputState(message));
  if (const Message message = co_await Take(KinoaExternalConst::KinoaOneButtonOneImageWithMRSTKey))
    co_await ReportingFailure(HandleMidRunShopTokensRvInputState(message));
}

// Looks twice. The first look avoids the wait if there is nothing to take. The second fetches the
// message again, because it may have left the inbox during the wait, and then the result is null.
auto KinoaEngineDelayedManager::Take(std::string templateKey) -> Task<Message> {
  if (!_needs.Messages.TryGetKinoaMessage(templateKey)) co_return nullptr;
  co_await platform::Application::Loop().NextFrame();
  // An absent state, a lost run, a completed world and the tutorial all prolong the wait, so a
  // message that comes at such a time stays in the inbox.
  co_await platform::WhenTrue(_needs.Loop.NextInputState().Select([this](const InputState& state) {
    return state && !state.As<engine::GameOverInputState>() && !_needs.GameData.IsWorldCompleted() &&
           !_needs.GameData.IsInTutorial().Value();
  }));
  // If the run has ended, the message stays in the inbox for another run.
  if (!_additions) co_return nullptr;
  const Message message = _needs.Messages.TryGetKinoaMessage(templateKey);
  if (message) _needs.Messages.DeleteInboxMessage(message).Forget();
  co_return message;
}

// The message has already left the inbox here. Without a pack id it is logged, with a malformed id
// it throws, and without a model nothing is queued.
Task<> KinoaEngineDelayedManager::HandleBoosterPackIAPOfferInputState(Message message) {
  const std::string text = message->TextOrEmpty(KinoaExternalConst::BoosterIdKey);
  if (text.empty()) co_return platform::Log::Warning("KinoaMessage " + message->Message.Name + " names no pack");
  const std::optional<Guid> packId = Guid::Parse(text);
  if (!packId) throw platform::Exception("A message has \"" + text + "\" where the id of a pack belongs");
  // The empty argument is the end time, so the popup shows no countdown.
  const Model model = co_await CustomOneButtonOneImageTemplateModel::Create(_needs.Store, _needs.Shop, message, {});
  if (!model) co_return;

  const Guid offerId = Guid::New();
  const auto response = co_await _needs.Bridge.AddBoosterIapInputState({offerId, *packId});
  // Filed only if the engine accepted the offer, so that no model is kept for a state that won't
  // come.
  if (IsValidResponse(response->Result)) _kinoaModels.Set(offerId, model);
}

Task<> KinoaEngineDelayedManager::HandleMidRunShopTokensRvInputState(Message message) {
  const std::string text = message->TextOrEmpty(KinoaExternalConst::MrstAmountKey);
  if (text.empty()) co_return platform::Log::Warning("KinoaMessage " + message->Message.Name + " names no amount");
  const std::int32_t amount = ParseMessageNumber(text);
  // The amount also goes into the model, because the voucher for the advert is made from it.
  const Model model =
      co_await CustomOneButtonOneImageTemplateModel::Create(_needs.Store, _needs.Shop, message, {}, amount);
  if (!model) co_return;

  const Guid offerId = Guid::New();
  const auto response =
      co_await _needs.Bridge.ClientTrustAddInGameShopTokensRvInputState({offerId, amount}, AdditionalInfoOf(*message));
  if (IsValidResponse(response->Result)) _kinoaModels.Set(offerId, model);
}

void KinoaEngineDelayedManager::QueuePaidOffers() {
  for (const Voucher::Kind kind : {Voucher::Kind::BoosterPack, Voucher::Kind::ShopTokens}) {
    for (const Voucher& voucher : _needs.Orders.Vouchers(kind)) QueuePaidOffer(voucher).Forget();
  }
}

// If the engine reaches an earlier state of the offer in the same run, that state uses the voucher, and this one is
// skipped.
Task<> KinoaEngineDelayedManager::QueuePaidOffer(Voucher voucher) {
  // The voucher is a copy, because this task outlives the loop that started it. If the run closes
  // during this frame, the voucher stays in the order book for a later one.
  co_await platform::Application::Loop().NextFrame();
  if (!_lateVouchers || _needs.GameData.IsInTutorial().Value()) co_return;
  if (voucher.For == Voucher::Kind::BoosterPack)
    co_await _needs.Bridge.AddBoosterIapInputState({Guid::New(), Guid::Parse(voucher.Subject).value()});
  if (voucher.For == Voucher::Kind::ShopTokens)
    co_await _needs.Bridge.ClientTrustAddInGameShopTokensRvInputState(
        {Guid::New(), ParseMessageNumber(voucher.Subject)}, "");
}

// ---- The run reaches its offer

Task<InputState> KinoaEngineDelayedManager::Handle(InputState state) {
  // The class handles just two kinds of state, so one that isn't a pack must be tokens.
  if (const auto pack = state.As<engine::BoosterPackIAPOfferInputState>())
    return OfferPack(pack->ClientOfferId, pack->PackId);
  const auto tokens = state.As<engine::InGameShopTokensRvInputState>();
  return OfferTokens(tokens->ClientOfferId, tokens->AmountOfInGameCurrency);
}

Task<InputState> KinoaEngineDelayedManager::OfferPack(Guid clientOfferId, Guid packId) {
  // Looks for the pack and not for the offer's id, so a pack that was paid for in an earlier run
  // counts too.
  const bool isPaidFor = _needs.Orders.Holds({Voucher::Kind::BoosterPack, packId.ToString()});
  // The engine is asked only if there is something to deliver. A paid pack that doesn't fit now is
  // skipped, and its voucher is queued again at the next stage.
  const bool isOffered = (isPaidFor || _kinoaModels.Contains(clientOfferId)) &&
                         (co_await _needs.Bridge.IsIapBoosterPackApplicable())->isApplicable;
  // At needs an existing key. It is reached only if nothing is paid for, and then isOffered has
  // proved that the model is there.
  if (isOffered && (isPaidFor || co_await ShowKinoaTemplate(_needs.Scenes, _kinoaModels.At(clientOfferId)))) {
    const BoosterPackOpeningFromKinoaModel bought{_needs.Resources.GetBoosterPack(packId)};
    if (const InputState next = co_await ShowBoosterPackOpening(_needs.Scenes, bought)) co_return next;
  }
  // Reached after a refusal, and also if the opening gave no state, so that the run can go on.
  co_return (co_await _needs.Bridge.SkipIapBoosterPack())->InputState;
}

Task<InputState> KinoaEngineDelayedManager::OfferTokens(Guid clientOfferId, std::int32_t amount) {
  // The text must equal the one that ReadOffer writes: an amount of 25 gives "25" in both places.
  const Voucher tokens{Voucher::Kind::ShopTokens, std::to_string(amount)};
  const Model model = _kinoaModels.Contains(clientOfferId) ? _kinoaModels.At(clientOfferId) : nullptr;
  // The popup's answer isn't needed. The order book tells below whether there is a voucher, be it
  // new or from an earlier run.
  if (!_needs.Orders.Holds(tokens) && model) co_await ShowKinoaTemplate(_needs.Scenes, model);
  const std::optional<Voucher> taken = _needs.Orders.Find(tokens);
  if (!taken) co_return (co_await _needs.Bridge.SkipInGameShopTokensRv())->InputState;

  const auto response = co_await _needs.Bridge.GetInGameShopTokensRv(
      taken->Grant(), model ? AdditionalInfoOf(*model->KinoaMessageWrapper) : "");
  // The gain appears at half the width and a quarter of the height: on a world of 1920 by 1080, at
  // (960, 270).
  const platform::Vector2 screen = platform::Node::World().WorldRect().Size();
  co_await _needs.ShopGains.AddMidRunShopCurrency(amount, {screen.X * 0.5f, screen.Y * 0.25f});
  co_return response->InputState;
}

}  // namespace client
