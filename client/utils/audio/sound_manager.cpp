/*
 * Serves sound effects from two pools, one for sounds at a point and one for 2D sounds, and runs
 * the background music as an endless routine on the node's own source. Start creates the pools and
 * begins the music. The music has two volumes, one moved by the routine between loops and one by
 * outside requests. FadeMusic moves either of them and applies the lower, so the two kinds of fade
 * can overlap.
 */
#include "client/utils/audio/sound_manager.h"

#include "client/utils/async/async_task_utils.h"
#include "client/utils/extensions/collection_extensions.h"
#include "platform/core/log.h"
#include "platform/motion/tween.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::AudioSource;

void SoundManager::Start() {
  using Sources = ObjectPool<OneShotAudioSource>;
  _audioSourcePool = Sources::GetOrCreatePool(_sfxAudioSourceTemplate, {.Container = GetNode()});
  _2dAudioSourcePool =
      Sources::GetOrCreatePool(_2dsfxAudioSourceTemplate, {.StartingCount = 5, .Container = GetNode()});
  if (const auto source = GetNode().Get<AudioSource>()) StartRoutine(PlayMusic(*source));
}

void SoundManager::InternalOnDestroy() {
  if (_audioSourcePool) _audioSourcePool->Clean();
  if (_2dAudioSourcePool) _2dAudioSourcePool->Clean();
}

platform::Ptr<OneShotAudioSource> SoundManager::Play(const Pool& pool, PlayAudioRequest request) {
  if (!request.Clip) return nullptr;
  if (!request.Mixer) request.Mixer = _sfxMixer;
  // The pools exist only after Start, so an earlier request is dropped and not queued.
  if (!pool) {
    platform::Log::Info("Sound manager is not ready yet");
    return nullptr;
  }
  const platform::Ptr<OneShotAudioSource> source = pool->Get();
  if (source) source->PlayOneShot(request);
  // PlayOneShot may refuse the request and recycle the source. The caller must not get a source
  // that is back in the pool.
  return source && source->IsPlaying() ? source : nullptr;
}

platform::Routine SoundManager::PlayMusic(AudioSource& source) {
  source.Set({.Volume = source.Volume(), .Group = platform::MixerGroup::Music});
  while (!_musicAudioClipLoops.empty()) {
    // Draws from a copy until it is empty, so every loop is heard once before any is repeated.
    for (auto left = _musicAudioClipLoops; !left.empty();) {
      source.Clip = PopRandom(left);
      source.Play();
      co_yield FadeMusic(_mainMusicInternalMusicVolume, true);
      // Both fades are part of the clip's length: with 60 s and a fade of 2 s, the wait is 56 s,
      // and the fade-out ends with the clip.
      co_yield DelaySeconds(source.Clip->Length() - 2 * _crossFadeTime, /*ignoreTimeScale=*/true);
      co_yield FadeMusic(_mainMusicInternalMusicVolume, false);
    }
  }
}

// Takes at least a frame.
platform::Task<> SoundManager::FadeMusic(float& volume, bool fadeIn) {
  // A request that waited for its turn may get here after the manager was destroyed, so this is
  // tested before the node is used.
  const platform::Weak<AudioSource> source = IsDestroyed() ? nullptr : GetNode().Get<AudioSource>();
  if (!source) return platform::Task<>::CompletedTask();
  const auto set = [this, &volume, source](float value) {
    volume = value;
    // While an outside request keeps its volume at 0, the routine can raise its own to 1 and the
    // music stays silent.
    source->SetVolume(std::min(_mainMusicInternalMusicVolume, _mainMusicVolumeOverrideRequest));
  };
  // Starts from the volume's present value, so a fade in the other direction causes no jump.
  return platform::TweenValue(volume, fadeIn ? 1.0f : 0.0f, _crossFadeTime, set)
      .SetClock(platform::Clock::Real)
      .SetTarget(*this)
      .BindToSceneObject(source);
}

platform::Task<> SoundManager::ExternallyOverrideFadeInOutMainMusic(bool fadeInMainMusic) {
  // Must be a named variable: the turn lasts until the fade below is over, so that two requests
  // never move the same volume at once.
  const platform::Hold turn = co_await _mainMusicVolumeOverrideRequestGate.Acquire();
  co_await FadeMusic(_mainMusicVolumeOverrideRequest, fadeInMainMusic);
}

void SoundManager::Describe(platform::Description<SoundManager>& type) {
  type.Base<SingletonBase>()
      .Members<&SoundManager::_sfxAudioSourceTemplate, &SoundManager::_2dsfxAudioSourceTemplate,
               &SoundManager::_musicAudioClipLoops, &SoundManager::_sfxMixer, &SoundManager::_uiMixer,
               &SoundManager::_crossFadeTime>();
}

}  // namespace client
