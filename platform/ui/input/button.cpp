/*
 * Connects clicks to operations that a file names as text. Reaction::Read resolves the text to a
 * component and an operation once, and Button::OnClick runs the results before it raises Clicked.
 * Toggle changes its state first and then continues as a button.
 */
#include "platform/ui/input/button.h"

#include "platform/scene/component_type.h"

namespace platform {

namespace {

// Inactive nodes are searched too. An unknown type name gives null, like a type that isn't found.
Ptr<Component> ComponentNamed(std::string_view name, Node& top) {
  const ComponentType* const type = FindComponentType(name);
  for (const Ptr<Component> component : top.GetAllInChildren<Component>(Inactive::Include)) {
    if (type && FindComponentType(*component) == type) return component;
  }
  return nullptr;
}

}  // namespace

void Reaction::Describe(Description<Reaction>& type) { type.Tagged(ReadBy::Of<&Reaction::Read>()); }

void Reaction::Read(const Yaml& yaml, YamlReader& reader) {
  const std::size_t first = yaml.Text.find('.'), last = yaml.Text.rfind('.');
  if (first == std::string::npos) throw Exception("a reaction is written Component.Operation");
  // "Lamp.Toggle" gives the component "Lamp". In "attic.Lamp.Toggle", the part before the first
  // dot is the place, and the component lies between the first and the last dot.
  const std::size_t begin = first == last ? 0 : first + 1;
  const std::string component = yaml.Text.substr(begin, last - begin), operation = yaml.Text.substr(last + 1);

  Yaml place = yaml;
  place.Text = first == last ? "self" : yaml.Text.substr(0, first);
  Ptr<Node> node = reader.FindNode(place);
  if (!node) return;
  // Only a reaction without a place climbs to the parents, up to and including the top node. With
  // a place, the search stays within that node.
  for (; node && !_target; node = node == reader.Top || first != last ? nullptr : node->Parent()) {
    _target = ComponentNamed(component, *node);
  }
  if (!_target) throw Exception("there is no " + component + " to react");
  _operation = FindOperation(*_target, operation);
  if (!_operation) throw Exception(component + " has no operation \"" + operation + "\"");
}

void Reaction::Run() const {
  if (_target) _operation->Call(*_target);
}

void Button::Describe(Description<Button>& type) {
  type.Base<Widget>().Members<&Button::_onClick>().Tagged(Shorthand{"_onClick"});
}

void Button::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) OnClick();
}

void Button::OnClick() {
  for (const Reaction& reaction : _onClick) RunGuarded([&reaction] { reaction.Run(); });
  Clicked.SafeInvoke();
}

void Toggle::Describe(Description<Toggle>& type) {
  type.Base<Button>().Members<&Toggle::_isOn, &Toggle::_on, &Toggle::_off>();
}

void Toggle::SetIsOn(bool isOn) {
  if (isOn == _isOn) return;
  SetIsOnWithoutNotify(isOn);
  ValueChanged.SafeInvoke(isOn);
}

// Sets the nodes even if the value is the same, because Awake and OnFieldsChanged use it to match
// them to a value that is already stored.
void Toggle::SetIsOnWithoutNotify(bool isOn) {
  _isOn = isOn;
  for (const Weak<Node>& node : _on) node->SetActive(isOn);
  for (const Weak<Node>& node : _off) node->SetActive(!isOn);
}

void Toggle::OnFieldsChanged() {
  Button::OnFieldsChanged();
  SetIsOnWithoutNotify(_isOn);
}

void Toggle::OnClick() {
  // The state changes first, so reactions and Clicked handlers already see the new value, and
  // ValueChanged comes before Clicked.
  SetIsOn(!_isOn);
  Button::OnClick();
}

}  // namespace platform
