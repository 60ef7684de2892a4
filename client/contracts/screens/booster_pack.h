// The screen on which symbols get their boosters: it lets the player choose, asks the engine, and shows each result.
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

// It is paid for only when the player has chosen, so they may still back out.
struct BoosterPackOpeningFromMidRunShopModel {
  platform::Guid MidRunShopID;
  platform::Guid OfferID;
  std::int64_t MidRunShopGemCost = 0;
  std::int64_t RemainingMidRunShopCurrency = 0;
  platform::Ptr<const client::BoosterPackAsset> BoosterPackAsset;
};

// Bought in the store already.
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

// Gives the run's next state; none if the player has backed out or the engine has refused.
platform::Task<platform::Ref<engine::IGameInputState>> ShowBoosterPackOpening(ScenesController& scenes,
                                                                              BoosterPackOpeningModel model);

}  // namespace client
