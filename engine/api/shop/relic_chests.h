// Chests are bought or won, kept in stock, and opened into relics and currency. Every opening raises the shop's level
// a little, and with it what chests hold. A free one comes now and then while the player has room for it.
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

  // The player pays what they were shown, and the chest is opened at once. Paying the first price of the list begins a
  // new succession of rising prices.
  Reply<BuyEquipmentChestResponse> BuyEquipmentChest(Player& player, const BuyChestRequest& request);
  Reply<OpenEquipmentChestResponse> OpenChest(Player& player, const OpenChestRequest& request);

  // One free chest, however many were missed.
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
