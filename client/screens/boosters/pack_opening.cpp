/*
 * Runs the opening of boosters from a shop pack, a store pack, a game item or symbols that are
 * already drawn. `Open` first settles the symbols, then sends the request that fits the model,
 * updates the player data, sends analytics and plays the animation. After the response, everything
 * works on the symbols that the engine reports as boosted, not on those that were chosen. The
 * result is the run's next input state, or null if the selection was cancelled or no valid
 * response came.
 */
#include "client/screens/boosters/pack_opening.h"

#include "client/analytics/events/analytics_event.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/boosters/pack_opening_view.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/state/store/order_book.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/terms/words.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/logic/nodes/values/boosters.h"
#include "platform/scene/component_type.h"

namespace client {

namespace SceneConsts {
constexpr SceneName BoosterPackOpening = "BoosterPackOpening";
}

using namespace platform;

namespace {

using FromShop = BoosterPackOpeningFromMidRunShopModel;
using FromStore = BoosterPackOpeningFromKinoaModel;

// Returns null for models without a pack. Callers use this to tell a pack from a game item or from
// symbols that are drawn already.
Ptr<const BoosterPackAsset> PackOf(const BoosterPackOpeningModel& model) {
  if (const auto* fromShop = std::get_if<FromShop>(&model)) return fromShop->BoosterPackAsset;
  if (const auto* fromStore = std::get_if<FromStore>(&model)) return fromStore->BoosterPackAsset;
  return nullptr;
}

// Empty for packs with random boosters, because these are drawn only when the pack is opened.
std::vector<Guid> BoosterIdsOf(const engine::BoosterPackMetadata& pack) {
  const auto constant = As<const engine::ConstantBoosterProvider>(pack.BoosterIdProvider);
  // Repeats the one booster for each symbol to boost: a pack with an amount of 3 gives a list of
  // three equal ids. If the cast fails, the provider isn't a constant one and the list stays
  // empty.
  return constant ? std::vector<Guid>(pack.BoostAmount, constant->BoosterId) : std::vector<Guid>();
}

std::vector<std::int32_t> NumbersOf(std::span<const engine::InstanceId> symbols) {
  std::vector<std::int32_t> numbers;
  for (const engine::InstanceId& symbol : symbols) numbers.push_back(symbol.Id);
  return numbers;
}

}  // namespace

Task<Ref<engine::IGameInputState>> ShowBoosterPackOpening(ScenesController& scenes, BoosterPackOpeningModel model) {
  const auto opening = co_await ShowSceneAs<BoosterPackOpeningController>(scenes, SceneConsts::BoosterPackOpening);
  // The scene stays loaded until `Open` has ended, as the controller and its view live in it.
  const Ref<engine::IGameInputState> next = co_await opening->Open(std::move(model));
  co_await scenes.UnloadScene(SceneConsts::BoosterPackOpening);
  co_return next;
}

void BoosterPackOpeningController::Describe(Description<BoosterPackOpeningController>& type) {
  type.Base<SceneController>().Members<&BoosterPackOpeningController::_view>();
}

// When the engine has added the boosters, the run must go on, even if showing them fails.
Task<Ref<engine::IGameInputState>> BoosterPackOpeningController::Open(BoosterPackOpeningModel model) {
  const SelectedSymbols symbols = co_await GetSymbols(model);
  // No value means that the selection was cancelled, so nothing is sent. An empty list is
  // different: it does have a value, and the opening goes on with it.
  if (!symbols) co_return nullptr;

  // Blocks the bar until this coroutine ends, whichever way it leaves. The selection comes before
  // this line, so it isn't covered.
  const Hold navBar = _needs->NavBar.BlockNavBar();
  Ref<engine::IGameInputState> next;
  try {
    // Has to be read before the purchase and before `SetNewPlayerData`, since analytics reports
    // the balance that the player had beforehand.
    const std::int64_t gemsBefore = _needs->PlayerData.HardCurrency().Data().Value();
    const Boost boost = co_await BoostSymbols(model, *symbols);
    if (!IsValidResponse(boost.Response->Result)) {
      CrashlyticsBridge::LogException(" Invalid response from PurchaseInGameShopBoosterPackOffer: " +
                                      platform::ToString(boost.Response->Result));
      co_return nullptr;
    }
    // Set before the steps that only record or show the result. If one of them throws, the catch
    // block logs it and the run still gets its next state; if the request itself throws, this is
    // still null.
    next = boost.Response->InputState;
    _needs->PlayerData.SetNewPlayerData(boost.Response->Player, boost.Response->Game);
    SafeSendAnalytics([&] { SendPurchaseAnalytic(model, boost.BoostedSymbols, gemsBefore); });
    co_await PlayAnimation(model, boost.BoostedSymbols);
  } catch (const Exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return next;
}

Task<SelectedSymbols> BoosterPackOpeningController::GetSymbols(const BoosterPackOpeningModel& model) {
  // These symbols are settled already, so the player isn't asked.
  if (const auto* random = std::get_if<BoosterRandomSymbolsModel>(&model)) co_return random->BoostedSymbols;
  const Ptr<const BoosterPackAsset> pack = PackOf(model);
  // Nothing can or need be chosen here. The empty list lets `Open` go on, and the request then
  // names no symbols, which leaves the choice for a random pack to the engine.
  if (GetBoostableSymbols(_needs->Spin).empty() || (pack && pack->Data().Type == engine::BoosterPackType::Random))
    co_return std::vector<engine::InstanceId>();

  const auto* const fromItem = std::get_if<BoosterFromGameItemModel>(&model);
  // A game item brings its own amount and booster ids, while a pack's come from its metadata. That
  // is why `pack` is read only where `fromItem` is null. Packs also allow fewer symbols than the
  // full amount, and only an offer from the shop can be cancelled, at a time when its purchase
  // hasn't been requested yet.
  SelectFromInventoryModel selection{.ShowConfirmationType = ShowConfirmationType::Boost,
                                     .SelectionAmount = fromItem ? fromItem->AmountToBoost : pack->Data().BoostAmount,
                                     .Options = GetBoostableSymbols(_needs->Spin),
                                     .CanSelectPartialAmount = static_cast<bool>(pack),
                                     .CanCancelWithoutSelecting = std::holds_alternative<FromShop>(model),
                                     .BoosterIds = fromItem ? fromItem->BoosterIds : BoosterIdsOf(pack->Data())};
  co_return co_await ShowSymbolSelectionPopup(_needs->Scenes, std::move(selection));
}

auto BoosterPackOpeningController::BoostSymbols(const BoosterPackOpeningModel& model,
                                                std::vector<engine::InstanceId> symbols) -> Task<Boost> {
  // Generic because each request has its own response type. The list is copied out here, since
  // `Boost` keeps the response only as the base type.
  const auto boostOf = [](const auto& response) { return Boost{response, response->BoostedSymbols}; };
  if (const auto* fromShop = std::get_if<FromShop>(&model)) {
    const engine::InGameShopPurchaseBoosterPackRequest request{fromShop->OfferID, NumbersOf(symbols)};
    co_return boostOf(co_await _needs->Bridge.PurchaseInGameShopBoosterPackOffer(request));
  }
  if (std::holds_alternative<FromStore>(model)) {
    const engine::IapBoosterPackPurchaseRequest request{NumbersOf(symbols)};
    // The order is found by its kind and the pack's id, and its grant goes to the engine together
    // with the chosen symbols.
    const Voucher pack = _needs->Orders.Find({Voucher::Kind::BoosterPack, PackOf(model)->Id().ToString()}).value();
    co_return boostOf(co_await _needs->Bridge.PurchaseIapBoosterPack(pack.Grant(), request));
  }
  // Game items and symbols that are already drawn both end here. This request takes the instance
  // ids themselves, whereas the two purchases take plain numbers.
  const engine::BoostSymbolInstancesRequest request{std::move(symbols)};
  co_return boostOf(co_await _needs->Bridge.BoostSymbolInstances(request));
}

Task<> BoosterPackOpeningController::PlayAnimation(const BoosterPackOpeningModel& model,
                                                   engine::BoostedSymbolList boostedSymbols) {
  const Ptr<const BoosterPackAsset> pack = PackOf(model);
  // Stands in for the picture and title when the boosters don't come from a pack.
  BoosterSource source{"icons/bag", ScriptLocalization::Code::Boost()};
  if (pack) source = {pack->Icon(), pack->Title()};
  // The data goes in before the view is activated, so that it doesn't appear with the contents it
  // had before.
  co_await _view->SetData(std::move(source));
  co_await _view->Activate();
  co_await _view->PlayEnterAnimation();
  // Plays one symbol after another, in the engine's order. An empty list leaves just the entrance.
  for (const engine::BoostedSymbol& boosted : boostedSymbols) co_await _view->PlaySymbolSpinAnimation(boosted);
}

// Reports packs only; for the other models neither branch applies and nothing is sent.
void BoosterPackOpeningController::SendPurchaseAnalytic(const BoosterPackOpeningModel& model,
                                                        const engine::BoostedSymbolList& boostedSymbols,
                                                        std::int64_t beforePurchaseHardCurrency) const {
  if (std::holds_alternative<FromStore>(model)) {
    SendAnalytics(_needs->Analytics, BoosterPackFromKinoaAnalyticsEvent{PackOf(model)->Id()});
  } else if (const auto* fromShop = std::get_if<FromShop>(&model)) {
    MidRunShopPurchaseAnalyticsEvent purchase{.ShopID = fromShop->MidRunShopID,
                                              .GemsBalanceBefore = beforePurchaseHardCurrency,
                                              .MidRunShopTokenPrice = fromShop->RemainingMidRunShopCurrency,
                                              .GemPrice = fromShop->MidRunShopGemCost,
                                              .OfferTypeName = MidRunShopOfferType::BoosterPack,
                                              .PackId = fromShop->BoosterPackAsset->Id(),
                                              .SymbolsOrItemsID = {},
                                              .BoostersID = {}};
    // Fills both lists in step, so the same index in each belongs to one boost. A symbol that was
    // boosted twice is listed twice, once for each booster.
    for (const engine::BoostedSymbol& boosted : boostedSymbols) {
      purchase.SymbolsOrItemsID.push_back(_needs->Spin.GetSymbol(boosted.InstanceId)->Asset.Id().ToString());
      purchase.BoostersID.push_back(boosted.BoosterId.ToString());
    }
    SendAnalytics(_needs->Analytics, std::move(purchase));
  }
}

}  // namespace client
