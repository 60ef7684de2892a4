// Plays sounds by their purpose. If a cue can't be played, that is logged, and nothing throws.
//
// A held cue is repeated until its last hold ends, and then fades out. If several pieces of music are held, only the
// newest is audible. The background music is audible only if none is held. Holds may exist longer than the manager.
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
  // Returns an empty hold if nothing is played.
  platform::Hold PlayAndHold(AudioLinkType type);
  // Only PlayAndHold ignores these types. These holds aren't counted: the end of any of them allows all types again.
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
