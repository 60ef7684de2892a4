// Tweens of a node's placement. Each starts from where the node is at its first step, and has the node as its target.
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
// These leave the other axes to others.
Tween TweenScaleX(Node& node, float scale, float seconds);
Tween TweenScaleY(Node& node, float scale, float seconds);
// Through the whole angle: from 0 to 720 is two turns.
Tween TweenRotation(Node& node, Vector3 degrees, float seconds);
// Adds to whatever else turns the node meanwhile.
Tween TweenRotationBy(Node& node, Vector3 degrees, float seconds);
// Out by so much, and back to where it was.
Tween PunchRotation(Node& node, Vector3 degrees, PunchShape shape);

}  // namespace platform
