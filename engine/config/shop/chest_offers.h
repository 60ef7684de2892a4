// The ways to a chest: buying it, waiting for it, or being new to the game.
#pragma once

#include <cstdint>

#include "engine/foundations/assert_tool.h"
#include "engine/model/primitives/escalating_price.h"
#include "platform/core/date_time.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

struct ChestShopWrapperConfig final : IGameIntegrityTestable {
  EscalatingPrice Price;  // by the number of chests bought in succession
  platform::Guid ChestId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChestShopWrapperConfig>& type);
};

struct FreeRelicChestConfig final : IGameIntegrityTestable {
  std::int32_t StartingAmount = 0;  // of a new player
  platform::Guid ChestId;
  std::int32_t MaxStockAmount = 0;
  platform::TimeSpan CoolDown;  // until the next one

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

// The first chest of all. It always holds the relic on which the player then learns to upgrade.
struct RelicChestFtueConfig final : IGameIntegrityTestable {
  platform::Guid FtueChestId;
  platform::Guid FreeUpgradeItemId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RelicChestFtueConfig>& type);
};

}  // namespace engine
