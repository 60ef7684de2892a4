// A playable hero: the worlds that the player unlocks one after the other, and what every run starts with.
#pragma once

#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"

namespace engine {

class Player;
class WorldMetadata;

class HeroMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  engine::HeroType HeroType = engine::HeroType::StartingHero;
  std::int32_t PlayerLevelToUnlock = 0;
  std::optional<platform::Guid> UnlockChestId;  // given when the player reaches the level that unlocks the hero
  std::vector<platform::Guid> WorldIds;         // in the order in which they are unlocked
  std::vector<platform::Guid> StartingEntities;

  // Levels start at 0.
  bool IsUnlocked(std::int64_t playerLevel) const { return playerLevel >= PlayerLevelToUnlock; }
  bool IsUnlocked(const Player& player) const;

  // If there is no world with this index, returns the first or the last one.
  const platform::Guid& GetBoundedWorldIdByIndex(std::int32_t index) const;
  std::optional<platform::Guid> TryGetWorldIdByIndex(std::int32_t index) const;
  // The world for which the hero's runs in `world` count. An update may give a hero another last world. A run that was
  // stored in the former one goes on there, and counts for the new one.
  const platform::Guid& GetWorldIdForRunsIn(const WorldMetadata& world) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<HeroMetadata>& type);
};

}  // namespace engine
