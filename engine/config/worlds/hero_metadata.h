// One playable hero: the worlds that the player unlocks one after the other, and what every run begins with.
#pragma once

#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"

namespace engine {

class Player;

class HeroMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  engine::HeroType HeroType = engine::HeroType::StartingHero;
  std::int32_t PlayerLevelToUnlock = 0;
  std::optional<platform::Guid> UnlockChestId;  // given when the player reaches that level
  std::vector<platform::Guid> WorldIds;         // in the order in which they unlock
  std::vector<platform::Guid> StartingEntities;

  // The level is counted from 0.
  bool IsUnlocked(std::int64_t playerLevel) const { return playerLevel >= PlayerLevelToUnlock; }
  bool IsUnlocked(const Player& player) const;

  // An index beyond either end means the world at that end.
  const platform::Guid& GetBoundedWorldIdByIndex(std::int32_t index) const;
  std::optional<platform::Guid> TryGetWorldIdByIndex(std::int32_t index) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<HeroMetadata>& type);
};

}  // namespace engine
