// The loot goblin's countdown: every spin with the goblin on the board lowers its counter. At 0 the goblin is caught,
// pays its reward and is destroyed.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

class GameMetadataController;
class IDebug;
class INotificationService;

struct LootGoblinComponent final : IGameComponent {
  // The data of the event that the goblin was caught.
  struct ComplexEventData {
    ConcreteRewards Rewards;
  };

  static void Describe(platform::Description<LootGoblinComponent>& type);
};

class LootGoblinSystem final : public BaseGameSystem<LootGoblinComponent, IActivateOnCreated, IActivateOnSelf> {
 public:
  LootGoblinSystem(const GameMetadataController& content, IRewardLogicController& rewardLogicController, IDebug& debug,
                   INotificationService& notifications)
      : _content(content),
        _rewardLogicController(rewardLogicController),
        _debug(debug),
        _notifications(notifications) {}

 private:
  void TryActivateOnCreated(IGameSpinContext& context, const LootGoblinComponent& component) override;
  void TryActivateOnSelf(IGameSpinContext& context, const LootGoblinComponent& component) override;

  const GameMetadataController& _content;
  IRewardLogicController& _rewardLogicController;
  IDebug& _debug;
  INotificationService& _notifications;
};

}  // namespace engine
