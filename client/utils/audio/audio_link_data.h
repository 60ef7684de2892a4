// The game's sound cues, and the table that says what each plays and how: data/audio_link_data.yaml.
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
  bool OverrideMainMusic = false;  // a loop that takes the background music's place while it is held
  bool OverrideMainThrottle = false;
  float OverrideMainThrottleValue = 0.1f;
  // Repeats that follow within the reset time step through the pitches.
  bool ControlPitchChange = false;
  float PitchResetTime = 0.1f;
  std::vector<float> PitchValues;

  static void Describe(platform::Description<AudioLinkItem>& type);
};

struct AudioLinkData final : platform::Object {
  AudioLinkData();

  platform::MixerGroup MusicMixer;
  float OverrideDefaultThrottle = 0.05f;  // seconds within which a cue isn't repeated
  platform::OrderedMap<AudioLinkType, AudioLinkItem> AudioLinks;

  static void Describe(platform::Description<AudioLinkData>& type);
};

}  // namespace client
