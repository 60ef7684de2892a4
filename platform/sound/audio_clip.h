// A sound that can be played: an asset of sounds/. Its samples are made when it is first heard, so a game without sound
// output never pays for them; a long one is made on another thread, and begins when that is done.
#pragma once

#include <atomic>
#include <optional>
#include <span>
#include <string>
#include <thread>
#include <vector>

#include "platform/core/object.h"
#include "platform/sound/recipe.h"

namespace platform {

struct Yaml;
class YamlReader;

class AudioClip final : public Object {
 public:
  AudioClip() = default;
  AudioClip(std::string name, const SoundRecipe& recipe);

  std::string ToString() const override { return _name; }
  float Length() const { return static_cast<float>(SampleCount()) / Score::SampleRate; }  // seconds
  std::size_t SampleCount() const { return _score.value().SampleCount(); }

  // Main loop only.
  void Prepare() const;
  // Empty until prepared. Any thread.
  std::span<const float> Samples() const;

  static void Describe(Description<AudioClip>& type);

 private:
  void Read(const Yaml& yaml, YamlReader& reader);

  std::string _name;
  std::optional<Score> _score;  // until it is read
  mutable std::vector<float> _samples;
  mutable std::atomic<bool> _isReady = false;
  mutable std::jthread _synthesis;
};

}  // namespace platform
