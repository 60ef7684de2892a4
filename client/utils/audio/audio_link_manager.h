// Plays sounds by what they mean. A cue that cannot be played is logged, and nothing throws.
//
// A held cue loops until its last hold ends, and then fades. Of held music the newest is heard, and the background
// music only while none is held. Holds may outlive the manager.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "client/utils/audio/audio_link_data.h"
#include "platform/core/weak.h"
#include "platform/reactive/subscription.h"

namespace client {

class OneShotAudioSource;

class AudioLinkManager final : public platform::Mortal {
 public:
  AudioLinkManager();

  void PlaySound(AudioLinkType type);
  // Empty when nothing plays.
  platform::Hold PlayAndHold(AudioLinkType type);
  // Refuses only to hold these cues. These holds aren't counted: the first to end allows all cues again.
  platform::Hold SetAudioLinkTypesToDisable(std::set<AudioLinkType> types);

 private:
  using Source = platform::Weak<OneShotAudioSource>;

  struct AudioLinkItemStatus {
    int PitchCounter = 0;
    double LastPlayTime = 0;
  };
  struct SharedHold {
    Source Playing;
    int Counter = 0;
  };

  Source PlaySoundInternal(AudioLinkType type, const AudioLinkItem& item, bool loop);
  platform::Hold HoldSound(AudioLinkType type, const AudioLinkItem& item);
  platform::Hold PlayMainMusicAndHold(AudioLinkType type, const AudioLinkItem& item);
  void FollowNewestMusic();

  platform::Ref<const AudioLinkData> _audioLinkData;
  std::map<AudioLinkType, AudioLinkItemStatus> _audioLinkStatuses;
  std::map<AudioLinkType, SharedHold> _sharedHolds;
  std::set<AudioLinkType> _audioLinkTypesToDisable;
  std::vector<Source> _heldMusic;
  Source _currentAudioSource;
};

}  // namespace client
