/*
 * Mixes the playing voices into blocks of stereo samples and keeps track of their positions. A
 * Voice registers its own address in Play and removes it in Stop, under the mixer's mutex that Mix
 * also holds. Mix adds up effects and music separately, lowers the music under the effects and
 * sends the sum through the limiter. While there is no output, Advance moves the positions
 * instead, so sounds still end in time.
 */
#include "platform/sound/mixer.h"

#include <algorithm>
#include <cmath>

#include "platform/core/exception.h"
#include "platform/sound/audio_clip.h"
#include "platform/sound/limiter.h"
#include "platform/sound/recording.h"

namespace platform {
namespace {

// Has to agree with the order of MakeUp and with Mix, which uses `isMusic` as the index. Groups
// other than music follow SfxVolume.
int LevelIndex(std::string_view parameter) {
  if (parameter == "SfxVolume") return 0;
  if (parameter == "MusicVolume") return 1;
  throw ArgumentException("The mixer has no parameter " + std::string(parameter), "parameter");
}

// Additional gain for each group, because recordings are quiet enough to leave room for their peaks. The order is that
// of LevelIndex. The player's volume settings can lower it again.
constexpr float MakeUp[] = {2.0f, 3.2f};

// Limits the value to 0 to `highest`. NaN becomes 0.
float Within(float value, float highest) { return value > 0 ? std::min(value, highest) : 0; }

float Loudest(std::span<const StereoSample> samples) {
  float loudest = 0;
  for (const StereoSample& sample : samples)
    loudest = std::max({loudest, std::abs(sample.Left), std::abs(sample.Right)});
  return loudest;
}

void Slide(std::span<StereoSample> samples, float from, float to) {
  const float step = (to - from) / static_cast<float>(samples.size());
  for (StereoSample& sample : samples) {
    sample = {sample.Left * from, sample.Right * from};
    from += step;
  }
}

}  // namespace

// A recording that is being played with a certain pitch and volume.
class Sounding {
 public:
  // Played from its start, a sound has its full level at once, which keeps its attack. From a
  // later position it fades in from 0.
  Sounding(std::shared_ptr<const Recording> recording, std::size_t start, bool loops)
      : _reader(std::move(recording), start, loops), _level(start == 0 ? -1 : 0) {}

  // The volume changes gradually over the block, because a jump would be heard as a click.
  void AddTo(std::span<StereoSample> output, double step, float gain) {
    if (_level < 0) _level = gain;
    const float slide = (gain - _level) / static_cast<float>(output.size());
    for (StereoSample& mixed : output) {
      // As _between starts at 2, the first pass reads two samples. After a step of 1.5, the next
      // pass reads one more and mixes halfway between the second and the third.
      for (; _between >= 1; --_between) _before = std::exchange(_after, _reader.Next());
      const auto share = static_cast<float>(_between);
      mixed.Left += _level * (_before.Left + (_after.Left - _before.Left) * share);
      mixed.Right += _level * (_before.Right + (_after.Right - _before.Right) * share);
      _level += slide;
      _between += step;
    }
    _level = gain;
  }

 private:
  RecordingReader _reader;
  float _level;  // negative before the first block
  StereoSample _before, _after;
  double _between = 2;  // the position between the two samples; from 1 on, the next sample is needed
};

Mixer::Mixer() : _limiter(std::make_unique<Limiter>()) {}

Mixer::~Mixer() = default;

void Mixer::SetFloat(std::string_view parameter, float decibels) {
  const std::scoped_lock lock(_mutex);
  _decibels[LevelIndex(parameter)] = decibels > Silence ? std::min(decibels, 20.0f) : Silence;
}

float Mixer::GetFloat(std::string_view parameter) const { return _decibels[LevelIndex(parameter)]; }

Hold Mixer::Pause() {
  const auto count = [self = Ref(this)](int change) {
    const std::scoped_lock lock(self->_mutex);
    self->_pauses += change;
  };
  count(1);
  return Hold([count] { count(-1); });
}

void Mixer::SetHasOutput(bool hasOutput) {
  _hasOutput = hasOutput;
  OutputChanged.SafeInvoke();
}

void Mixer::Mix(std::span<StereoSample> output, int sampleRate, std::span<StereoSample> musicAlone) {
  std::ranges::fill(output, StereoSample());
  std::ranges::fill(musicAlone, StereoSample());
  const std::scoped_lock lock(_mutex);
  if (output.empty()) return;
  if (IsPaused()) return FallSilent(output);
  _music.assign(output.size(), {});
  for (Voice* const voice : _voices) {
    if (voice->_hasEnded) continue;
    const bool isMusic = voice->_settings.Group == MixerGroup::Music;
    const float decibels = _decibels[isMusic];
    const float gain =
        decibels > Silence ? MakeUp[isMusic] * voice->_settings.Volume * std::pow(10.0f, decibels / 20) : 0;
    voice->AddTo(isMusic ? _music : output, sampleRate, voice->_isDouble ? 0 : gain);
  }
  for (const auto& sounding : _stopped) sounding->AddTo(output, 1, 0);
  _stopped.clear();

  MakeWayForEffects(output, sampleRate);
  // Taken after the music was lowered but before the limiter, so it lacks the limiter's delay.
  // `musicAlone` must not be longer than `output`.
  std::ranges::copy(std::span(_music).first(musicAlone.size()), musicAlone.begin());
  for (std::size_t i = 0; i < output.size(); ++i) {
    output[i] = _limiter->Next({output[i].Left + _music[i].Left, output[i].Right + _music[i].Right});
  }
  if (std::exchange(_isSilent, false)) Slide(output, 0, 1);
}

// Fades out the samples that are still in the limiter, because a sudden end would be heard as a click.
void Mixer::FallSilent(std::span<StereoSample> output) {
  if (std::exchange(_isSilent, true)) return;
  const auto rest = output.first(std::min(output.size(), Limiter::Delay));
  for (StereoSample& sample : rest) sample = _limiter->Next({});
  Slide(rest, 1, 0);
}

// Lowers the music while effects are loud. It goes down quickly and comes back slowly.
void Mixer::MakeWayForEffects(std::span<const StereoSample> effects, int sampleRate) {
  constexpr float SecondsToGo = 0.03f;
  constexpr float SecondsToReturn = 0.7f;
  // Peaks of 0, 1 and 2 ask for a music gain of 1, 0.4 and 0.25.
  const float wanted = 1 / (1 + 1.5f * Loudest(effects));
  const float seconds = static_cast<float>(effects.size()) / static_cast<float>(sampleRate);
  // Uses the block's duration, so that the speed doesn't depend on the block size. If 0.4 is
  // wanted, a block of 0.01 s brings the gain from 1 to 0.83.
  const float change =
      (wanted - _musicGain) * (1 - std::exp(-seconds / (wanted < _musicGain ? SecondsToGo : SecondsToReturn)));
  Slide(_music, _musicGain, _musicGain + change);
  _musicGain += change;
}

void Mixer::Advance(float seconds) {
  // With an output, Mix moves the voices, and moving them here as well would count the time twice.
  if (_hasOutput || IsPaused()) return;
  for (Voice* const voice : _voices) {
    voice->MoveBy(static_cast<double>(seconds) * voice->_settings.Pitch * Recording::SampleRate);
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
  // Takes the voice out of its mixer, so that the fields below can be set without a lock. If
  // Recorded throws, the voice simply stays stopped.
  Stop();
  Change(settings);
  _recording = clip->Recorded();
  _clip = std::move(clip);
  _position = _played = 0;
  _hasEnded = false;
  // MoveBy also covers a start at the very end: a loop goes on from its loop start, any other
  // sound has ended at once. Skipped samples don't count as played, hence the second reset.
  MoveBy(std::min<double>(Within(startSeconds, _clip->Length()) * Recording::SampleRate, _recording->SampleCount()));
  _played = 0;
  _mixer = Ref(&mixer);
  const std::scoped_lock lock(mixer._mutex);
  // The same effect twice within 0.05 s would mostly be louder, so the later voice takes its time
  // unheard.
  _isDouble = settings.Group != MixerGroup::Music && std::ranges::any_of(mixer._voices, [this](const Voice* other) {
                return other->_recording == _recording && other->HasJustBegun();
              });
  mixer._voices.push_back(this);
}

void Voice::Change(const Settings& settings) {
  const auto lock = _mixer ? std::unique_lock(_mixer->_mutex) : std::unique_lock<std::mutex>();
  _settings = settings;
  _settings.Volume = Within(settings.Volume, 1);
  _settings.Pitch = Within(settings.Pitch, 16);
}

void Voice::Stop() {
  // Declared before the lock and so destroyed after it, which keeps the mutex alive until it is
  // unlocked. With the Ref taken, a second Stop does nothing.
  const Ref<Mixer> mixer = std::move(_mixer);
  if (!mixer) return;
  const std::scoped_lock lock(mixer->_mutex);
  std::erase(mixer->_voices, this);
  // The next Mix that isn't paused fades this out over one block.
  if (_sounding && !_hasEnded) mixer->_stopped.push_back(std::move(_sounding));
  _sounding = nullptr;
}

bool Voice::IsPlaying() const {
  if (!_mixer) return false;
  const std::scoped_lock lock(_mixer->_mutex);
  return !_hasEnded;
}

float Voice::Time() const {
  if (!_mixer) return 0;
  const std::scoped_lock lock(_mixer->_mutex);
  return static_cast<float>(_position / Recording::SampleRate);
}

bool Voice::HasJustBegun() const {
  constexpr double Moment = 0.05 * Recording::SampleRate;
  // _played counts recorded samples, which pass faster at a higher pitch, so the limit grows with
  // it. Doubles are left out, or a quick series could stay silent after its first sound.
  return !_hasEnded && !_isDouble && _played < Moment * _settings.Pitch;
}

void Voice::AddTo(std::span<StereoSample> output, int sampleRate, float gain) {
  const double step = static_cast<double>(_settings.Pitch) * Recording::SampleRate / sampleRate;
  // The reader is dropped while the voice is silent. When the gain returns, a new one starts at
  // _position, which has moved on meanwhile.
  if (gain > 0 && !_sounding) {
    _sounding = std::make_unique<Sounding>(_recording, static_cast<std::size_t>(_position), _settings.Loop);
  }
  if (_sounding) _sounding->AddTo(output, step, gain);
  if (gain == 0) _sounding = nullptr;
  MoveBy(step * static_cast<double>(output.size()));
}

void Voice::MoveBy(double samples) {
  const auto count = static_cast<double>(_recording->SampleCount());
  const auto loopStart = static_cast<double>(_recording->LoopStart());
  _position += samples;
  _played += samples;
  if (_position < count) return;
  _hasEnded = _hasEnded || !_settings.Loop;
  // With 100 samples and a loop start of 40, position 115 becomes 40 + 15 = 55. A voice that has
  // ended stays at the end, even if Loop is set later.
  _position = _hasEnded ? count : loopStart + std::fmod(_position - count, count - loopStart);
}

}  // namespace platform
