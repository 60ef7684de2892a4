/*
 * Tells the platform which types of the utils folder exist, and provides two services that live as
 * long as the application. RegisterTypes goes through the folder one subfolder at a time and also
 * adds a check of assets, while InstallGlobal fills the scope that it is given. Both are functions
 * without state, reached through the pointers in the Module struct. A new component of this folder
 * has to join the matching list for this module to register it.
 */
#include "client/utils/module.h"

#include "client/utils/animation/animator_helpers.h"
#include "client/utils/animation/awaitable_state.h"
#include "client/utils/animation/scale_pulsator.h"
#include "client/utils/audio/audio_link_manager.h"
#include "client/utils/audio/play_audio.h"
#include "client/utils/audio/play_music.h"
#include "client/utils/audio/sound_manager.h"
#include "client/utils/data/build_info_asset.h"
#include "client/utils/particles/pooled_particle_system.h"
#include "client/utils/pools/object_pool.h"
#include "client/utils/scene/auto_initializable.h"
#include "client/utils/scene/identifiable_asset.h"
#include "client/utils/scene/screen_timeout_manager.h"
#include "client/utils/spare/camera_shake.h"
#include "client/utils/spare/particle_helpers.h"
#include "client/utils/spare/position_shake.h"
#include "client/utils/spare/scene_util.h"
#include "client/utils/spare/simple_animations.h"
#include "client/utils/spare/small_components.h"
#include "client/utils/spare/update_managers.h"
#include "platform/container/scope.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/component_type.h"
#include "platform/scene/validation.h"

namespace client {

using platform::RegisterComponents;
using platform::RegisterTypes;

// InstallRun isn't named here, so it keeps the empty default of the struct, and this module adds
// nothing to a run. The lambdas must not capture anything, or they would no longer convert to the
// struct's function pointers. `rotation::CameraShake` and `CameraShake` in the last list are two
// different types.
extern const Module UtilsModule = {
    .RegisterTypes{[] {
      // animation/
      RegisterTypes<AnimatorOneBehaviourAwaitableStateMachineBehaviour, StartAnimationFromBehaviour>();
      RegisterMarks<AnimatorOneBehaviourAwaitableStateMachineBehaviour>("");
      RegisterComponents<EnableAwareAnimator, SkeletonResetOnEnable, ScalePulsator>();

      // audio/
      RegisterTypes<AudioLinkData, AudioClipFxPackContainer>();
      RegisterComponents<SoundManager, OneShotAudioSource, PlayAudioOnEnable, PlayAudioOnButtonClick,
                         PlayAudioOnPointerDown, PlayMusic>();

      // data/
      RegisterTypes<BuildInfoAsset>();

      // particles/
      RegisterComponents<PooledUiParticleSystem, PooledParticleSystem>();

      // pools/
      RegisterComponents<SimplePoolableObject>();

      // scene/
      RegisterComponents<AutoInitializableMonoInstaller, AutoInitializeableMonoTest, ScreenTimeoutManager>();
      // One call covers all loaded assets of this type, because an id can only be judged unique by
      // comparing it with the others.
      platform::AddAssetCheck(&IdentifiableAsset::CheckAll);

      // spare/
      RegisterComponents<rotation::CameraShake, CameraShake, ParticleSystemAutoplay, ParticleSystemCallback,
                         LoadSceneAdditiveIfNotLoaded, ChildAwareButton, RenderQueueModifier, ScrollRectAutoReset,
                         DisableChildrenOnRuntime, PendulumAnimationController, BounceAnimationController,
                         PulseAnimationController, Rotator, RotatorController, Tilter, TilterController, TilterAnimator,
                         RandomPointsInCircleProvider, PreUpdateManager, PostUpdateManager, UpdateManager>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      global.Register<platform::SignalBus>();
      global.Register<AudioLinkManager>();
    }},
};

}  // namespace client
