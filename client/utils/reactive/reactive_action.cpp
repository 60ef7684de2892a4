/*
 * Turns button clicks into emissions of the action; the version for several buttons joins their
 * handlers into one subscription.
 */
#include "client/utils/reactive/reactive_action.h"

#include "platform/core/log.h"
#include "platform/ui/input/button.h"

namespace client {

platform::Subscription ReactiveAction::ExecuteWhenButtonClicked(platform::Button& button) {
  // Holds the broadcast behind the action instead of `this`, because the handler may still run
  // after the action is gone.
  return button.Clicked.Add([subscribers = Source().As<platform::detail::Broadcast>()] {
    const platform::Unit click;
    subscribers->Next(&click);
  });
}

platform::Subscription ReactiveAction::ExecuteWhenAnyButtonClicked(
    std::span<const platform::Weak<platform::Button>> buttons) {
  platform::DisposalList bindings;
  for (const platform::Weak<platform::Button>& button : buttons) {
    button ? bindings.Add(ExecuteWhenButtonClicked(*button)) : platform::Log::Error("Button is null");
  }
  return std::move(bindings).AsSubscription();
}

}  // namespace client
