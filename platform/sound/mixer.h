// Adds up what is playing. With a sound device, its thread calls Mix; without one, the frame calls Advance, and sounds
// take their time and end just the same. Everything else is for the main loop.
#pragma once

#include <cstdint>
#include <mutex>
#include <span>
#include <string_view>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/ref.h"
#include "platform/reactive/event.h"

namespace platform {

class AudioClip;
class Voice;

// "SfxVolume" governs the first two, "MusicVolume" the last.
enum class MixerGroup : std::int32_t { Sfx, Ui, Music };
constexpr auto ValuesOf(MixerGroup) { return Enumeration<MixerGroup::Sfx, MixerGroup::Ui, MixerGroup::Music>; }

class Mixer final : public Object {
 public:
  static constexpr float Silence = -80;  // decibels

  // A level in decibels. An unknown parameter throws.
  void SetFloat(std::string_view parameter, float decibels);
  float GetFloat(std::string_view parameter) const;

  // Everything keeps its place and is silent, as during an advert.
  void SetPaused(bool isPaused);
  bool IsPaused() const { return _isPaused; }

  // Says whether somebody calls Mix.
  void SetHasOutput(bool hasOutput);
  Event<> OutputChanged;

  // Fills one channel.
  void Mix(std::span<float> output, int sampleRate);
  // Does nothing while there is an output.
  void Advance(float seconds);

  // The clips that are playing, oldest first.
  std::vector<Ref<const AudioClip>> Playing() const;

 private:
  friend class Voice;

  mutable std::mutex _mutex;  // for all that Mix reads, here and in the voices
  std::vector<Voice*> _voices;
  float _decibels[2] = {0, 0};
  bool _isPaused = false;
  bool _hasOutput = false;
};

// Plays one clip at a time, and stops when it goes.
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

  void AddTo(std::span<float> output, double step, float gain);
  void MoveBy(double samples);

  Ref<Mixer> _mixer;
  Ref<const AudioClip> _clip;
  Settings _settings;
  double _position = 0;  // samples
  float _gain = -1;      // at the end of the last mix; negative before the first
  bool _hasEnded = true;
};

}  // namespace platform
