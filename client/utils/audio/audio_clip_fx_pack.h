// A sound effect in a file: several clips, of which one is chosen, a volume and a range for the pitch. A file may
// contain only the clips. A pack with a single clip plays nothing if that clip was played in the last tenth of a
// second.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/utils/audio/one_shot_audio_source.h"

namespace client {

enum class PitchDirectionType : std::int32_t { Both, Up, Down };
constexpr auto ValuesOf(PitchDirectionType) {
  return platform::Enumeration<PitchDirectionType::Both, PitchDirectionType::Up, PitchDirectionType::Down>;
}

struct Playback {
  float TargetTime = 0;  // if set, changes the pitch so that the clip has this length
  bool Loop = false;
  float FadeInTime = 0;
  float NormalizedStartTime = 0;
  float Pitch = 1;
};

class AudioClipFxPack {
 public:
  bool HasClips() const { return !_clips.empty(); }
  std::optional<platform::MixerGroup> Mixer() const { return _mixer; }

  // Returns nothing if no sound is played.
  platform::Ptr<OneShotAudioSource> Play(platform::Vector2 position, const Playback& playback = {}) const;
  platform::Ptr<OneShotAudioSource> Play2D(const Playback& playback = {}) const;

  static void Describe(platform::Description<AudioClipFxPack>& type);

 private:
  bool TryEnforceTimeBuffer() const;
  float GetRandomPitch(float pitch) const;
  PlayAudioRequest MakeRequest(platform::Vector2 position, const Playback& playback) const;

  std::vector<platform::Ref<const platform::AudioClip>> _clips;
  float _volume = 1;
  PitchDirectionType _pitchDirectionType = PitchDirectionType::Both;
  float _pitchRandomnessFactor = 0;
  std::optional<platform::MixerGroup> _mixer;
};

// A pack as an asset that several files can share. It is written like any other pack.
class AudioClipFxPackContainer final : public platform::Object {
 public:
  const AudioClipFxPack& ClipFxPack() const { return _audioClipFxPack; }

  static void Describe(platform::Description<AudioClipFxPackContainer>& type);

 private:
  void Read(const platform::Yaml& yaml, platform::YamlReader& reader);

  AudioClipFxPack _audioClipFxPack;
};

}  // namespace client
