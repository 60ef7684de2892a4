/*
 * Shows a sheet with a title, a subject and one button for each choice, and reports the index of
 * the clicked button through _choice. The sheet lives as long as this object; a text field appears
 * only after AskFor.
 */
#include "sandbox/services/sheet.h"

#include "platform/scene/scenes.h"
#include "platform/scene/template.h"
#include "platform/ui/input/button.h"
#include "platform/ui/input/input_field.h"
#include "platform/ui/label.h"

namespace sandbox {

Sheet::Sheet(std::string title, std::string subject, const std::vector<std::string>& choices)
    : _root(
          platform::Template<>("sandbox/sheet").Instantiate(platform::Node::World(), platform::TheScenes().Global())) {
  Write("title", std::move(title));
  Write("subject", std::move(subject));
  for (std::size_t i = 0; i < choices.size(); ++i) {
    platform::Button& button =
        platform::Template<platform::Button>("sandbox/choice").Instantiate(*_root->Find("choices"));
    button.GetNode().GetInChildren<platform::Label>()->SetText(choices[i]);
    // The handler uses this object, so it must not outlive it. It is tied to the time until the
    // root is disabled.
    button.Clicked.Add([this, i] { _choice.Give(i); }).AddTo(_root->UntilDisabled());
  }
}

Sheet::~Sheet() {
  if (!_root) return;
  // Disabling comes first, because it ends the buttons' handlers before the nodes are destroyed.
  _root->SetActive(false);
  _root->Destroy();
}

void Sheet::AskFor(std::string placeholder) {
  Write("placeholder", std::move(placeholder));
  _root->Find("typed")->SetActive(true);
}

const std::string& Sheet::Typed() const { return _root->Find("typed")->Get<platform::InputField>()->Text(); }

void Sheet::Write(const char* label, std::string text) {
  _root->Find(label)->Get<platform::Label>()->SetText(std::move(text));
}

}  // namespace sandbox
