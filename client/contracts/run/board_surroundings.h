// Interfaces of the panels and screens around the board, which the board uses without depending on them. Each class
// binds itself in the run's scope. If one is missing, the board works without it.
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
  // Moves the bar ahead to the balance with these coins added.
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
  // To be called for each gain that is shown. TryPlayJackpotEffectOnMachineScreen follows once, after all gains of the
  // spin.
  virtual platform::Task<> TryShowJackpotEffect(platform::Vector2 position, std::int32_t amount) = 0;
  virtual platform::Task<> TryPlayJackpotEffectOnMachineScreen() = 0;
};

// Opens information when the player taps something on the board.
class IBoardInformation {
 public:
  virtual ~IBoardInformation() = default;
  // Also works for a symbol that the last spin destroyed. `cell` is empty if the symbol isn't on the board.
  virtual platform::Task<> ShowSymbol(engine::InstanceId id, std::optional<engine::SimpleVector2Int> cell) = 0;
  // For a symbol that isn't in the run yet.
  virtual platform::Task<> ShowKindOfSymbol(platform::Guid id) = 0;
  // Does nothing if nothing happened in that cell.
  virtual platform::Task<> ShowCellHistory(engine::SimpleVector2Int cell) = 0;
  virtual platform::Task<> ShowRelic(engine::InstanceId id) = 0;
};

class IBoardRewardFlights {
 public:
  virtual ~IBoardRewardFlights() = default;
  // Ends when the reward begins to fly to the top bar.
  virtual platform::Task<> LaunchReward(engine::MetaGameResourceType type, std::int64_t amount,
                                        platform::Vector2 from) = 0;
};

class ISymbolBoostFlow {
 public:
  virtual ~ISymbolBoostFlow() = default;
  // Also adds the booster to the symbol in the spin context.
  virtual platform::Task<> ShowSymbolBoostAnimationOnBoardOrInventory(platform::Ref<const SymbolInstance> symbol,
                                                                      platform::Guid boosterId) = 0;
};

class ICapturedGoblinScreen {
 public:
  virtual ~ICapturedGoblinScreen() = default;
  virtual platform::Task<> ShowCaptured(engine::ConcreteRewards rewards) = 0;
};

}  // namespace client
