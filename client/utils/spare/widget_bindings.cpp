/*
 * Turns the state of resources and gates into calls of SetInteractable, and the text of an input
 * field into a stream. The three functions for widgets share SwitchOf as their last step.
 */
#include "client/utils/spare/widget_bindings.h"

#include "client/utils/data/shared_resource_access.h"
#include "client/utils/data/single_execution_gate.h"
#include "platform/ui/input/input_field.h"

namespace client {

using platform::Observable;
using platform::Subscription;
using platform::Widget;

namespace {

// Holds the widget weakly, so a value that comes after the widget is gone does nothing.
auto SwitchOf(platform::Weak<Widget> widget) {
  return [widget](bool isInteractable) {
    if (widget) widget->SetInteractable(isInteractable);
  };
}

}  // namespace

Subscription BindIsInteractable(Widget& widget, const SharedResourceAccess& access) {
  return access.OnSharedResourceAccessStatusChange().Select(std::logical_not()).Subscribe(SwitchOf(widget));
}

Subscription BindIsInteractable(Widget& widget, const SharedResourceAccess& access,
                                const Observable<bool>& isAllowedStream) {
  const auto isUsable = [](bool isLocked, bool isAllowed) { return !isLocked && isAllowed; };
  return CombineLatest(isUsable, access.OnSharedResourceAccessStatusChange(), isAllowedStream)
      .Subscribe(SwitchOf(widget));
}

Subscription DisableButtonUntilGateReleased(const SingleExecutionGate& gate, Widget& button) {
  const auto set = SwitchOf(button);
  // The first false isn't passed on but completes the stream, and the completion enables the
  // button.
  return gate.ObserveIsAcquired().TakeWhile(std::identity()).Subscribe([set] { set(false); }, [set] { set(true); });
}

Observable<std::string> OnValueChangedAsObservable(platform::InputField& inputField) {
  // The property holds the field and not its text, so the text is read when someone subscribes. A
  // field that is gone by then is skipped.
  const auto now = platform::ReactiveProperty<platform::Weak<platform::InputField>>(inputField)
                       .Where([](const auto& field) { return static_cast<bool>(field); })
                       .Select([](const auto& field) { return field->Text(); });
  return now.Merge(inputField.ValueChanged.AsObservable());
}

}  // namespace client
