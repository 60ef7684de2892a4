#include "platform/sound/audio_clip.h"

#include <filesystem>

#include "platform/scene/yaml_reader.h"

namespace platform {

AudioClip::AudioClip(std::string name, const SoundRecipe& recipe) : _name(std::move(name)), _score(recipe) {}

void AudioClip::Describe(Description<AudioClip>& type) {
  type.Tagged(AssetFolder{"sounds"}).Tagged(ReadBy::Of<&AudioClip::Read>());
}

void AudioClip::Read(const Yaml& yaml, YamlReader& reader) {
  SoundRecipe recipe;
  if (yaml.IsScalar()) reader.Complain(yaml, "there is no sound " + yaml.Text);
  if (yaml.IsScalar() || !reader.Read(yaml, recipe)) return;
  _name = std::filesystem::path(yaml.Place()).stem();
  try {
    _score.emplace(recipe);
  } catch (const Exception& error) {
    reader.Complain(yaml, error.Message());
  }
}

void AudioClip::Prepare() const {
  if (_isReady || _synthesis.joinable()) return;
  const auto synthesise = [this] {
    _samples = _score->Synthesise();
    _isReady = true;
  };
  constexpr float LongestWithinAFrame = 1;
  if (Length() > LongestWithinAFrame) {
    _synthesis = std::jthread(synthesise);
  } else {
    synthesise();
  }
}

std::span<const float> AudioClip::Samples() const { return _isReady ? _samples : std::span<const float>(); }

}  // namespace platform
