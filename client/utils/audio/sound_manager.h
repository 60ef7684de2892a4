// Plays effects through pooled sources, and the background music: its loops in a new order each time round, each faded
// in and out. The player's volumes are the mixer's business. templates/sound/sound_manager.yaml is the one to use.
#pragma once

#include <vector>

#include "client/utils/audio/one_shot_audio_source.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/scene/singleton.h"

namespace client {

class SoundManager final : public VxSingleton<SoundManager> {
 public:
  // Absent without a clip, and before the manager's first frame.
  platform::Ptr<OneShotAudioSource> PlayClipAtPoint(PlayAudioRequest request) {
    return Play(_audioSourcePool, std::move(request));
  }
  platform::Ptr<OneShotAudioSource> Play2DClip(PlayAudioRequest request) {
    return Play(_2dAudioSourcePool, std::move(request));
  }
  // Not from a pool: it destroys itself at the end of its sound.
  OneShotAudioSource& InstantiateAudioSource() { return _sfxAudioSourceTemplate.Instantiate(GetNode()); }
  platform::AudioSource& InstansiateSfxAudioSource() { return InstantiateAudioSource().AudioSource(); }
  platform::MixerGroup UiMixer() const { return _uiMixer; }

  // Turns the music down, or up again, while it goes on. One at a time, in the order of asking.
  platform::Task<> ExternallyOverrideFadeInOutMainMusic(bool fadeInMainMusic);

  static void Describe(platform::Description<SoundManager>& type);

 private:
  using Pool = platform::Ref<ObjectPool<OneShotAudioSource>>;

  void Start() override;
  void InternalOnDestroy() override;
  platform::Ptr<OneShotAudioSource> Play(const Pool& pool, PlayAudioRequest request);
  platform::Routine PlayMusic(platform::AudioSource& source);
  platform::Task<> FadeMusic(float& volume, bool fadeIn);

  platform::Template<OneShotAudioSource> _sfxAudioSourceTemplate;
  platform::Template<OneShotAudioSource> _2dsfxAudioSourceTemplate;
  std::vector<platform::Ref<const platform::AudioClip>> _musicAudioClipLoops;
  platform::MixerGroup _sfxMixer = platform::MixerGroup::Sfx;
  platform::MixerGroup _uiMixer = platform::MixerGroup::Ui;
  float _crossFadeTime = 2;

  Pool _audioSourcePool;
  Pool _2dAudioSourcePool;
  // The music is as loud as the lower of the two.
  float _mainMusicInternalMusicVolume = 1;
  float _mainMusicVolumeOverrideRequest = 1;
  SingleExecutionGate _mainMusicVolumeOverrideRequestGate;
};

}  // namespace client
