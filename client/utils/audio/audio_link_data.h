// The game's sound cues, and the table with the sounds and settings for each: data/audio_link_data.yaml.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace platform {
enum class MixerGroup : std::int32_t;
}

namespace client {

class AudioClipFxPackContainer;

enum class AudioLinkType : std::int32_t {
  CoinsCounterFill,
  StageBarFillToSlider,
  StageCompleteMusicLoop,
  GreatJobMusicLoop,
  ExperienceRewardA2BArrival,
  CoinsArriveToBar,
  GachaBlobOpen,
  GachaBlobOpenOmni,
  GenericSpawnSound,
  GenericDestroySound,
  GenericMultiplySound,
  GenericMergeSound,
  GenericAddsSound,
  GenericCounterChangeSound,
  GenericDestroySelfSound,
  GenericCollectSound,
  GachaScreenMusicLoop,
  GachaCardCollect,
  GachaChestOpenMusicLoop,
  QuestionMarkMusicLoop,
  DefeatMusicLoop,
  VictoryMusicLoop,
  ShopMusicLoop,
  RegattaMusicLoop,
  LateStageMusicLoop,
  LastSpinMusicLoop,
};
constexpr auto ValuesOf(AudioLinkType) {
  using enum AudioLinkType;
  return platform::Enumeration<
      CoinsCounterFill, StageBarFillToSlider, StageCompleteMusicLoop, GreatJobMusicLoop, ExperienceRewardA2BArrival,
      CoinsArriveToBar, GachaBlobOpen, GachaBlobOpenOmni, GenericSpawnSound, GenericDestroySound, GenericMultiplySound,
      GenericMergeSound, GenericAddsSound, GenericCounterChangeSound, GenericDestroySelfSound, GenericCollectSound,
      GachaScreenMusicLoop, GachaCardCollect, GachaChestOpenMusicLoop, QuestionMarkMusicLoop, DefeatMusicLoop,
      VictoryMusicLoop, ShopMusicLoop, RegattaMusicLoop, LateStageMusicLoop, LastSpinMusicLoop>;
}

struct AudioLinkItem {
  bool Enable = true;
  platform::Ref<const AudioClipFxPackContainer> AudioClip;
  bool OverrideMainMusic = false;  // a loop that replaces the background music while it is held
  bool OverrideMainThrottle = false;
  float OverrideMainThrottleValue = 0.1f;
  // If the cue is repeated within the reset time, the next pitch is used.
  bool ControlPitchChange = false;
  float PitchResetTime = 0.1f;
  std::vector<float> PitchValues;

  static void Describe(platform::Description<AudioLinkItem>& type);
};

struct AudioLinkData final : platform::Object {
  AudioLinkData();

  platform::MixerGroup MusicMixer;
  float OverrideDefaultThrottle = 0.05f;  // seconds in which a cue isn't played again
  platform::OrderedMap<AudioLinkType, AudioLinkItem> AudioLinks;

  static void Describe(platform::Description<AudioLinkData>& type);
};

}  // namespace client
