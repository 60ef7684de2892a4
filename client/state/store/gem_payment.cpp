/*
 * Checks whether the player can pay a price in gems, and offers a purchase of the missing ones if
 * not.
 */
#include "client/state/store/gem_payment.h"

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/notices.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/iap_manager.h"

namespace client {

platform::Task<bool> HandlePayWithGems(PlayerDataController& playerData, IAPManager& store, std::int32_t gemCost,
                                       platform::Ptr<IToastProvider> toastProvider,
                                       platform::Ref<AnalyticsOffersExposurePrepare> exposure) {
  const auto& gems = playerData.HardCurrency().Data();
  if (gems.Value() >= gemCost) {
    if (exposure) exposure->Bought(/*usingIAP=*/false);
    co_return true;
  }
  if (toastProvider) toastProvider->RequestToShowNotEnoughGems();
  co_await store.PurchaseClosestMissingAmountOfGems(gems.Value(), gemCost, exposure);
  // The balance decides, not the result of the purchase. With 30 gems and a price of 100, this is
  // true once the balance has reached 100.
  co_return gems.Value() >= gemCost;
}

}  // namespace client
