// What buttons, toggles, sliders and input fields share: they can be switched off, and show the state that they are in.
// By default they do so by shading a graphic, letting a face sink, and showing or hiding nodes.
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
  // Its own switch and those of the canvas groups above it.
  bool IsInteractable() const override;
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  // Looks and sounds switched off, but is clicked all the same, and can say what is missing.
  void SetRefusing(bool isRefusing);

  WidgetState State() const;
  Color ColorOf(WidgetState state) const;
  float FadeDuration() const { return _fadeDuration; }

  // A press has begun, which may or may not become a click.
  Event<> Pressed;
  Event<WidgetState> StateChanged;

  void OnFieldsChanged() override { ShowState(); }
  static void Describe(Description<Widget>& type);

 protected:
  // `isInstant` when it has just appeared.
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
  std::string _disabledTint;  // over everything in it
  float _fadeDuration = 0.08f;
  Weak<Node> _face;
  float _sink = 8;
  Ref<const AudioClip> _sound;  // of a press
  std::vector<Weak<Node>> _whenEnabled;
  std::vector<Weak<Node>> _whenDisabled;
  std::vector<Weak<Node>> _whenPressed;

  bool _isHeld = false;
  bool _isHovered = false;
  float _sunk = 0;
  std::optional<WidgetState> _shown;
};

}  // namespace platform
