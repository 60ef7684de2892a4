#include "platform/sound/audio_clip.h"

namespace platform {

AudioClip::AudioClip(std::string name, const SoundRecipe& recipe) : _name(std::move(name)), _score(recipe) {}

void AudioClip::Prepare() const {
  if (_isReady || _synthesis.joinable()) return;
  const auto synthesise = [this] {
    _samples = _score.Synthesise();
    _isReady = true;
  };
  constexpr float LongestWithinAFrame = 4;
  if (Length() > LongestWithinAFrame) {
    _synthesis = std::jthread(synthesise);
  } else {
    synthesise();
  }
}

std::span<const float> AudioClip::Samples() const { return _isReady ? _samples : std::span<const float>(); }

}  // namespace platform
