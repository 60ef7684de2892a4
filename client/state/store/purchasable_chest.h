// A chest that the shop offers.
#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {
struct ChestShopWrapperConfig;
}

namespace client {

class VarnholdResourceProvider;
class RelicChestAsset;

struct PurchasableChestModel {
  platform::Ref<const RelicChestAsset> ChestAsset;
  std::int32_t Price = 0;  // in gems

  platform::Guid ChestId() const;

  // Uses the price of a first purchase. The free chest costs nothing. Throws if any other chest has no price.
  static PurchasableChestModel Create(platform::Ref<const RelicChestAsset> chestAsset,
                                      const engine::ChestShopWrapperConfig& wrapper,
                                      const VarnholdResourceProvider& resourceProvider);
};

}  // namespace client
