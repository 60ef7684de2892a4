// Sound on the stage.
#pragma once

#include "platform/scene/component.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/mixer.h"

namespace platform {

// The application's. It is silent, but keeps time, until the host gives it a Speaker.
Mixer& TheMixer();

// An interface sound that plays to its end whatever becomes of the scene, such as the knock that closes a popup.
void PlaySoundOnce(Ref<const AudioClip> clip);

// Plays one clip at a time, and stops when it is disabled. Where it is on the screen makes no difference.
class AudioSource final : public Component {
 public:
  Ref<const AudioClip> Clip;  // counts from the next Play

  float Volume() const { return _settings.Volume; }
  float Pitch() const { return _settings.Pitch; }
  bool Loop() const { return _settings.Loop; }
  void SetVolume(float volume);
  void Set(const Voice::Settings& settings);

  void Play() { PlayFrom(0); }
  void PlayFrom(float seconds);
  void Stop() { _voice.Stop(); }
  bool IsPlaying() const { return _voice.IsPlaying(); }
  float Time() const { return _voice.Time(); }

  static void Describe(Description<AudioSource>& type);

 private:
  void OnDisable() override { Stop(); }

  Voice::Settings _settings;
  Voice _voice;
};

}  // namespace platform
