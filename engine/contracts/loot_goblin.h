#pragma once

namespace engine {

class LootGoblinConfig;
class Player;

class ILootGoblinConfigProvider {
 public:
  virtual ~ILootGoblinConfigProvider() = default;

  // Content's settings, unless others were made for this player.
  virtual const LootGoblinConfig& GetConfig(const Player& player) const = 0;
};

}  // namespace engine
