// Gives a screen its own music while the screen is open: PlayMusic: ShopMusicLoop
#pragma once

#include "client/utils/audio/audio_link_data.h"
#include "platform/scene/component.h"

namespace client {

class AudioLinkManager;

class PlayMusic final : public platform::Component {
 public:
  void Inject(AudioLinkManager& audioLink) { _audioLink = audioLink; }

  static void Describe(platform::Description<PlayMusic>& type);

 private:
  void OnEnable() override;

  AudioLinkType _music{};
  platform::Ptr<AudioLinkManager> _audioLink;
};

}  // namespace client
