// Tweens of animated items: in game time, and over when the item goes.
#pragma once

#include "client/run/animation/animation_context.h"
#include "platform/motion/tween.h"

namespace client {

// Files may write just the seconds.
struct AnimationParams {
  static constexpr float DefaultDuration = 0.3f;

  float Duration = DefaultDuration;
  platform::TweenEase Ease;

  static void Describe(platform::Description<AnimationParams>& type);
};

platform::Task<> SetupTween(const platform::Tween& tween, const platform::TweenEase& ease);

// Both distances are in the item's own sizes. The relative one stops it short, along each axis on which it moves.
platform::Task<> AnimateMove(const AnimatedEntity& from, platform::Vector2 toPosition, const AnimationParams& params,
                             float relativeDistanceFromTarget = 0, platform::Vector2 absoluteDistanceFromTarget = {});
platform::Task<> AnimateMoveBack(const AnimatedEntity& from, const AnimationParams& params);

}  // namespace client
