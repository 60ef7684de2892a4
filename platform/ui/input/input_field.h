// A line of text that the player types. A tap gives it the keyboard; Enter, the back key or a tap elsewhere takes that.
#pragma once

#include <string>

#include "platform/ui/input/widget.h"

namespace platform {

class Label;

class InputField : public Widget {
 public:
  const std::string& Text() const { return _text; }
  // Cut to the limit, which counts code points.
  void SetText(std::string text);

  bool IsFocused() const { return static_cast<bool>(_typing); }
  void Focus();
  void Unfocus();

  Event<const std::string&> ValueChanged;
  // By Enter.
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
  int _characterLimit = 0;  // none
  Subscription _typing;
};

}  // namespace platform
