// Mixes all sounds that are playing. If there is a sound device, its thread calls Mix. Otherwise each frame calls
// Advance, so that sounds take their time and end in the same way. All other functions are for the main loop.
#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <string_view>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/ref.h"
#include "platform/reactive/event.h"
#include "platform/sound/stereo_sample.h"

namespace platform {

class AudioClip;
class Limiter;
class Recording;
class Sounding;
class Voice;

// "SfxVolume" is the volume of the first two, and "MusicVolume" that of the last one.
enum class MixerGroup : std::int32_t { Sfx, Ui, Music };
constexpr auto ValuesOf(MixerGroup) { return Enumeration<MixerGroup::Sfx, MixerGroup::Ui, MixerGroup::Music>; }

class Mixer final : public Object {
 public:
  static constexpr float Silence = -80;  // in decibels

  Mixer();
  ~Mixer() override;

  // Sets a volume in decibels. Throws for an unknown parameter.
  void SetFloat(std::string_view parameter, float decibels);
  float GetFloat(std::string_view parameter) const;

  // Pauses all sounds, for example during an advert, until the last of these holds ends.
  Hold Pause();
  bool IsPaused() const { return _pauses > 0; }

  // Must be called when a device starts or stops to call Mix.
  void SetHasOutput(bool hasOutput);
  Event<> OutputChanged;

  // If `musicAlone` is not empty, it receives the music without the effects.
  void Mix(std::span<StereoSample> output, int sampleRate, std::span<StereoSample> musicAlone = {});
  // Does nothing if there is an output.
  void Advance(float seconds);

  // The sounds that are playing, starting with the oldest.
  std::vector<Ref<const AudioClip>> Playing() const;

 private:
  friend class Voice;

  void FallSilent(std::span<StereoSample> output);
  void MakeWayForEffects(std::span<const StereoSample> effects, int sampleRate);

  mutable std::mutex _mutex;  // protects all data that Mix reads, here and in the voices
  std::vector<Voice*> _voices;
  // These are faded out, because a sudden end would be heard as a click.
  std::vector<std::unique_ptr<Sounding>> _stopped;
  std::vector<StereoSample> _music;
  float _musicGain = 1;
  std::unique_ptr<Limiter> _limiter;
  float _decibels[2] = {0, 0};
  int _pauses = 0;
  bool _isSilent = false;
  bool _hasOutput = false;
};

// Plays one sound at a time, and stops when it is destroyed. If the same effect is started several times at almost the
// same moment, only one is heard, because together they would be a single loud sound.
class Voice {
 public:
  struct Settings {
    float Volume = 1;
    float Pitch = 1;  // 2 is one octave higher and twice as fast
    bool Loop = false;
    MixerGroup Group = MixerGroup::Sfx;
  };

  Voice();
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;
  ~Voice();

  void Play(Mixer& mixer, Ref<const AudioClip> clip, const Settings& settings, float startSeconds = 0);
  void Change(const Settings& settings);
  void Stop();

  bool IsPlaying() const;
  float Time() const;  // the position in the sound, in seconds

 private:
  friend class Mixer;

  bool HasJustBegun() const;
  void AddTo(std::span<StereoSample> output, int sampleRate, float gain);
  void MoveBy(double samples);

  Ref<Mixer> _mixer;
  Ref<const AudioClip> _clip;
  std::shared_ptr<const Recording> _recording;
  std::unique_ptr<Sounding> _sounding;  // only while it can be heard
  Settings _settings;
  double _position = 0;  // in samples
  double _played = 0;    // samples since the start
  bool _isDouble = false;
  bool _hasEnded = true;
};

}  // namespace platform
