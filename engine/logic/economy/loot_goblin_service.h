// A loot goblin is a symbol that may join the run when a stage starts. A player who catches it in time gets the reward
// that was fixed when it came. If it is still there when the spins run out, the player is offered more spins. This
// service adds the goblin and makes that offer. If the goblin cannot be created, that is logged and the stage goes on
// without it.
#pragma once

#include "engine/contracts/loot_goblin.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class EntityFactory;
class GameMetadataController;
class INotificationService;
class IRandomProvider;
class ITimeUtils;

class LootGoblinService final : public Receives<SpinEndedSignal> {
 public:
  LootGoblinService(const GameMetadataController& content, const ITimeUtils& timeUtils, IRandomProvider& random,
                    IDebug& debug, EntityFactory& entityFactory, INotificationService& notifications,
                    const ContentLockerHandler& lockers, const ILootGoblinConfigProvider& configProvider)
      : _content(content),
        _timeUtils(timeUtils),
        _random(random),
        _debug(debug),
        _entityFactory(entityFactory),
        _notifications(notifications),
        _lockers(lockers),
        _configProvider(configProvider) {}

  // Runs of special events never get a goblin.
  void TryAddLootGoblin(const IGameContext& context);

  void OnSignalReceived(const SpinEndedSignal& signal) override { TryAddLootGoblinEscapingInputState(signal.Context); }

 private:
  bool IsEligibleForLootGoblin(const IGameContext& context, const LootGoblinConfig& config) const;
  void TryAddLootGoblinEscapingInputState(const IGameContext& context) const;

  const GameMetadataController& _content;
  const ITimeUtils& _timeUtils;
  IRandomProvider& _random;
  IDebug& _debug;
  EntityFactory& _entityFactory;
  INotificationService& _notifications;
  const ContentLockerHandler& _lockers;
  const ILootGoblinConfigProvider& _configProvider;
};

}  // namespace engine
