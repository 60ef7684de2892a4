// Gives a screen its own music while the screen is open: PlayMusic: ShopMusicLoop
#pragma once

#include "client/utils/audio/audio_link_data.h"
#include "platform/scene/component.h"

namespace client {

class AudioLinkManager;

class PlayMusic final : public platform::Component {
 public:
  struct Needs {
    AudioLinkManager& Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<PlayMusic>& type);

 private:
  void OnEnable() override;

  AudioLinkType _music{};
  platform::Late<Needs> _needs;
};

}  // namespace client
