/*
 * Builds the tweens with which leaves move items. AnimateMove works out the end point from the
 * target and the item's size, AnimateMoveBack uses the stored original position, and both pass
 * their tween to SetupTween, which adds game time and ease and returns the task to wait for.
 */
#include "client/run/animation/move_helper.h"

#include <cmath>

#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/game_time.h"
#include "platform/core/log.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/format.h"

namespace client {

using namespace platform;

void AnimationParams::Describe(Description<AnimationParams>& type) {
  type.Members<&AnimationParams::Duration, &AnimationParams::Ease>().Tagged(Shorthand{"Duration"});
}

Task<> SetupTween(const Tween& tween, const TweenEase& ease) {
  return GameTime::UseGameTimeScale(tween).SetEase(ease).Wait();
}

Task<> AnimateMove(const AnimatedEntity& from, Vector2 toPosition, const AnimationParams& params,
                   float relativeDistanceFromTarget, Vector2 absoluteDistanceFromTarget) {
  if (from.EntityType != engine::EntityType::Symbol) {
    // The message doesn't stop the move; the item is still animated.
    Log::Error(Format("Moving from entity type {0}, currently only allowed from Symbol", from.EntityType));
  }
  // Nothing here suspends, so `from` and `params` are read before the call returns and needn't
  // outlive it.
  Node& node = from.Transform();
  const Vector2 size = GetWorldSpaceSize(node), way = toPosition - node.Position();
  // Each axis is shortened against its own direction. With a size of 100, a way of 300 and a
  // relative distance of 0.5, the item stops after 250; with a way of -300, after -250.
  for (const int axis : {0, 1}) {
    // Ignores distances below 1, because the positions of cells in one row or column differ by rounding.
    if (std::abs(way[axis]) > 1) toPosition[axis] -= std::copysign(size[axis], way[axis]) * relativeDistanceFromTarget;
  }
  // The absolute distance is added whatever the direction of the move: {0, 0.5} with a height of
  // 100 adds 50 to Y.
  return SetupTween(TweenPosition(node, toPosition + size * absoluteDistanceFromTarget, params.Duration), params.Ease);
}

Task<> AnimateMoveBack(const AnimatedEntity& from, const AnimationParams& params) {
  return SetupTween(TweenPosition(from.Transform(), from.OriginalPosition, params.Duration), params.Ease);
}

}  // namespace client
