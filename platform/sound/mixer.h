// Adds up what is playing. With a sound device, its thread calls Mix; without one, the frame calls Advance, and sounds
// take their time and end just the same. Everything else is for the main loop.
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

// "SfxVolume" governs the first two, "MusicVolume" the last.
enum class MixerGroup : std::int32_t { Sfx, Ui, Music };
constexpr auto ValuesOf(MixerGroup) { return Enumeration<MixerGroup::Sfx, MixerGroup::Ui, MixerGroup::Music>; }

class Mixer final : public Object {
 public:
  static constexpr float Silence = -80;  // decibels

  Mixer();
  ~Mixer() override;

  // A level in decibels. An unknown parameter throws.
  void SetFloat(std::string_view parameter, float decibels);
  float GetFloat(std::string_view parameter) const;

  // Everything keeps its place and is silent, as during an advert, until the last hold ends.
  Hold Pause();
  bool IsPaused() const { return _pauses > 0; }

  // Says whether somebody calls Mix.
  void SetHasOutput(bool hasOutput);
  Event<> OutputChanged;

  // Given room for it, also tells what the music is alone.
  void Mix(std::span<StereoSample> output, int sampleRate, std::span<StereoSample> musicAlone = {});
  // Does nothing while there is an output.
  void Advance(float seconds);

  // The clips that are playing, oldest first.
  std::vector<Ref<const AudioClip>> Playing() const;

 private:
  friend class Voice;

  void FallSilent(std::span<StereoSample> output);
  void MakeWayForEffects(std::span<const StereoSample> effects, int sampleRate);

  mutable std::mutex _mutex;  // for all that Mix reads, here and in the voices
  std::vector<Voice*> _voices;
  std::vector<std::unique_ptr<Sounding>> _stopped;  // they fade, since a sudden end would click
  std::vector<StereoSample> _music;
  float _musicGain = 1;
  std::unique_ptr<Limiter> _limiter;
  float _decibels[2] = {0, 0};
  int _pauses = 0;
  bool _isSilent = false;
  bool _hasOutput = false;
};

// Plays one clip at a time, and stops when it goes. Of equal effects that begin at almost the same moment one is heard:
// together they would be one loud sound.
class Voice {
 public:
  struct Settings {
    float Volume = 1;
    float Pitch = 1;  // 2 is an octave up and twice as fast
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
  float Time() const;  // seconds into the clip

 private:
  friend class Mixer;

  bool HasJustBegun() const;
  void AddTo(std::span<StereoSample> output, int sampleRate, float gain);
  void MoveBy(double samples);

  Ref<Mixer> _mixer;
  Ref<const AudioClip> _clip;
  std::shared_ptr<const Recording> _recording;
  std::unique_ptr<Sounding> _sounding;  // while it can be heard
  Settings _settings;
  double _position = 0;  // samples
  double _played = 0;    // samples since it began
  bool _isDouble = false;
  bool _hasEnded = true;
};

}  // namespace platform
