// Chooses the run's music: tournaments and the last stages of a world have their own.
#pragma once

#include "client/utils/audio/audio_link_data.h"
#include "platform/scene/component.h"

namespace client {

class AudioLinkManager;
class GameDataController;

class RunMusic final : public platform::Component {
 public:
  struct Needs {
    GameDataController& GameData;
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<RunMusic>& type);

 private:
  void OnEnable() override;
  void OnDisable() override { _music.Dispose(); }
  void FollowStages(std::int64_t completed);

  int _lastStages = 3;
  platform::Hold _music;
  platform::Late<Needs> _needs;
};

}  // namespace client
