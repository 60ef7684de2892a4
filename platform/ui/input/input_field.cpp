/*
 * Edits a line of text from window events and shows it in a label. Focus subscribes to the events,
 * and that subscription is also the focus state. Hear passes typed text through SetText, and
 * Unfocus ends the subscription and reports the final text.
 */
#include "platform/ui/input/input_field.h"

#include "platform/scene/component_type.h"
#include "platform/text/characters.h"
#include "platform/ui/label.h"

namespace platform {

void InputField::Describe(Description<InputField>& type) {
  type.Base<Widget>()
      .Members<&InputField::_label, &InputField::_placeholder, &InputField::_text, &InputField::_isMasked,
               &InputField::_characterLimit>()
      .Tagged(Optional{"_placeholder"});
}

void InputField::SetText(std::string text) {
  // Cutting comes before the comparison: with a limit of 3, typing "d" after "abc" gives "abc"
  // again, so no event is raised.
  if (_characterLimit > 0) text = FirstCodePoints(text, _characterLimit);
  if (text == _text) return;
  _text = text;
  ShowText();
  ValueChanged.SafeInvoke(text);
}

void InputField::Focus() {
  if (IsFocused() || !IsInteractable() || !IsActiveAndEnabled()) return;
  _typing = TheInput().Happened.Add([this](const WindowEvent& event) { Hear(event); });
  ShowText();
}

void InputField::Unfocus() {
  if (!IsFocused()) return;
  // The subscription ends first, so that ShowText leaves out the cursor and an EditEnded handler
  // that calls Unfocus has no effect.
  _typing.Dispose();
  ShowText();
  EditEnded.SafeInvoke(std::string(_text));
}

void InputField::OnDisable() {
  Widget::OnDisable();
  Unfocus();
}

void InputField::Hear(const WindowEvent& event) {
  using enum WindowEvent::Kind;
  if (!IsInteractable() || (event.What == PointerDown && !GetNode().Contains(event.Position))) return Unfocus();
  if (TheInput().IsLocked()) return;
  const Lifetime::Entered entered(*Owner());
  if (event.What == TextTyped) SetText(_text + event.Text);
  if (event.What != KeyDown) return;
  if (event.Key == Key::Backspace) SetText(FirstCodePoints(_text, CodePointsIn(_text) - 1));
  // Submitted is raised while the field is still focused, and EditEnded follows from Unfocus.
  if (event.Key == Key::Enter) Submitted.SafeInvoke(std::string(_text));
  if (event.Key == Key::Enter || event.Key == Key::Back) Unfocus();
}

void InputField::ShowText() {
  std::string shown = _isMasked ? std::string(static_cast<std::size_t>(CodePointsIn(_text)), '*') : _text;
  if (IsFocused()) shown += '|';
  // The cursor counts as shown text, so the placeholder also disappears when an empty field gets
  // the focus.
  if (_placeholder) _placeholder->SetActive(shown.empty());
  _label->SetText(EscapeMarkup(shown));
}

}  // namespace platform
