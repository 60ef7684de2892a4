/*
 * Keeps one mixer for the application and plays sounds through it. An AudioSource uses its own
 * voice, while PlaySoundOnce takes an idle one from a shared pool or adds one. Each frame also
 * advances the mixer by the real time passed.
 */
#include "platform/sound/audio_source.h"

#include <algorithm>
#include <deque>

#include "platform/async/application.h"
#include "platform/scene/component_type.h"

namespace platform {
namespace {

struct StageSound {
  Ref<platform::Mixer> Mixer = Make<platform::Mixer>();
  // A deque, because the mixer stores the addresses of voices and emplace_back leaves the existing
  // elements where they are.
  std::deque<Voice> LooseVoices;
  std::size_t SoundsOfVariants = 0;  // the number of sounds played so far
  FrameStep Step = Application::Loop().EveryFrame(
      FramePhase::Input, [this] { Mixer->Advance(Application::Loop().DeltaSeconds(Clock::Real)); });
};

}  // namespace

Mixer& TheMixer() { return *PerApplication<StageSound>().Mixer; }

void PlaySoundOnce(Ref<const AudioClip> clip) {
  StageSound& stage = PerApplication<StageSound>();
  if (!clip->Variants().empty()) {
    // With two variants, the turns 0, 1 and 2 give the clip itself, the first and the second
    // variant. Clips with variants share the counter.
    const std::size_t turn = stage.SoundsOfVariants++ % (clip->Variants().size() + 1);
    if (turn > 0) clip = clip->Variants()[turn - 1];
  }
  std::deque<Voice>& voices = stage.LooseVoices;
  const auto idle = std::ranges::find(voices, false, &Voice::IsPlaying);
  (idle == voices.end() ? voices.emplace_back() : *idle).Play(TheMixer(), std::move(clip), {.Group = MixerGroup::Ui});
}

void AudioSource::SetVolume(float volume) {
  _settings.Volume = std::clamp(volume, 0.0f, 1.0f);
  _voice.Change(_settings);
}

void AudioSource::Set(const Voice::Settings& settings) {
  _settings = settings;
  // Limits the volume and hands the settings to the voice.
  SetVolume(settings.Volume);
}

void AudioSource::PlayFrom(float seconds) {
  if (Clip && IsEnabled() && GetNode().IsActive()) _voice.Play(TheMixer(), Clip, _settings, seconds);
}

void AudioSource::Describe(Description<AudioSource>& type) {
  type.Member<&AudioSource::Clip>("clip").Tagged(Shorthand{"clip"}).Tagged(Operation::Of<&AudioSource::Play>());
}

}  // namespace platform
