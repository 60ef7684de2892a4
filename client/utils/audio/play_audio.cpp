/*
 * Lets scene components start a sound on an event of their node. The derived classes only choose
 * the moment, such as enabling, a click or a press, and call Play of the base. Play picks the
 * sound by two flags: a cue goes to the link manager, while a pack plays directly at the node's
 * position.
 */
#include "client/utils/audio/play_audio.h"

#include <fmt/core.h>

#include "client/utils/audio/audio_link_manager.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

// The cue flag wins over the container flag, and the component's own pack is used if neither is
// set. A missing manager or container is logged, and nothing plays.
void PlayAudioMonoBase::Play() {
  if (_useAudioLink) {
    if (_needs->Audio) return _needs->Audio->PlaySound(_audioLinkType);
    return platform::Log::Error(
        fmt::format("!!!Error Unable to play sound {0} on {1}", platform::NameOf(_audioLinkType), GetNode().ToString()),
        GetNode());
  }
  if (_useContainer && !_audioClipFxPackContainer) {
    return platform::Log::Error(fmt::format("Unable to play sound on {0}", GetNode().ToString()));
  }
  (_useContainer ? _audioClipFxPackContainer->ClipFxPack() : _audioClipFxPack).Play(GetNode().Position());
}

// A value without keys goes to the component's own pack, whose shorthand in turn takes it as the
// clips.
void PlayAudioMonoBase::Describe(platform::Description<PlayAudioMonoBase>& type) {
  type.Members<&PlayAudioMonoBase::_useAudioLink, &PlayAudioMonoBase::_useContainer,
               &PlayAudioMonoBase::_audioClipFxPack, &PlayAudioMonoBase::_audioClipFxPackContainer,
               &PlayAudioMonoBase::_audioLinkType>()
      .Tagged(platform::Shorthand{"_audioClipFxPack"})
      .Tagged(platform::Operation::Of<&PlayAudioMonoBase::Play>());
}

void PlayAudioOnEnable::OnEnable() {
  if (_onEnable) Play();
}

void PlayAudioOnEnable::OnDisable() {
  // Closing the application also disables nodes, and that shouldn't start sounds.
  if (_onDisable && !platform::Application::GetLifetime().IsClosed()) Play();
}

void PlayAudioOnEnable::Describe(platform::Description<PlayAudioOnEnable>& type) {
  type.Base<PlayAudioMonoBase>().Members<&PlayAudioOnEnable::_onEnable, &PlayAudioOnEnable::_onDisable>();
}

void PlayAudioOnButtonClick::Awake() {
  // The subscription ends with the component, so the captured `this` stays valid.
  GetNode().Get<platform::Button>()->Clicked.Add([this] { Play(); }).AddTo(UntilDestroyed());
}

// Awake relies on the button being there, so a node without one is reported as a problem of the
// scene.
void PlayAudioOnButtonClick::Check(platform::Problems& problems) const {
  if (!GetNode().Get<platform::Button>()) problems.Add("PlayAudioOnButtonClick needs a Button on its node");
}

}  // namespace client
