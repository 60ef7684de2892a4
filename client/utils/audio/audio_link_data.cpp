/*
 * Binds the cue table's members to the keys of its file. The keys are spelled out because they
 * differ from the members' names, so a renamed member needs no change in the data.
 */
#include "client/utils/audio/audio_link_data.h"

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "platform/core/description.h"

namespace client {

void AudioLinkItem::Describe(platform::Description<AudioLinkItem>& type) {
  type.Member<&AudioLinkItem::Enable>("_enable")
      .Member<&AudioLinkItem::AudioClip>("_audioClip")
      .Member<&AudioLinkItem::OverrideMainMusic>("_overrideMainMusic")
      .Member<&AudioLinkItem::OverrideMainThrottle>("_overrideMainThrottle")
      .Member<&AudioLinkItem::OverrideMainThrottleValue>("_overrideMainThrottleValue")
      .Member<&AudioLinkItem::ControlPitchChange>("_controlPitchChange")
      .Member<&AudioLinkItem::PitchResetTime>("_pitchResetTime")
      .Member<&AudioLinkItem::PitchValues>("_pitchValues");
}

// Set here because the header only declares MixerGroup without its values, which spares its users
// the audio headers.
AudioLinkData::AudioLinkData() : MusicMixer(platform::MixerGroup::Music) {}

void AudioLinkData::Describe(platform::Description<AudioLinkData>& type) {
  type.Member<&AudioLinkData::MusicMixer>("_musicMixer")
      .Member<&AudioLinkData::OverrideDefaultThrottle>("_overrideDefaultThrottle")
      .Member<&AudioLinkData::AudioLinks>("_audioLinks");
}

}  // namespace client
