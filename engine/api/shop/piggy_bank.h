// A piggy bank is open for a limited time. Stages of standard runs earn gems, which are added to it when the run ends.
// The player gets the gems by buying it; if it expires, they are lost. After both, the next one opens after a pause.
#pragma once

#include "engine/api/game_api.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"

namespace engine {

class ContentLockerHandler;
class GameMetadataController;
class ITimeUtils;

class PiggyBankController final : public Receives<CommandHandledSignal, StageCompletedSignal> {
 public:
  PiggyBankController(const ITimeUtils& time, IDebug& debug, const GameMetadataController& content,
                      const ContentLockerHandler& lockers)
      : _time(time), _debug(debug), _content(content), _lockers(lockers) {}

  platform::Ref<BuyPiggyBankResponse> BuyPiggyBank(Player& player, const BaseRequest& request);

  void OnSignalReceived(const CommandHandledSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;

 private:
  const ITimeUtils& _time;
  IDebug& _debug;
  const GameMetadataController& _content;
  const ContentLockerHandler& _lockers;
};

}  // namespace engine
