// Moves and scales animated items. These tweens run in game time, and end early if their item is removed.
#pragma once

#include "client/run/animation/animation_context.h"
#include "platform/motion/tween.h"

namespace client {

// In files, a single number means the duration in seconds.
struct AnimationParams {
  static constexpr float DefaultDuration = 0.3f;

  float Duration = DefaultDuration;
  platform::TweenEase Ease;

  static void Describe(platform::Description<AnimationParams>& type);
};

platform::Task<> SetupTween(const platform::Tween& tween, const platform::TweenEase& ease);

// Both distances are multiples of the item's size. With the relative one, the item stops that far before the target, on
// each axis on which it moves.
platform::Task<> AnimateMove(const AnimatedEntity& from, platform::Vector2 toPosition, const AnimationParams& params,
                             float relativeDistanceFromTarget = 0, platform::Vector2 absoluteDistanceFromTarget = {});
platform::Task<> AnimateMoveBack(const AnimatedEntity& from, const AnimationParams& params);

}  // namespace client
