// The player's experience and level. One grant of experience causes only one signal and one notification, even if it
// brings several levels. The rewards for the levels are drawn here, and wait in the notification until the player
// claims it.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/foundations/signals.h"
#include "engine/model/events/collect_requests.h"

namespace engine {

class GameMetadataController;
class INotificationService;

class PlayerXpService final : public ICollectEnumerableHandler<CollectXpMultiplierDetailsDtoRequest> {
 public:
  // Only a damaged save can contain experience for more levels. The rest stays for the next grant.
  static constexpr std::int32_t MaxLevelsPerGrant = 1000;

  PlayerXpService(const GameMetadataController& content, GameSignalController& signals,
                  INotificationService& notifications, IDebug& debug)
      : _content(content), _signals(signals), _notifications(notifications), _debug(debug) {}

  // A negative amount lowers the experience, but never the level.
  void GiveXp(const IGameContext& context, std::int64_t xpToGive);

  // Returns the run's bonuses on experience.
  std::vector<platform::Ref<MultiplicativeXpDetailsDTO>> Handle(
      const CollectXpMultiplierDetailsDtoRequest& request) override;

 private:
  ConcreteRewards GetRewardsForLevel(const IGameContext& context, std::int32_t playerLevel) const;

  const GameMetadataController& _content;
  GameSignalController& _signals;
  INotificationService& _notifications;
  IDebug& _debug;
};

}  // namespace engine
