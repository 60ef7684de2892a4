// One reward for each day (UTC) on which the player claims it. The list of rewards is repeated. If the player misses a
// day, the next claim continues where the list was.
#pragma once

#include "engine/api/game_api.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class ITimeUtils;

class DailyRewardController final : public Receives<CommandHandledSignal> {
 public:
  DailyRewardController(IGameContainer& container, const ITimeUtils& time, const GameMetadataController& content,
                        const ContentLockerHandler& lockers)
      : _container(container), _time(time), _content(content), _lockers(lockers) {}

  platform::Ref<ClaimDailyRewardResponse> ClaimDailyReward(Player& player, const ClaimDailyRewardRequest& request);

  // The first reward can be claimed as soon as the player has unlocked the feature.
  void OnSignalReceived(const CommandHandledSignal& signal) override;

 private:
  IGameContainer& _container;
  const ITimeUtils& _time;
  const GameMetadataController& _content;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
