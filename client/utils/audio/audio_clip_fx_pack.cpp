/*
 * Turns a pack of clips into one request for the sound manager. Play and Play2D give up if the
 * pack is empty or its only clip was started too recently. Otherwise MakeRequest draws a clip and
 * settles the pitch, and the manager plays it from a pooled source. The times of recent plays
 * belong to the application and not to a pack, so packs with the same single clip share one limit.
 */
#include "client/utils/audio/audio_clip_fx_pack.h"

#include <map>

#include "client/utils/audio/sound_manager.h"
#include "client/utils/extensions/collection_extensions.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/yaml_reader.h"

namespace client {
namespace {

constexpr auto MinTimeBetweenSameClipPlaybacks = std::chrono::milliseconds(100);

// Clips are assets, which exist as long as the application.
struct ClipPlaybacks {
  std::map<const platform::AudioClip*, platform::MainLoop::Duration> Earliest;
};

}  // namespace

platform::Ptr<OneShotAudioSource> AudioClipFxPack::Play(platform::Vector2 position, const Playback& playback) const {
  if (_clips.empty() || TryEnforceTimeBuffer()) return nullptr;
  const platform::Ptr<SoundManager> manager = SoundManager::instance();
  return manager ? manager->PlayClipAtPoint(MakeRequest(position, playback)) : nullptr;
}

platform::Ptr<OneShotAudioSource> AudioClipFxPack::Play2D(const Playback& playback) const {
  if (_clips.empty()) platform::Log::Warning("AudioClipFxPack has no clips to play");
  if (_clips.empty() || TryEnforceTimeBuffer()) return nullptr;
  const platform::Ptr<SoundManager> manager = SoundManager::instance();
  return manager ? manager->Play2DClip(MakeRequest({}, playback)) : nullptr;
}

// Returns true if the sound must be dropped, and otherwise reserves the next tenth of a second. If
// a clip starts at 5.00 s, its limit becomes 5.10 s. A call at 5.04 s is dropped without moving
// the limit, so steady calls can't silence the clip for good. Packs with several clips neither
// check nor record a time.
bool AudioClipFxPack::TryEnforceTimeBuffer() const {
  if (_clips.size() != 1 || !_clips.front()) return false;
  const auto now = platform::Application::Loop().Time(platform::Clock::Real);
  auto& earliest = platform::PerApplication<ClipPlaybacks>().Earliest[_clips.front().Get()];
  if (now < earliest) return true;
  earliest = now + MinTimeBetweenSameClipPlaybacks;
  return false;
}

// The factor is an absolute offset. For pitch 1 and factor 0.2, Up gives 1 to 1.2, Down 0.8 to 1,
// and Both 0.8 to 1.2.
float AudioClipFxPack::GetRandomPitch(float pitch) const {
  const float down = _pitchDirectionType == PitchDirectionType::Up ? 0 : _pitchRandomnessFactor;
  const float up = _pitchDirectionType == PitchDirectionType::Down ? 0 : _pitchRandomnessFactor;
  return platform::Random::Range(pitch - down, pitch + up);
}

PlayAudioRequest AudioClipFxPack::MakeRequest(platform::Vector2 position, const Playback& playback) const {
  const platform::Ref<const platform::AudioClip> clip = GetRandom(_clips);
  // A target time replaces both the requested pitch and the randomness: a clip of 3 s with a
  // target of 2 s gets pitch 1.5. An entry of the pack may be null, so the clip is tested before
  // its length is read.
  const float pitch =
      clip && playback.TargetTime > 0 ? clip->Length() / playback.TargetTime : GetRandomPitch(playback.Pitch);
  return {clip, position, _volume, pitch, _mixer, playback.Loop, playback.FadeInTime, playback.NormalizedStartTime};
}

void AudioClipFxPack::Describe(platform::Description<AudioClipFxPack>& type) {
  type.Members<&AudioClipFxPack::_clips, &AudioClipFxPack::_volume, &AudioClipFxPack::_pitchDirectionType,
               &AudioClipFxPack::_pitchRandomnessFactor, &AudioClipFxPack::_mixer>()
      .Tagged(platform::Shorthand{"_clips"});
}

// Reads the whole file into the pack, so the file has no extra level with the member's name.
void AudioClipFxPackContainer::Read(const platform::Yaml& yaml, platform::YamlReader& reader) {
  reader.Read(yaml, _audioClipFxPack);
}

void AudioClipFxPackContainer::Describe(platform::Description<AudioClipFxPackContainer>& type) {
  type.Tagged(platform::ReadBy::Of<&AudioClipFxPackContainer::Read>());
}

}  // namespace client
