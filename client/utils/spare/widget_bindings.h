// Makes widgets follow flags and gates. A binding may outlive its widget.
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

// While nobody holds the resource.
platform::Subscription BindIsInteractable(platform::Widget& widget, const SharedResourceAccess& access);
// And the stream allows it. Until that has said anything, the widget stays as it is.
platform::Subscription BindIsInteractable(platform::Widget& widget, const SharedResourceAccess& access,
                                          const platform::Observable<bool>& isAllowedStream);
// Once: a later holder doesn't disable it again.
platform::Subscription DisableButtonUntilGateReleased(const SingleExecutionGate& gate, platform::Widget& button);

// The text at the time of subscribing, and then each change.
platform::Observable<std::string> OnValueChangedAsObservable(platform::InputField& inputField);

}  // namespace client
