// A pooled source for one sound. It goes back to its pool when the sound has ended or been faded out, so only a loop
// may be kept hold of.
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
  // Its handlers are dropped when it goes back.
  platform::Event<> FinishedPlaying;

  platform::AudioSource& AudioSource() const { return *GetNode().Get<platform::AudioSource>(); }
  bool IsPlaying() const { return _isPlaying; }
  // Seconds, at its pitch.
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
// Linear, in scaled time; empty without any.
platform::RoutineHandle FadeVolume(platform::AudioSource& audioSource, float from, float to, float time);

}  // namespace client
