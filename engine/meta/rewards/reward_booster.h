// While the player's reward booster is active, including its last moment, new runs pay more. A run keeps the multiplier
// with which it started, even if the booster ends or changes.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/events/collect_requests.h"

namespace engine {

class GameMetadataController;
class ITimeUtils;

class RewardBoosterController final : public Receives<CommandReceivedSignal, NewGameStartedSignal> {
 public:
  RewardBoosterController(const ITimeUtils& time, const GameMetadataController& content)
      : _time(time), _content(content) {}

  void OnSignalReceived(const CommandReceivedSignal& signal) override;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;

 private:
  const ITimeUtils& _time;
  const GameMetadataController& _content;
};

// Lists an active booster among the player's bonuses on experience.
class InGameResourceGainBoosterService final : public ICollectHandler<CollectXpMultiplierDetailsDtoRequest> {
 public:
  InGameResourceGainBoosterService(const ITimeUtils& time, const GameMetadataController& content)
      : _time(time), _content(content) {}

  platform::Ref<MultiplicativeXpDetailsDTO> Handle(const CollectXpMultiplierDetailsDtoRequest& request) override;

 private:
  const ITimeUtils& _time;
  const GameMetadataController& _content;
};

}  // namespace engine
