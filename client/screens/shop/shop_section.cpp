#include "client/screens/shop/shop_section.h"

#include "client/integration/mirrors/player_data.h"

namespace client {

void ShopSection::Inject(ShopPurchases& purchases, PlayerDataController& playerData,
                         const VarnholdResourceProvider& resourceProvider) {
  _purchases = purchases;
  _playerData = playerData;
  _resourceProvider = resourceProvider;
}

void ShopSection::Start() {
  _playerData->LastPlayerDto().Subscribe([this] { Refresh(); }).AddTo(UntilDestroyed());
}

const engine::PremiumShopDTO& ShopSection::Shop() const { return *_playerData->PremiumShopDto().Value(); }

}  // namespace client
