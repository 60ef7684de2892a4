// Components with which a scene plays sounds without code. The sound is a cue, a shared pack or one of their own:
//
//   PlayAudioOnEnable: cues/stage_bell
#pragma once

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "client/utils/audio/audio_link_data.h"
#include "platform/ui/input/pointer.h"

namespace client {

class AudioLinkManager;

class PlayAudioMonoBase : public platform::Component {
 public:
  struct Needs {
    platform::Ptr<AudioLinkManager> Audio;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  void Play();

  static void Describe(platform::Description<PlayAudioMonoBase>& type);

 private:
  bool _useAudioLink = false;
  bool _useContainer = false;
  AudioClipFxPack _audioClipFxPack;
  platform::Ref<const AudioClipFxPackContainer> _audioClipFxPackContainer;
  AudioLinkType _audioLinkType{};
  platform::Late<Needs> _needs;
};

class PlayAudioOnEnable final : public PlayAudioMonoBase {
 public:
  static void Describe(platform::Description<PlayAudioOnEnable>& type);

 private:
  void OnEnable() override;
  void OnDisable() override;

  bool _onEnable = true;
  bool _onDisable = false;
};

// Plays when the button on its node is pressed.
class PlayAudioOnButtonClick final : public PlayAudioMonoBase {
 public:
  void Check(platform::Problems& problems) const override;

 private:
  void Awake() override;
};

class PlayAudioOnPointerDown final : public PlayAudioMonoBase, public platform::IPointerHandler {
  void OnPointerDown(const platform::PointerEvent&) override { Play(); }
};

}  // namespace client
