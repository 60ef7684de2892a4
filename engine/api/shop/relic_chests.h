// Chests are bought or won, stored, and opened for relics and currency. Each opened chest raises the shop's level a
// little, and a higher level improves the contents of chests. From time to time the player gets a free chest, up to a
// limit.
#pragma once

#include "engine/api/game_api.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class GameMetadataController;
class RelicChestMetadata;

class RelicChestController final : public Receives<CommandReceivedSignal> {
 public:
  RelicChestController(IGameContainer& container, const GameMetadataController& content, IDebug& debug)
      : _container(container), _content(content), _debug(debug) {}

  // The player pays the price that was shown, and the chest is opened at once. The list of rising prices starts again
  // when the player pays its first price.
  Reply<BuyEquipmentChestResponse> BuyEquipmentChest(Player& player, const BuyChestRequest& request);
  Reply<OpenEquipmentChestResponse> OpenChest(Player& player, const OpenChestRequest& request);

  // Gives one free chest, even if the player has missed several.
  void OnSignalReceived(const CommandReceivedSignal& signal) override;

 private:
  ConcreteRewards GenerateNormalChestRewards(const Player& player, const RelicChestMetadata& chest);
  void AddResourcesRewards(const IGameContext& context, const RelicChestMetadata& chest, ConcreteRewards& rewards);
  void GiveXp(Player& player, std::int32_t amount) const;

  IGameContainer& _container;
  const GameMetadataController& _content;
  IDebug& _debug;
};

}  // namespace engine
