#include "platform/sound/mixer.h"

#include <algorithm>
#include <cmath>

#include "platform/core/exception.h"
#include "platform/sound/audio_clip.h"

namespace platform {
namespace {

int LevelIndex(std::string_view parameter) {
  if (parameter == "SfxVolume") return 0;
  if (parameter == "MusicVolume") return 1;
  throw ArgumentException("The mixer has no parameter " + std::string(parameter), "parameter");
}

// Leaves ordinary levels alone, and bends a pile of sounds towards the limit in place of cutting it off.
float Limited(float sample) {
  constexpr float Knee = 0.75f;
  const float excess = std::abs(sample) - Knee;
  return excess <= 0 ? sample : std::copysign(Knee + (1 - Knee) * excess / (excess + 1 - Knee), sample);
}

// Not-a-number becomes 0.
float Within(float value, float highest) { return value > 0 ? std::min(value, highest) : 0; }

}  // namespace

void Mixer::SetFloat(std::string_view parameter, float decibels) {
  const std::scoped_lock lock(_mutex);
  _decibels[LevelIndex(parameter)] = decibels > Silence ? std::min(decibels, 20.0f) : Silence;
}

float Mixer::GetFloat(std::string_view parameter) const { return _decibels[LevelIndex(parameter)]; }

void Mixer::SetPaused(bool isPaused) {
  const std::scoped_lock lock(_mutex);
  _isPaused = isPaused;
}

void Mixer::SetHasOutput(bool hasOutput) {
  _hasOutput = hasOutput;
  if (hasOutput) {
    for (const Voice* const voice : _voices) voice->_clip->Prepare();
  }
  OutputChanged.SafeInvoke();
}

void Mixer::Mix(std::span<float> output, int sampleRate) {
  std::ranges::fill(output, 0.0f);
  const std::scoped_lock lock(_mutex);
  if (_isPaused) return;
  for (Voice* const voice : _voices) {
    if (voice->_hasEnded) continue;
    const float decibels = _decibels[voice->_settings.Group == MixerGroup::Music];
    const float gain = decibels > Silence ? voice->_settings.Volume * std::pow(10.0f, decibels / 20) : 0;
    voice->AddTo(output, static_cast<double>(voice->_settings.Pitch) * Score::SampleRate / sampleRate, gain);
  }
  for (float& sample : output) sample = Limited(sample);
}

void Mixer::Advance(float seconds) {
  if (_hasOutput || _isPaused) return;
  for (Voice* const voice : _voices) {
    voice->MoveBy(static_cast<double>(seconds) * voice->_settings.Pitch * Score::SampleRate);
  }
}

std::vector<Ref<const AudioClip>> Mixer::Playing() const {
  const std::scoped_lock lock(_mutex);
  std::vector<Ref<const AudioClip>> clips;
  for (const Voice* const voice : _voices) {
    if (!voice->_hasEnded) clips.push_back(voice->_clip);
  }
  return clips;
}

Voice::Voice() = default;

Voice::~Voice() { Stop(); }

void Voice::Play(Mixer& mixer, Ref<const AudioClip> clip, const Settings& settings, float startSeconds) {
  Stop();
  if (mixer._hasOutput) clip->Prepare();
  Change(settings);
  _clip = std::move(clip);
  _position = 0;
  _gain = -1;
  _hasEnded = false;
  MoveBy(startSeconds >= _clip->Length()
             ? static_cast<double>(_clip->SampleCount())
             : static_cast<double>(Within(startSeconds, _clip->Length())) * Score::SampleRate);
  _mixer = Ref(&mixer);
  const std::scoped_lock lock(mixer._mutex);
  mixer._voices.push_back(this);
}

void Voice::Change(const Settings& settings) {
  const auto lock = _mixer ? std::unique_lock(_mixer->_mutex) : std::unique_lock<std::mutex>();
  _settings = settings;
  _settings.Volume = Within(settings.Volume, 1);
  _settings.Pitch = Within(settings.Pitch, 16);
}

void Voice::Stop() {
  const Ref<Mixer> mixer = std::move(_mixer);
  if (!mixer) return;
  const std::scoped_lock lock(mixer->_mutex);
  std::erase(mixer->_voices, this);
}

bool Voice::IsPlaying() const {
  if (!_mixer) return false;
  const std::scoped_lock lock(_mixer->_mutex);
  return !_hasEnded;
}

float Voice::Time() const {
  if (!_mixer) return 0;
  const std::scoped_lock lock(_mixer->_mutex);
  return static_cast<float>(_position / Score::SampleRate);
}

void Voice::AddTo(std::span<float> output, double step, float gain) {
  const std::span<const float> samples = _clip->Samples();
  // Volume slides over the block, since a jump would click.
  float level = _gain < 0 ? gain : _gain;
  const float slide = (gain - level) / static_cast<float>(output.size());
  _gain = gain;
  if (samples.empty()) return;
  if (level == 0 && gain == 0) return MoveBy(step * static_cast<double>(output.size()));

  const float afterLast = _settings.Loop ? samples.front() : 0;
  for (float& mixed : output) {
    const auto index = static_cast<std::size_t>(_position);
    const float next = index + 1 < samples.size() ? samples[index + 1] : afterLast;
    mixed += level * (samples[index] + (next - samples[index]) * static_cast<float>(_position - index));
    level += slide;
    MoveBy(step);
    if (_hasEnded) return;
  }
}

void Voice::MoveBy(double samples) {
  const auto count = static_cast<double>(_clip->SampleCount());
  _position += samples;
  if (_position < count) return;
  _hasEnded = _hasEnded || !_settings.Loop;
  _position = _hasEnded ? count : std::fmod(_position, count);
}

}  // namespace platform
