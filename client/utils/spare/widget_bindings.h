// Enables and disables widgets depending on flags and gates. Subscriptions may exist longer than the widget.
#pragma once

#include <string>

#include "platform/reactive/observable.h"

namespace platform {
class InputField;
class Widget;
}  // namespace platform

namespace client {

class SharedResourceAccess;
class SingleExecutionGate;

// Enabled while the resource isn't held.
platform::Subscription BindIsInteractable(platform::Widget& widget, const SharedResourceAccess& access);
// Enabled while the resource isn't held and the last value of the stream is true. Before its first value, the widget
// doesn't change.
platform::Subscription BindIsInteractable(platform::Widget& widget, const SharedResourceAccess& access,
                                          const platform::Observable<bool>& isAllowedStream);
// Only once: later holders of the gate don't disable the button again.
platform::Subscription DisableButtonUntilGateReleased(const SingleExecutionGate& gate, platform::Widget& button);

// Begins with the text at the time of subscribing.
platform::Observable<std::string> OnValueChangedAsObservable(platform::InputField& inputField);

}  // namespace client
