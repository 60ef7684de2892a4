// One reward for each day of UTC on which the player comes for it, from a list that goes round. A missed day costs
// nothing but the day.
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

  // The first reward can be claimed as soon as the player has reached the feature.
  void OnSignalReceived(const CommandHandledSignal& signal) override;

 private:
  IGameContainer& _container;
  const ITimeUtils& _time;
  const GameMetadataController& _content;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
