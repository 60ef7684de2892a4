/*
 * Looks up a cue in the table and plays its pack, either once or as a loop that lasts as long as a
 * hold. Both ways end in PlaySoundInternal, which records the time and the pitch step of the cue.
 * Holds of ordinary cues share one source through a counter, while each hold of music has a source
 * of its own in a list ordered by age. FollowNewestMusic must run after every change of that list,
 * as it decides which piece is heard and whether the background music is.
 */
#include "client/utils/audio/audio_link_manager.h"

#include <fmt/core.h>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "client/utils/audio/sound_manager.h"
#include "client/utils/extensions/collection_extensions.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/assets.h"

namespace client {

using platform::Hold;
using platform::Log;
using platform::NameOf;
using WeakManager = platform::Weak<AudioLinkManager>;

namespace {

constexpr float HeldFadeTime = 0.5f;

// Uses the real clock, so that throttling and pitch steps don't depend on the game's time scale.
double RealSeconds() {
  return std::chrono::duration<double>(platform::Application::Loop().Time(platform::Clock::Real)).count();
}

// The source may be gone or may have finished before its hold ends, and then there is nothing to
// fade.
void StopHeldSound(platform::Ptr<OneShotAudioSource> source) {
  if (source && source->IsPlaying()) source->FadeOut(HeldFadeTime);
}

}  // namespace

AudioLinkManager::AudioLinkManager() : _audioLinkData(platform::LoadAsset<AudioLinkData>("audio_link_data")) {}

void AudioLinkManager::PlaySound(AudioLinkType type) {
  const AudioLinkItem* const item = _audioLinkData->AudioLinks.Find(type);
  if (!item) return Log::Error(fmt::format("AudioLink does not contain {0} audio link item", NameOf(type)));
  if (!item->Enable) return Log::Error(fmt::format("audioLinkType ({}) is Disabled", NameOf(type)));
  if (item->OverrideMainMusic) {
    return Log::Error(fmt::format("Use PlayAndHold for audio links that({}) override main music", NameOf(type)));
  }
  // Only a sound that gets past this test renews LastPlayTime. With 0.05 s and a play at 10.00 s,
  // a call at 10.03 s is dropped, and one at 10.06 s plays.
  const float throttle =
      item->OverrideMainThrottle ? item->OverrideMainThrottleValue : _audioLinkData->OverrideDefaultThrottle;
  const auto status = _audioLinkStatuses.find(type);
  if (status != _audioLinkStatuses.end() && RealSeconds() < status->second.LastPlayTime + throttle) {
    return Log::Info(fmt::format("<a>Throttling</a> {0} audio link", NameOf(type)));
  }
  Log::Info(fmt::format("<a>Playing</a> {0} audio link", NameOf(type)));
  PlaySoundInternal(type, *item, /*loop=*/false);
}

Hold AudioLinkManager::PlayAndHold(AudioLinkType type) {
  if (_audioLinkTypesToDisable.contains(type)) return {};
  const AudioLinkItem* const item = _audioLinkData->AudioLinks.Find(type);
  if (!item) {
    Log::Error(fmt::format("audioLinkType ({}) does not exist", NameOf(type)));
  } else if (!item->Enable) {
    Log::Warning(fmt::format("audioLinkType ({}) is Disabled", NameOf(type)));
  } else {
    return item->OverrideMainMusic ? PlayMainMusicAndHold(type, *item) : HoldSound(type, *item);
  }
  return {};
}

// Replaces the earlier set instead of adding to it. Sounds that are already held continue.
Hold AudioLinkManager::SetAudioLinkTypesToDisable(std::set<AudioLinkType> types) {
  _audioLinkTypesToDisable = std::move(types);
  return Hold([self = WeakManager(this)] {
    if (self) self->_audioLinkTypesToDisable.clear();
  });
}

AudioLinkManager::Source AudioLinkManager::PlaySoundInternal(AudioLinkType type, const AudioLinkItem& item, bool loop) {
  if (!item.AudioClip) {
    Log::Error(fmt::format("AudioLink audio link item {0} does not contain AudioClip", NameOf(type)));
    return nullptr;
  }
  const AudioClipFxPack& pack = item.AudioClip->ClipFxPack();
  // A pack without a mixer fails this test too, because an empty optional differs from any group.
  if (item.OverrideMainMusic && pack.Mixer() != _audioLinkData->MusicMixer) {
    Log::Error(
        fmt::format("AudioLink audio link item {0} does not contain AudioClip with the correct mixer", NameOf(type)));
    return nullptr;
  }
  const auto [place, isFirst] = _audioLinkStatuses.try_emplace(type);
  AudioLinkItemStatus& status = place->second;
  // Must come before LastPlayTime is overwritten, since it measures the gap to the previous play.
  // With a reset time of 0.1 s, plays at 1.00, 1.08 and 1.16 s use steps 0, 1 and 2, and a play at
  // 1.50 s starts at 0 again.
  status.PitchCounter =
      isFirst || RealSeconds() > status.LastPlayTime + item.PitchResetTime ? 0 : status.PitchCounter + 1;
  status.LastPlayTime = RealSeconds();
  return pack.Play2D(
      {.Loop = loop, .Pitch = item.ControlPitchChange ? ElementAtOrLast(item.PitchValues, status.PitchCounter) : 1});
}

Hold AudioLinkManager::HoldSound(AudioLinkType type, const AudioLinkItem& item) {
  // The hold below keeps this reference. That works because a std::map doesn't move its entries
  // and none is erased here. After the manager's end the entry is gone, so the hold tests `self`
  // before touching it.
  SharedHold& shared = _sharedHolds[type];
  // Only the first hold starts the loop. If that fails, the counter stays 0 and the next call
  // tries again.
  if (shared.Counter == 0 && !(shared.Playing = PlaySoundInternal(type, item, /*loop=*/true))) return {};
  ++shared.Counter;
  return Hold([self = WeakManager(this), &shared] {
    if (self && --shared.Counter == 0) StopHeldSound(shared.Playing);
  });
}

Hold AudioLinkManager::PlayMainMusicAndHold(AudioLinkType type, const AudioLinkItem& item) {
  const Source source = PlaySoundInternal(type, item, /*loop=*/true);
  if (!source) return {};
  _heldMusic.push_back(source);
  FollowNewestMusic();
  return Hold([self = WeakManager(this), source] {
    // Comes before the test of the manager, so that the music also fades out if the manager no
    // longer exists.
    StopHeldSound(source);
    if (!self) return;
    std::erase(self->_heldMusic, source);
    self->FollowNewestMusic();
  });
}

// Compares the newest held piece with the one heard so far. If A is held and then B, A first
// replaces the background music, then A is faded to silence but keeps running while B rises. When
// B's hold ends, A rises again, and when A's ends, the background music returns. Ending the hold
// of a silent older piece changes nothing here, because the newest is still the same.
void AudioLinkManager::FollowNewestMusic() {
  const Source next = GetLast(_heldMusic);
  const Source current = std::exchange(_currentAudioSource, next);
  if (next == current) return;
  if (!next || !current) {
    if (const auto manager = SoundManager::unsafeInstance())
      manager->ExternallyOverrideFadeInOutMainMusic(!next).Forget();
  } else {
    TweenVolume(current->AudioSource(), 0, HeldFadeTime);
  }
  if (next) TweenVolume(next->AudioSource(), 1, HeldFadeTime);
}

}  // namespace client
