/*
 * Builds the tweens that change a node's position, scale or rotation. Most hand TweenTo a getter,
 * a setter and an end value. The relative rotation and the punch need their own step functions,
 * which hold the node by reference. They therefore set the node as target, so that the tween ends
 * without another step once the node is gone.
 */
#include "platform/motion/node_tweens.h"

#include "platform/scene/node.h"

namespace platform {
namespace {

Tween TweenScaleAlong(float Vector3::* axis, Node& node, float to, float seconds) {
  // Reads the whole scale again at each step, so that tweens of X and Y can run together without
  // undoing each other.
  const auto set = [axis](Node& target, float value) {
    Vector3 scale = target.LocalScale();
    scale.*axis = value;
    target.SetLocalScale(scale);
  };
  return TweenTo(node, [axis](Node& target) { return target.LocalScale().*axis; }, set, to, seconds);
}

}  // namespace

Tween TweenPosition(Node& node, Vector2 onScreen, float seconds) {
  return TweenTo(node, &Node::Position, &Node::SetPosition, onScreen, seconds);
}

Tween TweenLocalPosition(Node& node, Vector2 position, float seconds) {
  return TweenTo(node, &Node::LocalPosition, &Node::SetLocalPosition, position, seconds);
}

Tween TweenAnchoredPosition(Node& node, Vector2 position, float seconds) {
  return TweenTo(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, position, seconds);
}

Tween TweenScale(Node& node, Vector3 scale, float seconds) {
  return TweenTo(node, &Node::LocalScale, &Node::SetLocalScale, scale, seconds);
}

Tween TweenScaleX(Node& node, float scale, float seconds) { return TweenScaleAlong(&Vector3::X, node, scale, seconds); }

Tween TweenScaleY(Node& node, float scale, float seconds) { return TweenScaleAlong(&Vector3::Y, node, scale, seconds); }

Tween TweenRotation(Node& node, Vector3 degrees, float seconds) {
  return TweenTo(node, &Node::LocalRotation, &Node::SetLocalRotation, degrees, seconds);
}

Tween TweenRotationBy(Node& node, Vector3 degrees, float seconds) {
  // Adds the change since the previous step. For 90 degrees, progress 0.25 and then 0.75 adds 22.5
  // and then 45.
  const auto step = [&node, degrees, before = 0.0f](float progress) mutable {
    node.SetLocalRotation(node.LocalRotation() + degrees * (progress - std::exchange(before, progress)));
  };
  return Tween(seconds, step).SetTarget(node);
}

Tween PunchRotation(Node& node, Vector3 degrees, PunchShape shape) {
  const auto step = [=, &node, rest = std::optional<Vector3>()](float progress) mutable {
    if (!rest) rest = node.LocalRotation();
    node.SetLocalRotation(*rest + degrees * Punch(progress, shape.Seconds, shape.Vibrato, shape.Elasticity));
  };
  // Punch already eases each swing, so another ease here would distort their timing.
  return Tween(shape.Seconds, step).SetEase(Ease::Linear).SetTarget(node);
}

}  // namespace platform
