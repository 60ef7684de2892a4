/*
 * Tells for each currency whether its uses are open, as a property that observers can follow. Gems
 * depend on several conditions, which `Initialize` merges into one flag; the other cases pass on
 * another context's property or a constant true.
 */
#include "client/state/shop/currency_uses.h"

#include "client/contracts/client_reward_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/state/quests/achievement_context.h"
#include "client/state/shop/shop_context.h"

namespace client {

void CurrencyUses::Initialize() {
  _openings = platform::MergeWithoutReturnValue(_shop.IsFeatureUnlocked(), _shop.HasOffers(), _achievements.HasPage())
                  .Subscribe([this] {
                    const bool comeIn = _achievements.HasPage().Value() || _shop.HasOffers().Value();
                    // Offers in a locked shop give false. An achievement page and an unlocked shop
                    // give true, even without offers.
                    _areGemsOfUse.Set(comeIn && _shop.IsFeatureUnlocked().Value());
                  });
}

platform::ReadOnlyReactiveProperty<bool> CurrencyUses::IsOpen(ClientRewardType currency) const {
  switch (currency) {
    case ClientRewardType::SoftCurrency:
      return _relics.IsFeatureUnlocked();
    case ClientRewardType::HardCurrency:
      return _areGemsOfUse;
    case ClientRewardType::EquipmentChest:
      return _shop.IsFeatureUnlocked();
    default:
      return platform::ReactiveProperty<bool>(true);
  }
}

platform::ReadOnlyReactiveProperty<bool> CurrencyUses::AreOffersOpen() const { return _shop.HasOffers(); }

}  // namespace client
