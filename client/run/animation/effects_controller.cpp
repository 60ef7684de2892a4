/*
 * Plays pooled particle effects by kind, and sends the item container's animator its hide and show
 * triggers. PlayFx looks up the template for a kind, takes a copy from that template's pool and
 * waits for part of its run; PlayFxAtMousePosition wraps it for callers that can't handle an
 * exception.
 */
#include "client/run/animation/effects_controller.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/particles/pooled_particle_system.h"
#include "client/utils/time/game_time.h"
#include "platform/core/log.h"
#include "platform/device/input.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

Task<> EffectsController::PlayFx(EffectType type, Vector2 position, bool ignoreTimescale, float normalizedWaitTime) {
  if (type == EffectType::None) co_return;
  // Three cases end here without an effect: None is silent, a kind without an entry gives a
  // warning, and an entry with an empty template goes to the crash log.
  const Template<PooledParticleSystem>* const original = _effectTemplates.Find(type);
  if (!original) co_return Log::Warning(Format("Tried to play FX {0}, but it's not mapped in dictionary.", type));
  if (!*original) co_return CrashlyticsBridge::Log(Format("FX key {0} is set to null.", type));
  const auto pool =
      ObjectPool<PooledParticleSystem>::GetOrCreatePool(*original, {.IsUiElement = true, .Container = GetNode()});
  PooledParticleSystem& effect = *pool->Get();
  // The third argument picks the overload: `true` plays in real time, a number gives the game's
  // speed, read once as the effect starts.
  co_await (ignoreTimescale ? effect.Play(position, /*ignoreTimescale=*/true, normalizedWaitTime)
                            : effect.Play(position, GameTime::TimeScale(), normalizedWaitTime));
}

// The last two parameters stand in the opposite order to PlayFx. Since bool and float convert to
// each other, swapped arguments would compile.
Task<> EffectsController::PlayFxAtMousePosition(EffectType type, float normalizedWaitTime, bool ignoreTimescale) {
  try {
    // The await has to stay inside the try block; if the task were returned instead, a failure
    // during the effect would bypass the handler.
    co_await PlayFx(type, TheInput().PointerPosition(), ignoreTimescale, normalizedWaitTime);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

void EffectsController::Describe(Description<EffectsController>& type) {
  type.Base<SingletonBase>().Members<&EffectsController::_effectTemplates>();
}

// The trigger names must match the parameters of the container's animator.
void ItemContainerHideForSymbolAnimation::HideItems() const { _animator->SetTrigger("HideForSymbolAnimation"); }

void ItemContainerHideForSymbolAnimation::UnhideItems() const { _animator->SetTrigger("UnhideForSymbolAnimation"); }

void ItemContainerHideForSymbolAnimation::Describe(Description<ItemContainerHideForSymbolAnimation>& type) {
  type.Members<&ItemContainerHideForSymbolAnimation::_animator>();
}

}  // namespace client
