/*
 * Calls the derived class's Refresh when LastPlayerDto notifies, until the section is destroyed.
 */
#include "client/screens/shop/shop_section.h"

#include "client/integration/mirrors/player_data.h"

namespace client {

void ShopSection::Start() {
  _needs->PlayerData.LastPlayerDto().Subscribe([this] { Refresh(); }).AddTo(UntilDestroyed());
}

// The shop's data must have arrived, because the value is dereferenced unchecked.
const engine::PremiumShopDTO& ShopSection::Shop() const { return *_needs->PlayerData.PremiumShopDto().Value(); }

}  // namespace client
