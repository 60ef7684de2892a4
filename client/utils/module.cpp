#include "client/utils/module.h"

#include "client/utils/animation/animator_helpers.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/animation/camera_shake.h"
#include "client/utils/animation/position_shake.h"
#include "client/utils/animation/simple_animations.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/audio/play_audio.h"
#include "client/utils/audio/play_music.h"
#include "client/utils/audio/sound_manager.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/particles/particle_helpers.h"
#include "client/utils/particles/pooled_particle_system.h"
#include "client/utils/pools/object_pool.h"
#include "client/utils/scene/module.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;
using platform::RegisterTypes;

void RegisterClientUtilities() {
  // animation/
  RegisterTypes<AnimatorOneBehaviourAwaitableStateMachineBehaviour, StartAnimationFromBehaviour>();
  RegisterMarks<AnimatorOneBehaviourAwaitableStateMachineBehaviour>("");
  RegisterComponents<EnableAwareAnimator, SkeletonResetOnEnable, ScalePulsator, PendulumAnimationController,
                     BounceAnimationController, PulseAnimationController, Rotator, RotatorController, Tilter,
                     TilterController, TilterAnimator, RandomPointsInCircleProvider, rotation::CameraShake,
                     CameraShake>();

  // audio/
  RegisterTypes<AudioLinkData, AudioClipFxPackContainer>();
  RegisterComponents<SoundManager, OneShotAudioSource, PlayAudioOnEnable, PlayAudioOnButtonClick,
                     PlayAudioOnPointerDown, PlayMusic>();

  // data/
  RegisterTypes<BuildInfoAsset>();

  // particles/
  RegisterComponents<ParticleSystemAutoplay, ParticleSystemCallback, PooledUiParticleSystem, PooledParticleSystem>();

  // pools/
  RegisterComponents<SimplePoolableObject>();

  RegisterSceneUtilities();
}

}  // namespace client
