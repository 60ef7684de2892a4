// An action of the player, as an observable. A view has one for each action, connects it to its buttons, and returns it
// as an Observable:
//
//   _pay.ExecuteWhenButtonClicked(*_payButton).AddTo(UntilDestroyed());
//   co_await AwaitFirstValue(view.Pay());
#pragma once

#include <span>

#include "platform/core/weak.h"
#include "platform/reactive/subject.h"

namespace platform {
class Button;
}

namespace client {

class ReactiveAction final : public platform::Subject<> {
 public:
  void Execute() { OnNext(); }

  // The subscription may exist longer than the action.
  platform::Subscription ExecuteWhenButtonClicked(platform::Button& button);
  // Logs absent buttons and leaves them out.
  platform::Subscription ExecuteWhenAnyButtonClicked(std::span<const platform::Weak<platform::Button>> buttons);
};

}  // namespace client
