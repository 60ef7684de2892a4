// The player's experience and level. However many levels one grant brings, there is one signal and one notification.
// The levels' rewards are drawn here, and wait in that notification until the player claims it.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/foundations/signals.h"
#include "engine/model/events/collect_requests.h"

namespace engine {

class GameMetadataController;
class INotificationService;

class PlayerXpService final : public ICollectEnumerableHandler<CollectXpMultiplierDetailsDtoRequest> {
 public:
  // Only a damaged save holds experience for more. What is left over stays for the next grant.
  static constexpr std::int32_t MaxLevelsPerGrant = 1000;

  PlayerXpService(const GameMetadataController& content, GameSignalController& signals,
                  INotificationService& notifications, IDebug& debug)
      : _content(content), _signals(signals), _notifications(notifications), _debug(debug) {}

  // A negative amount takes experience, but never a level.
  void GiveXp(const IGameContext& context, std::int64_t xpToGive);

  // The run's bonuses of experience.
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
