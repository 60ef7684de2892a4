// Tweens for the position, scale and rotation of a node. Each starts with the node's values at its first step, and has
// the node as its target.
#pragma once

#include "platform/motion/tween.h"

namespace platform {

class Node;

struct PunchShape {
  float Seconds = 0.3f;
  int Vibrato = 10;
  float Elasticity = 1;
};

Tween TweenPosition(Node& node, Vector2 onScreen, float seconds);
Tween TweenLocalPosition(Node& node, Vector2 position, float seconds);
Tween TweenAnchoredPosition(Node& node, Vector2 position, float seconds);
Tween TweenScale(Node& node, Vector3 scale, float seconds);
// These don't change the other axis.
Tween TweenScaleX(Node& node, float scale, float seconds);
Tween TweenScaleY(Node& node, float scale, float seconds);
// Uses the whole angle: from 0 to 720 are two full turns.
Tween TweenRotation(Node& node, Vector3 degrees, float seconds);
// Is added to other rotations that happen at the same time.
Tween TweenRotationBy(Node& node, Vector3 degrees, float seconds);
// Rotates by this angle and swings back to the original rotation.
Tween PunchRotation(Node& node, Vector3 degrees, PunchShape shape);

}  // namespace platform
