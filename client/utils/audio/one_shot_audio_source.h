// A pooled source for one sound. It returns to its pool when the sound has ended or faded out. So keep a pointer to it
// only if it plays a loop.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/utils/pools/object_pool.h"
#include "platform/motion/tween.h"
#include "platform/sound/audio_source.h"

namespace client {

struct PlayAudioRequest {
  platform::Ref<const platform::AudioClip> Clip;
  platform::Vector2 Position = {};
  float Volume = 1;
  float Pitch = 1;
  std::optional<platform::MixerGroup> Mixer = std::nullopt;
  bool Loop = false;
  float FadeInTime = 0;
  float NormalizedStartTime = 0;

  std::string ToString() const;
};

class OneShotAudioSource final : public PoolableBehaviour {
 public:
  // All subscriptions end when the source returns to its pool.
  platform::Event<> FinishedPlaying;

  platform::AudioSource& AudioSource() const { return *GetNode().Get<platform::AudioSource>(); }
  bool IsPlaying() const { return _isPlaying; }
  // In seconds. Depends on the pitch.
  float Duration() const;

  void PlayOneShot(const PlayAudioRequest& request);
  void FadeOut(float fadeOutTime);

 private:
  platform::Routine WaitForEnd();
  void Finish();
  void ResetObject() override;

  bool _isPlaying = false;
};

platform::Tween TweenVolume(platform::AudioSource& audioSource, float to, float time);
// Changes the volume linearly, in scaled time. If `time` is 0, returns an empty handle.
platform::RoutineHandle FadeVolume(platform::AudioSource& audioSource, float from, float to, float time);

}  // namespace client
