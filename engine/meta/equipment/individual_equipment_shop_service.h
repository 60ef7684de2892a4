// Draws the single relics that the shop offers to this player: with the first request of each day (UTC), and whenever
// it is called. Relics that the player lacks come before those that the player owns. No relic is offered twice, and
// none that is locked or at its highest level. If a rarity has no relic left, the next lower one is tried.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class INotificationService;
class IRandomProvider;
class ITimeUtils;
class RelicEntityMetadata;
enum class RarityType : std::int32_t;

class IndividualEquipmentShopService final : public Receives<CommandHandledSignal> {
 public:
  IndividualEquipmentShopService(const GameMetadataController& content, IRandomProvider& random, IDebug& debug,
                                 const ITimeUtils& time, INotificationService& notifications,
                                 const ContentLockerHandler& lockers)
      : _content(content),
        _random(random),
        _debug(debug),
        _time(time),
        _notifications(notifications),
        _lockers(lockers) {}

  void ForceRefreshEquipmentsInShop(Player& player);

  void OnSignalReceived(const CommandHandledSignal& signal) override;

 private:
  using Relics = std::vector<platform::Ptr<const RelicEntityMetadata>>;

  // Returns nothing if no candidate of that rarity or a lower one is left.
  platform::Ptr<const RelicEntityMetadata> SelectRelic(const Player& player, const Relics& candidates,
                                                       RarityType rarity);
  bool IsEquipmentMaxedOut(const Player& player, const RelicEntityMetadata& relic) const;

  const GameMetadataController& _content;
  IRandomProvider& _random;
  IDebug& _debug;
  const ITimeUtils& _time;
  INotificationService& _notifications;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
