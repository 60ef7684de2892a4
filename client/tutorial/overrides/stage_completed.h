// The end of a stage in the tutorial's world. There is no map and no advert. First the script shows its texts, then the
// next stage is announced, and then the bar changes to it.
#pragma once

#include "client/run/stage/stage_completed_handler.h"

namespace client {

class TutorialStageCompletedEventHandler final : public StageCompletedEventHandler {
  platform::Task<> HandleInternal(platform::Ref<const Event> event, SpinContext& context) override;
  platform::Task<> PlayPostStageCompletedAnimation(Data data, platform::Hold requestDelayChestFTUE) override;
  platform::Task<> LetTheScriptSpeak() const;
};

}  // namespace client
