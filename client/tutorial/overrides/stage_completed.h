// A stage's end in the tutorial's world: no map and no advert. The script has its say, the next stage is announced, and
// then the bar counts over to it before the player's eyes.
#pragma once

#include "client/run/stage/stage_completed_handler.h"

namespace client {

class TutorialStageCompletedEventHandler final : public StageCompletedEventHandler {
 public:
  using StageCompletedEventHandler::StageCompletedEventHandler;

 private:
  platform::Task<> HandleInternal(platform::Ref<const Event> event, SpinContext& context) override;
  platform::Task<> PlayPostStageCompletedAnimation(Data data, platform::Hold requestDelayChestFTUE) override;
  platform::Task<> LetTheScriptSpeak() const;
};

}  // namespace client
