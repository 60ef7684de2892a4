// The common base of buttons, toggles, sliders and input fields. They can be disabled, and they show their state. By
// default they do this by shading a graphic, moving a part down, and showing or hiding nodes.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "platform/drawing/color.h"
#include "platform/ui/input/pointer.h"

namespace platform {

class AudioClip;
class Graphic;

enum class WidgetState : std::uint8_t { Normal, Highlighted, Pressed, Selected, Disabled };

class Widget : public Component, public IPointerHandler {
 public:
  // Depends on the widget's own setting and on the canvas groups above it.
  bool IsInteractable() const override;
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  // The button looks and sounds disabled, but can still be clicked, so that it can explain what is missing.
  void SetRefusing(bool isRefusing);

  WidgetState State() const;
  Color ColorOf(WidgetState state) const;
  float FadeDuration() const { return _fadeDuration; }

  // Raised when a press starts, even if it doesn't become a click.
  Event<> Pressed;
  Event<WidgetState> StateChanged;

  void OnFieldsChanged() override { ShowState(); }
  static void Describe(Description<Widget>& type);

 protected:
  // `isInstant` is true if the widget has just appeared.
  virtual void OnStateChanged(WidgetState state, bool isInstant);
  virtual bool IsSelected() const { return false; }

  void OnEnable() override;
  void LateUpdate() override { ShowState(); }
  void OnDisable() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerHover(bool isOver) override { _isHovered = isOver; }

 private:
  void ShowState();

  bool _interactable = true;
  bool _isRefusing = false;
  Weak<Graphic> _target;
  Color _normal;
  Color _highlighted;
  Color _pressed{0.85f, 0.85f, 0.85f, 1};
  Color _selected;
  Color _disabled{0.7f, 0.7f, 0.7f, 1};
  std::string _disabledTint;  // for everything in the widget
  float _fadeDuration = 0.08f;
  Weak<Node> _face;
  float _sink = 8;
  Ref<const AudioClip> _sound;  // played when the widget is pressed
  std::vector<Weak<Node>> _whenEnabled;
  std::vector<Weak<Node>> _whenDisabled;
  std::vector<Weak<Node>> _whenPressed;

  bool _isHeld = false;
  bool _isHovered = false;
  float _sunk = 0;
  std::optional<WidgetState> _shown;
};

}  // namespace platform
