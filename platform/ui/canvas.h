// Components that change how all graphics below their node are drawn and tapped.
#pragma once

#include <string>

#include "platform/core/described.h"
#include "platform/drawing/stamp.h"
#include "platform/scene/component.h"

namespace platform {

class Canvas;
struct Tint;

// The settings that the graphics of a node inherit from its ancestors.
struct DrawState {
  int Order = 0;
  float Opacity = 1;
  Rect Clip = Stamp::Everywhere;
  Rect Unfaded = Stamp::Everywhere;
  const platform::Tint* Tint = nullptr;
  bool TakesTaps = true;
  bool IsShown = true;
  const Canvas* CameraCanvas = nullptr;  // the nearest canvas with a camera
};

class DrawModifier : public Component {
 public:
  // Also called while the component is disabled. `own` is for the graphics of its node, and `below` for those of the
  // descendants.
  virtual void Modify(DrawState& own, DrawState& below) const = 0;
};

// Canvases with a higher order are drawn on top of those with a lower one, in all scenes. If the order is equal, the
// position in the tree counts. A canvas with its own order is not affected by masks above it. If it is disabled,
// everything on it is hidden.
class Canvas final : public DrawModifier {
 public:
  Canvas() = default;
  // For a canvas that is already visible, and so accepts taps at once.
  explicit Canvas(std::optional<int> order) : _order(order), _deaf(0) {}

  // Returns the outermost canvas at the node or above it.
  static Ptr<Canvas> RootOf(const Node& node);

  // If it is absent, the order of the canvas above is used.
  std::optional<int> Order() const { return _order; }
  void SetOrder(std::optional<int> order) { _order = order; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  const std::string& CameraName() const { return _camera; }
  // Whether a canvas at the node or above it still ignores taps, because it has only just appeared. The player may have
  // started such a tap before seeing it.
  static bool IsDeafAt(const Node& node, float whenLastAnswered);

  void Modify(DrawState& own, DrawState& below) const override;
  static void Describe(Description<Canvas>& type);

 private:
  void OnEnable() override;

  std::optional<int> _order;
  std::string _camera;
  bool _takesTaps = true;
  float _deaf = 0.35f;     // for this many seconds after it has appeared, it ignores taps
  float _deafUnasked = 0;  // the same, if the player has not caused it to appear; the longer time counts
  float _cameUp = 0;       // when it appeared, on the real clock
};

// Shows and hides the canvases that name it, in all scenes. After it has been active once, they are hidden while it is
// disabled or inactive.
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
  // Returns false if a group at the node or above it is not interactable.
  static bool AllowsInteraction(const Node& node);

  // With 0, its graphics are invisible and taps go through them.
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = std::clamp(alpha, 0.0f, 1.0f); }
  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  // If false, taps reach what is behind it.
  bool TakesTaps() const { return _takesTaps; }
  void SetTakesTaps(bool takesTaps) { _takesTaps = takesTaps; }
  // The name of a tint in assets/styles/tints.yaml for all pictures and texts in the group. Empty for none. The
  // innermost tint is used.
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

// The descendants of its node are visible, and can be tapped, only inside the smallest upright rectangle that contains
// the node.
class Mask final : public DrawModifier {
 public:
  const Insets& Padding() const { return _padding; }
  void SetPadding(const Insets& padding) { _padding = padding; }
  // The distance from the upper and lower edges at which the content starts to fade.
  void SetFade(float above, float below) { _fade = {0, above, 0, below}; }

  void Modify(DrawState& own, DrawState& below) const override;
  static void Describe(Description<Mask>& type);

 private:
  Insets _padding;
  Rect _opening{0, 0, 1, 1};  // as fractions of the node, for clips that uncover it
  Insets _fade;
};

}  // namespace platform
