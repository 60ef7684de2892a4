// A sound that can be played. Its samples are made when it is first heard, so a game without sound output never pays
// for them; a long one is made on another thread, and is silent until then.
#pragma once

#include <atomic>
#include <span>
#include <string>
#include <thread>
#include <vector>

#include "platform/core/object.h"
#include "platform/sound/recipe.h"

namespace platform {

class AudioClip final : public Object {
 public:
  AudioClip(std::string name, const SoundRecipe& recipe);

  std::string ToString() const override { return _name; }
  float Length() const { return static_cast<float>(SampleCount()) / Score::SampleRate; }  // seconds
  std::size_t SampleCount() const { return _score.SampleCount(); }

  // Main loop only.
  void Prepare() const;
  // Empty until prepared. Any thread.
  std::span<const float> Samples() const;

 private:
  std::string _name;
  Score _score;
  mutable std::vector<float> _samples;
  mutable std::atomic<bool> _isReady = false;
  mutable std::jthread _synthesis;
};

}  // namespace platform
