// Components that change how all graphics below their node are drawn and tapped.
#pragma once

#include <string>

#include "platform/core/described.h"
#include "platform/drawing/stamp.h"
#include "platform/scene/component.h"

namespace platform {

class Canvas;
struct Tint;

// What a node's graphics inherit.
struct DrawState {
  int Order = 0;
  float Opacity = 1;
  Rect Clip = Stamp::Everywhere;
  Rect Unfaded = Stamp::Everywhere;
  const platform::Tint* Tint = nullptr;
  bool TakesTaps = true;
  bool IsShown = true;
  const Canvas* CameraCanvas = nullptr;  // the nearest that names a camera
};

class DrawModifier : public Component {
 public:
  // Also while it is disabled. `own` is for its node's graphics, `below` for the descendants'.
  virtual void Modify(DrawState& own, DrawState& below) const = 0;
};

// Higher orders are drawn over lower ones, across all scenes; within one order the tree decides. A canvas with an order
// of its own also escapes the masks above it. Disabled, it hides all that is on it.
class Canvas final : public DrawModifier {
 public:
  Canvas() = default;
  // For what is in sight already, and hears at once.
  explicit Canvas(std::optional<int> order) : _order(order), _deaf(0) {}

  // The outermost one at or above the node.
  static Ptr<Canvas> RootOf(const Node& node);

  // Absent: that of the canvas above.
  std::optional<int> Order() const { return _order; }
  void SetOrder(std::optional<int> order) { _order = order; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  const std::string& CameraName() const { return _camera; }
  // Whether one at or above the node is still deaf: a finger that comes down there now was on its way before the player
  // could see what has come up.
  static bool IsDeafAt(const Node& node, float whenLastAnswered);

  void Modify(DrawState& own, DrawState& below) const override;
  static void Describe(Description<Canvas>& type);

 private:
  void OnEnable() override;

  std::optional<int> _order;
  std::string _camera;
  bool _takesTaps = true;
  float _deaf = 0.35f;     // seconds after it has come up
  float _deafUnasked = 0;  // if the player has not asked for it, and this is longer
  float _cameUp = 0;       // by the real clock
};

// A switch over the canvases that name it, in whichever scene: once awake, it hides them while it is disabled or
// inactive.
class Camera final : public Component {
 public:
  static bool IsSwitchedOff(std::string_view name);
  static bool IsAnySwitchedOff();

  const std::string& Name() const { return _name; }

  static void Describe(Description<Camera>& type);

 private:
  void Awake() override;

  std::string _name;
};

class CanvasGroup final : public DrawModifier {
 public:
  // False if a group at or above the node forbids it.
  static bool AllowsInteraction(const Node& node);

  // At 0 its graphics still take taps.
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = std::clamp(alpha, 0.0f, 1.0f); }
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  // False lets taps through to what lies behind.
  bool TakesTaps() const { return _takesTaps; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  // One of assets/styles/tints.yaml, over all of its pictures and texts; empty for none. The innermost counts.
  void SetTint(std::string name) { _tint = std::move(name); }

  void Modify(DrawState& own, DrawState& below) const override;
  void Check(Problems& problems) const override;
  static void Describe(Description<CanvasGroup>& type);

 private:
  float _alpha = 1;
  std::string _tint;
  bool _interactable = true;
  bool _takesTaps = true;
};

// Its node's descendants are seen and tapped only inside the upright rectangle round the node.
class Mask final : public DrawModifier {
 public:
  const Insets& Padding() const { return _padding; }
  void SetPadding(const Insets& padding) { _padding = padding; }
  // How far inside its upper and lower edges they begin to fade.
  void SetFade(float above, float below) { _fade = {0, above, 0, below}; }

  void Modify(DrawState& own, DrawState& below) const override;
  static void Describe(Description<Mask>& type);

 private:
  Insets _padding;
  Rect _opening{0, 0, 1, 1};  // as fractions of the node, for clips that reveal it
  Insets _fade;
};

}  // namespace platform
