// The screen on which boosters are put on symbols. The player chooses the symbols, the engine decides, and the screen
// shows each result.
#pragma once

#include <cstdint>
#include <variant>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace engine {
class IGameInputState;
}

namespace client {

class BoosterPackAsset;
class ScenesController;

// A pack from the run's shop. The player pays only after choosing, and can cancel until then.
struct BoosterPackOpeningFromMidRunShopModel {
  platform::Guid MidRunShopID;
  platform::Guid OfferID;
  std::int64_t MidRunShopGemCost = 0;
  std::int64_t RemainingMidRunShopCurrency = 0;
  platform::Ptr<const client::BoosterPackAsset> BoosterPackAsset;
};

// A pack that has been bought in the store already.
struct BoosterPackOpeningFromKinoaModel {
  platform::Ptr<const client::BoosterPackAsset> BoosterPackAsset;
};

struct BoosterFromGameItemModel {
  std::int32_t AmountToBoost = 0;
  std::vector<platform::Guid> BoosterIds;
};

struct BoosterRandomSymbolsModel {
  std::vector<engine::InstanceId> BoostedSymbols;
};

using BoosterPackOpeningModel = std::variant<BoosterPackOpeningFromMidRunShopModel, BoosterPackOpeningFromKinoaModel,
                                             BoosterFromGameItemModel, BoosterRandomSymbolsModel>;

// Returns the run's next state, or nothing if the player has cancelled or the engine has refused.
platform::Task<platform::Ref<engine::IGameInputState>> ShowBoosterPackOpening(ScenesController& scenes,
                                                                              BoosterPackOpeningModel model);

}  // namespace client
