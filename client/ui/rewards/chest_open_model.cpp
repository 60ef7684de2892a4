/*
 * Derives the model of the next opening from the current one, keeping the chest and the previously
 * existing equipment.
 */
#include "client/ui/rewards/chest_open_model.h"

#include "client/infra/content/assets/shop_assets.h"
#include "engine/config/shop/relic_chest.h"

namespace client {

// Later openings keep the first price: from OriginalPrice 0 and NextPrice 80 comes 80, which then
// stays. NextPrice must be set if OriginalPrice is 0.
ChestOpenModel ChestOpenModel::CreateNewDiscountChest(engine::ConcreteRewards rewards,
                                                      std::optional<std::int32_t> nextPrice) const {
  return {.ChestData = ChestData,
          .Rewards = std::move(rewards),
          .PreviouslyExistingEquipmentIds = PreviouslyExistingEquipmentIds,
          .OriginalPrice = OriginalPrice != 0 ? OriginalPrice : NextPrice.value(),
          .NextPrice = nextPrice,
          .XPChest = ChestData->Data().XpForOpening};
}

platform::Guid ChestOpenModel::ChestId() const { return ChestData->Id(); }

}  // namespace client
