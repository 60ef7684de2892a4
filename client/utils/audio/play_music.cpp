/*
 * Ties the hold on a cue to the time the component is enabled, so its end needs no OnDisable.
 */
#include "client/utils/audio/play_music.h"

#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

void PlayMusic::OnEnable() { _needs->Audio.PlayAndHold(_music).AddTo(UntilDisabled()); }

void PlayMusic::Describe(platform::Description<PlayMusic>& type) {
  type.Members<&PlayMusic::_music>().Tagged(platform::Shorthand{"_music"});
}

}  // namespace client
