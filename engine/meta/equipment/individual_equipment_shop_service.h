// Draws the relics that the shop offers this player singly: anew with the first request of each day of UTC, and
// whenever it is told to. Relics that the player lacks come before those owned; none is offered twice, and none that
// is locked or at its highest level. Where a rarity has nothing left, the next lower one is tried.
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

  // Absent where no candidate of that rarity or a lower one is left.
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
