// Is clicked when the pointer is released over it. Its authored reactions come first, then its listeners, in order.
#pragma once

#include <vector>

#include "platform/ui/input/widget.h"

namespace platform {

struct Operation;
struct Yaml;
class YamlReader;

// A named operation of a component, as a file calls it: "Lamp.Toggle" for the nearest Lamp, or "attic.Lamp.Toggle".
class Reaction {
 public:
  // Nothing, if the component has been destroyed.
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

// A button that is on or off. Clicked tells of the player's changes only.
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
