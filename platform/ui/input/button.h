// A button. It is clicked when the pointer is released over it. The reactions from the file run first, and then the
// handlers in their order.
#pragma once

#include <vector>

#include "platform/ui/input/widget.h"

namespace platform {

struct Operation;
struct Yaml;
class YamlReader;

// An operation of a component that a file names: "Lamp.Toggle" for the nearest Lamp, or "attic.Lamp.Toggle".
class Reaction {
 public:
  // Does nothing if the component has been destroyed.
  void Run() const;

  static void Describe(Description<Reaction>& type);

 private:
  void Read(const Yaml& yaml, YamlReader& reader);

  Weak<Component> _target;
  const Operation* _operation = nullptr;
};

class Button : public Widget {
 public:
  Event<> Clicked;

  static void Describe(Description<Button>& type);

 protected:
  void OnPointerClick(const PointerEvent& event) final;
  virtual void OnClick();

 private:
  std::vector<Reaction> _onClick;
};

// A button that is on or off. Clicked is raised only for changes by the player.
class Toggle : public Button {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);
  void SetIsOnWithoutNotify(bool isOn);

  Event<bool> ValueChanged;

  void OnFieldsChanged() override;
  static void Describe(Description<Toggle>& type);

 protected:
  void Awake() override { SetIsOnWithoutNotify(_isOn); }
  void OnClick() override;

 private:
  bool _isOn = false;
  std::vector<Weak<Node>> _on;
  std::vector<Weak<Node>> _off;
};

}  // namespace platform
