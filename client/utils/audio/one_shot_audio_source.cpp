/*
 * Plays one request on a pooled source and gives the source back afterwards. PlayOneShot sets up
 * the source, and then either WaitForEnd notices the end of the sound or FadeOut brings it about.
 * Both lead to Finish, which tells the subscribers and recycles the source. ResetObject clears
 * what one use could leave behind for the next.
 */
#include "client/utils/audio/one_shot_audio_source.h"

#include <fmt/core.h>

#include "client/utils/scene/mono_helper.h"
#include "client/utils/tween/fast_tween.h"
#include "platform/core/log.h"

namespace client {

std::string PlayAudioRequest::ToString() const {
  return fmt::format("Clip: {}, Volume: {}, Pitch: {}, Mixer: {}, Loop: {}, FadeInTime: {}, NormalizedStartTime: {}",
                     Clip ? Clip->ToString() : "", Volume, Pitch, Mixer ? platform::NameOf(*Mixer) : "",
                     Loop ? "True" : "False", FadeInTime, NormalizedStartTime);
}

// A clip of 3 s at pitch 1.5 gives 2 s. Without a clip the result is 0.
float OneShotAudioSource::Duration() const {
  return AudioSource().Clip ? AudioSource().Clip->Length() / AudioSource().Pitch() : 0;
}

void OneShotAudioSource::PlayOneShot(const PlayAudioRequest& request) {
  if (!request.Clip) return;
  // Written as a negation so that NaN is refused as well. The source goes back with IsPlaying
  // still false, by which SoundManager::Play sees that nothing was started.
  if (!(request.Pitch > 0)) {
    platform::Log::Error("pitch 0", GetNode());
    return Recycle();
  }
  _isPlaying = true;
  GetNode().SetPosition(request.Position);
  platform::AudioSource& source = AudioSource();
  const float length = request.Clip->Length();
  const bool fadesIn = request.FadeInTime > 0;
  source.Clip = request.Clip;
  source.Set(
      {fadesIn ? 0 : request.Volume, request.Pitch, request.Loop, request.Mixer.value_or(platform::MixerGroup::Sfx)});
  // The start is a share of the clip: 0.25 of a clip of 8 s starts at 2 s.
  source.PlayFrom(length * std::clamp(request.NormalizedStartTime, 0.0f, 1.0f));
  if (fadesIn) TweenVolume(source, request.Volume, std::min(request.FadeInTime, length));
  // A loop has no end to wait for, so it plays until someone calls FadeOut or recycles the source.
  if (!request.Loop) StartRoutine(WaitForEnd());
}

platform::Routine OneShotAudioSource::WaitForEnd() {
  // Waits for the clip's length at pitch 1 and then checks every frame, since a lower pitch takes
  // longer: 2 s at pitch 0.5 last 4 s.
  co_yield platform::WaitForSeconds{AudioSource().Clip->Length(), platform::Clock::Real};
  while (AudioSource().IsPlaying()) co_yield platform::NextFrame();
  Finish();
}

void OneShotAudioSource::FadeOut(float fadeOutTime) {
  // Ends WaitForEnd, which could otherwise call Finish during the fade, and then a fade-in that
  // would work against this one.
  StopAllRoutines();
  platform::KillTweensOf(AudioSource());
  TweenVolume(AudioSource(), 0, fadeOutTime).OnComplete([this] { Finish(); });
}

void OneShotAudioSource::Finish() {
  // A subscriber may recycle the source itself, and it may even be in use again by now. A changed
  // value shows this, and then the source must not be recycled a second time.
  const std::uint64_t use = Use();
  FinishedPlaying.SafeInvoke();
  if (Use() == use) Recycle();
}

void OneShotAudioSource::ResetObject() {
  FinishedPlaying.RemoveAll();
  _isPlaying = false;
  AudioSource().Stop();
  // A fade left running would change the volume of the next sound, and could finish it early.
  platform::KillTweensOf(AudioSource());
}

platform::Tween TweenVolume(platform::AudioSource& audioSource, float to, float time) {
  return TweenTo(audioSource, &platform::AudioSource::Volume, &platform::AudioSource::SetVolume, to, time);
}

platform::RoutineHandle FadeVolume(platform::AudioSource& audioSource, float from, float to, float time) {
  if (time <= 0) return {};
  // The routine runs on a helper object and can outlast the source, so it holds only a weak
  // pointer.
  const auto set = [source = platform::Weak<platform::AudioSource>(audioSource)](float volume) {
    if (source) source->SetVolume(volume);
  };
  return VxMonoHelper::HelperSceneObject().StartRoutine(FastTween::Tween(from, to, time, set));
}

}  // namespace client
