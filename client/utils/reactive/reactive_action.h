// Something that the player asks for, as a stream. A view has one for each intent, binds it to its buttons, and hands
// it out as the Observable that it is:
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

  // A binding may outlive the action.
  platform::Subscription ExecuteWhenButtonClicked(platform::Button& button);
  // An absent one is logged and left out.
  platform::Subscription ExecuteWhenAnyButtonClicked(std::span<const platform::Weak<platform::Button>> buttons);
};

}  // namespace client
