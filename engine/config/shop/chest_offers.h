// How players get chests: by buying them, by waiting, and as new players.
#pragma once

#include <cstdint>

#include "engine/foundations/assert_tool.h"
#include "engine/model/primitives/escalating_price.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

struct ChestShopWrapperConfig final : IGameIntegrityTestable {
  EscalatingPrice Price;  // by the number of chests that were bought in a row
  platform::Guid ChestId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChestShopWrapperConfig>& type);
};

struct FreeRelicChestConfig final : IGameIntegrityTestable {
  std::int32_t StartingAmount = 0;  // for new players
  platform::Guid ChestId;
  std::int32_t MaxStockAmount = 0;
  platform::TimeSpan CoolDown;  // the time until the next chest

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FreeRelicChestConfig>& type);
};

// The first free chest.
struct FreeChestFtueConfig final : IGameIntegrityTestable {
  platform::Guid ChestId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FreeChestFtueConfig>& type);
};

// The very first chest. It always contains the relic with which the player learns to upgrade.
struct RelicChestFtueConfig final : IGameIntegrityTestable {
  platform::Guid FtueChestId;
  platform::Guid FreeUpgradeItemId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestFtueConfig>& type);
};

}  // namespace engine
