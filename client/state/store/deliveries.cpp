#include "client/state/store/deliveries.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/order_book.h"
#include "client/state/store/purchase_handler.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/response.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

using platform::Ref;
using platform::Task;

namespace {

// The currencies and chests that the player has gained.
std::vector<ClientRewardData> Gained(const engine::PlayerDTO& before, const engine::PlayerDTO& after,
                                     const VarnholdResourceProvider& resourceProvider) {
  std::vector<ClientRewardData> rewards;
  for (const auto& [resource, amount] : after.Resources.Resources) {
    const std::int64_t gain = amount - before.Resources.Resources.At(resource);
    if (gain > 0) rewards.push_back({ToClientRewardType(resource), gain});
  }
  for (const auto& [chest, amount] : after.PremiumShopDTO.ChestAmountByType) {
    const std::int64_t* const owned = before.PremiumShopDTO.ChestAmountByType.Find(chest);
    const std::int64_t gain = amount - (owned ? *owned : 0);
    if (gain <= 0) continue;  // the content may no longer have the chests that the player keeps
    const auto rarity = resourceProvider.GetRelicChestAsset(chest)->FakeClientRarity();
    rewards.push_back({ClientRewardType::EquipmentChest, gain, std::nullopt, chest, rarity});
  }
  return rewards;
}

// True if neither the order nor the content says what the product contains.
bool HasLostItsContents(const Order& order, const VarnholdResourceProvider& resourceProvider) {
  return !order.Goods && !order.Voucher && !IsInContent(resourceProvider, order.ProductId);
}

}  // namespace

Task<bool> Deliveries::Give(Ref<Order> order) {
  return _needs->Orders.Owe(order) ? Deliver(order) : Task<bool>::FromResult(false);
}

Task<bool> Deliveries::GiveIfAllowed(Ref<Order> order, std::function<Task<bool>()> ask) {
  const bool isNew = _needs->Orders.Owe(order);
  const bool isAllowed = co_await ask();
  if (isNew && isAllowed) Deliver(order).Forget();
  if (isNew && !isAllowed) _needs->Orders.StrikeOut(order);
  co_return isAllowed;
}

Task<bool> Deliveries::Deliver(Ref<Order> order) {
  try {
    if (!co_await GiveAllParts(order)) co_return false;
  } catch (const platform::CancelledException&) {
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
    co_return false;
  }
  _needs->Orders.Settle(order);
  co_return true;
}

Task<bool> Deliveries::DeliverLate(Ref<Order> order) {
  const Ref<const engine::PlayerDTO> before = _needs->PlayerData.LastPlayerDto().Value();
  if (!co_await Deliver(order)) {
    if (HasLostItsContents(*order, _needs->Resources)) {
      _needs->Orders.StrikeOut(order);
      TellOfUnknownContents(order->TransactionId.value_or(""));
    }
    co_return false;
  }
  const auto bundle = FindBundleOfProduct(_needs->Resources, order->ProductId);
  _needs->Toasts.RequestToShowDelivery(bundle ? bundle->PlayerFacingName() : "",
                                       Gained(*before, *_needs->PlayerData.LastPlayerDto().Value(), _needs->Resources));
  if (order->Voucher) _needs->Orders.VoucherCameLate.SafeInvoke(*order->Voucher);
  co_return true;
}

bool Deliveries::TellOfUnknownContents(const std::string& transactionId) {
  const Grant notice("notice of payment " + transactionId);
  if (_needs->Orders.IsServed(notice)) return false;
  _needs->Orders.MarkServed(notice);
  platform::Localization& texts = platform::TheLocalization();
  _needs->Toasts.RequestToShowGeneralError(
      texts.Translate("Code/Payment Arrived"),
      platform::Format(texts.Translate("Code/Support Will Settle It"), transactionId));
  return true;
}

Task<> Deliveries::DeliverWhatIsOwed() {
  _needs->Orders.MeetPlayer();
  for (const Ref<Order>& order : _needs->Orders.Owed()) co_await DeliverLate(order);
}

Task<bool> Deliveries::GiveAllParts(Ref<const Order> order) {
  if (order->PiggyBankExpiry && co_await _needs->Products.TryBreakPiggyBank(order)) co_return true;
  if (order->Goods && !co_await GiveGoods(order)) co_return false;
  const bool isForItsProduct = order->IncludesProduct || (!order->Goods && !order->Voucher);
  co_return !isForItsProduct || !IsDue(*order, "Product") || co_await _needs->Products.HandlePurchase(order);
}

Task<bool> Deliveries::GiveGoods(Ref<const Order> order) {
  const Goods& goods = *order->Goods;
  const Grant grant(order->Name);
  const MovementCause cause{AnalyticPlayerDataMovementSourceType(goods.SourceType), goods.SourceName, goods.SourceId};
  if (!goods.Resources.IsEmpty() && IsDue(*order, "Resources") &&
      !Apply(*co_await _needs->MetaBridge.ClientTrustAddPlayerResources(grant.Part("Resources"), {goods.Resources},
                                                                        cause)))
    co_return false;
  if (!goods.Chests.IsEmpty() && IsDue(*order, "Chests")) {
    const auto response =
        co_await _needs->MetaBridge.ClientTrustAddChestRewards(grant.Part("Chests"), goods.Chests, cause);
    if (!Apply(*response)) {
      if (cause.SourceType == AnalyticPlayerDataMovementSourceType::FailedFirstRunInTutorial) {
        CrashlyticsBridge::LogException(
            fmt::format(" Failed to add chest rewards in tutorial: {0}", platform::ToString(response->Result)));
      }
      co_return false;
    }
  }
  co_return !goods.BoosterMinutes || !IsDue(*order, "BoosterMinutes") ||
      Apply(*co_await _needs->MetaBridge.ClientTrustAddBoosterMinutes(grant.Part("BoosterMinutes"),
                                                                      *goods.BoosterMinutes, cause));
}

bool Deliveries::IsDue(const Order& order, std::string_view part) const {
  return !_needs->Orders.IsPartServed(order, Grant(order.Name).Part(part));
}

bool Deliveries::Apply(const engine::BaseNonGameResponse& response) {
  return ApplyPlayer(response, _needs->PlayerData, OnRefusal::KeepQuiet);
}

}  // namespace client
