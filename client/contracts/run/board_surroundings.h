// What the board asks of the panels and screens around it, which lie above it. Each binds itself in the run's scope.
// The board plays on without one that isn't bound.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/entity/instance_id.h"
#include "engine/model/primitives/vector2.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/drawing/geometry.h"

namespace engine {
enum class MetaGameResourceType : std::int32_t;
}

namespace client {

class SpecialItem;
class SymbolInstance;

class IStageProgressBar {
 public:
  virtual ~IStageProgressBar() = default;
  // Runs ahead to where the balance will stand with so many more coins.
  virtual platform::Task<> LerpPreValueProgressBar(std::int64_t value) = 0;
};

class IRelicPanelController {
 public:
  virtual ~IRelicPanelController() = default;
  virtual platform::Ptr<SpecialItem> GetSpecialItemIfExist(engine::InstanceId instanceId) = 0;
};

class IMidRunShopGainDisplayController {
 public:
  virtual ~IMidRunShopGainDisplayController() = default;
  virtual platform::Task<> AddMidRunShopCurrency(std::int32_t amount, platform::Vector2 from) = 0;
};

class IJackpotController {
 public:
  virtual ~IJackpotController() = default;
  // For each gain that is shown, and then once for all of the spin's.
  virtual platform::Task<> TryShowJackpotEffect(platform::Vector2 position, std::int32_t amount) = 0;
  virtual platform::Task<> TryPlayJackpotEffectOnMachineScreen() = 0;
};

// What a tap on the board opens.
class IBoardInformation {
 public:
  virtual ~IBoardInformation() = default;
  // Also one that was destroyed in the last spin. Without a cell it is not on the board.
  virtual platform::Task<> ShowSymbol(engine::InstanceId id, std::optional<engine::SimpleVector2Int> cell) = 0;
  // One that has yet to come.
  virtual platform::Task<> ShowKindOfSymbol(platform::Guid id) = 0;
  // Nothing, for a cell in which nothing happened.
  virtual platform::Task<> ShowCellHistory(engine::SimpleVector2Int cell) = 0;
  virtual platform::Task<> ShowRelic(engine::InstanceId id) = 0;
};

class IBoardRewardFlights {
 public:
  virtual ~IBoardRewardFlights() = default;
  // Ends when the reward is on its way to the top bar.
  virtual platform::Task<> LaunchReward(engine::MetaGameResourceType type, std::int64_t amount,
                                        platform::Vector2 from) = 0;
};

class ISymbolBoostFlow {
 public:
  virtual ~ISymbolBoostFlow() = default;
  // Also gives the spin context's symbol its booster.
  virtual platform::Task<> ShowSymbolBoostAnimationOnBoardOrInventory(platform::Ref<const SymbolInstance> symbol,
                                                                      platform::Guid boosterId) = 0;
};

class ICapturedGoblinScreen {
 public:
  virtual ~ICapturedGoblinScreen() = default;
  virtual platform::Task<> ShowCaptured(engine::ConcreteRewards rewards) = 0;
};

}  // namespace client
