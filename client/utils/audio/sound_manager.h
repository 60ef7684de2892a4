// Plays sound effects with pooled sources, and the background music. The music's loops are played in a different order
// each time, and fade in and out. The mixer applies the player's volumes. Use it with
// templates/sound/sound_manager.yaml.
#pragma once

#include <vector>

#include "client/utils/audio/one_shot_audio_source.h"
#include "client/utils/data/single_execution_gate.h"
#include "client/utils/scene/singleton.h"

namespace client {

class SoundManager final : public VxSingleton<SoundManager> {
 public:
  // Returns nothing if there is no clip, and before the manager's first frame.
  platform::Ptr<OneShotAudioSource> PlayClipAtPoint(PlayAudioRequest request) {
    return Play(_audioSourcePool, std::move(request));
  }
  platform::Ptr<OneShotAudioSource> Play2DClip(PlayAudioRequest request) {
    return Play(_2dAudioSourcePool, std::move(request));
  }
  // Doesn't belong to a pool, and destroys itself when its sound ends.
  OneShotAudioSource& InstantiateAudioSource() { return _sfxAudioSourceTemplate.Instantiate(GetNode()); }
  platform::AudioSource& InstansiateSfxAudioSource() { return InstantiateAudioSource().AudioSource(); }
  platform::MixerGroup UiMixer() const { return _uiMixer; }

  // Makes the music silent or audible again, while it continues to play. Several calls are handled one after the other.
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
  // The lower one of these two volumes is used.
  float _mainMusicInternalMusicVolume = 1;
  float _mainMusicVolumeOverrideRequest = 1;
  SingleExecutionGate _mainMusicVolumeOverrideRequestGate;
};

}  // namespace client
