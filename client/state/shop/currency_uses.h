// Whether what a currency pays for is open to the player. Until then its counter, its prices and the news of it stay
// away, and the player finds what has gathered when it opens. In the first days nothing in the shop costs anything.
#pragma once

#include "platform/reactive/property.h"

namespace client {

enum class ClientRewardType : std::int32_t;
class IEquipmentContext;
class ShopContext;

class CurrencyUses {
 public:
  CurrencyUses(const IEquipmentContext& relics, const ShopContext& shop) : _relics(relics), _shop(shop) {}

  platform::ReadOnlyReactiveProperty<bool> IsOpen(ClientRewardType currency) const;

 private:
  const IEquipmentContext& _relics;
  const ShopContext& _shop;
};

}  // namespace client
