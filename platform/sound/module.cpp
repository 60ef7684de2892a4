/*
 * Makes audio clips and the audio source component known to the platform's registration.
 */
#include "platform/sound/module.h"

#include "platform/scene/component_type.h"
#include "platform/sound/audio_source.h"

namespace platform {

void RegisterSoundComponents() {
  RegisterTypes<AudioClip>();
  RegisterComponents<AudioSource>();
}

}  // namespace platform
