#include "client/state/shop/currency_uses.h"

#include "client/contracts/client_reward_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/shop/shop_context.h"

namespace client {

platform::ReadOnlyReactiveProperty<bool> CurrencyUses::IsOpen(ClientRewardType currency) const {
  switch (currency) {
    case ClientRewardType::SoftCurrency:
      return _relics.IsFeatureUnlocked();
    case ClientRewardType::HardCurrency:
      return _shop.HasOffers();
    case ClientRewardType::EquipmentChest:
      return _shop.IsFeatureUnlocked();
    default:
      return platform::ReactiveProperty<bool>(true);
  }
}

}  // namespace client
