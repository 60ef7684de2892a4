// A line of text that the player can type. A tap selects it for the keyboard. Enter, the back key or a tap elsewhere
// ends this.
#pragma once

#include <string>

#include "platform/ui/input/widget.h"

namespace platform {

class Label;

class InputField : public Widget {
 public:
  const std::string& Text() const { return _text; }
  // The text is cut to the character limit, which counts code points.
  void SetText(std::string text);

  bool IsFocused() const { return static_cast<bool>(_typing); }
  void Focus();
  void Unfocus();

  Event<const std::string&> ValueChanged;
  // Raised when the player presses Enter.
  Event<const std::string&> Submitted;
  Event<const std::string&> EditEnded;

  static void Describe(Description<InputField>& type);

 protected:
  void Awake() override { ShowText(); }
  void OnDisable() override;
  void OnPointerClick(const PointerEvent&) override { Focus(); }
  bool IsSelected() const override { return IsFocused(); }

 private:
  void Hear(const WindowEvent& event);
  void ShowText();

  Weak<Label> _label;
  Weak<Node> _placeholder;
  std::string _text;
  bool _isMasked = false;
  int _characterLimit = 0;  // 0 means no limit
  Subscription _typing;
};

}  // namespace platform
