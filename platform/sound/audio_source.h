// Sounds of scenes and of the interface.
#pragma once

#include "platform/scene/component.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/mixer.h"

namespace platform {

// The application's mixer. Until the host connects it to a Speaker, it is silent, but sounds still take their time.
Mixer& TheMixer();

// Plays an interface sound. It continues even if its scene is closed, for example the sound of closing a popup.
void PlaySoundOnce(Ref<const AudioClip> clip);

// Plays one sound at a time. It stops when the component is disabled. The position on the screen has no influence.
class AudioSource final : public Component {
 public:
  Ref<const AudioClip> Clip;  // a change takes effect with the next Play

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
