#pragma once

namespace engine {

class LootGoblinConfig;
class Player;

class ILootGoblinConfigProvider {
 public:
  virtual ~ILootGoblinConfigProvider() = default;

  // Returns content's settings, or the player's own if there are any.
  virtual const LootGoblinConfig& GetConfig(const Player& player) const = 0;
};

}  // namespace engine
