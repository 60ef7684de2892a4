/*
 * Handles the reports that do more than forward an event: they keep data for subscribers to read,
 * tell the caller whether anybody listens, or run a tutorial step before the game goes on.
 */
#include "client/state/tutorial/tutorial_global_events.h"

#include "platform/scene/node.h"

namespace client {

void TutorialGlobalEvents::OnSpinEnded(platform::Ref<const SlotSpinResult> slotSpinResult) {
  // Stored first, because the event carries no data and its subscribers can read the result here.
  LastSpinResult = std::move(slotSpinResult);
  _spinEnded.OnNext();
}

void TutorialGlobalEvents::OnPickerItemClicked(const platform::Node& image) {
  const platform::Vector2 screen = platform::Node::World().WorldRect().Size();
  // On a screen 1000 wide, an x of 250 becomes 0.25.
  LastPickedItemScreenPosition = {image.Position().X / screen.X, image.Position().Y / screen.Y};
  _pickerPick.OnNext();
}

bool TutorialGlobalEvents::OnPreStageDifficultyModifiersAppear(const platform::Ref<platform::Disposable>& token) {
  // Asked before the event, since a subscriber may leave during the call.
  const bool isAwaited = _preStageDifficultyModifiersAppear.HasObservers();
  _preStageDifficultyModifiersAppear.OnNext(token);
  return isAwaited;
}

platform::Task<> TutorialGlobalEvents::HandleInputStateBeforeMainGameState() {
  // Calls a copy, because the step may end its own hold.
  if (const auto action = _action) co_await action();
}

platform::Hold TutorialGlobalEvents::SetFuncToHandleInputStateBeforeMainGameState(
    std::function<platform::Task<>()> action) {
  _action = std::move(action);
  // The weak reference lets a hold end after the hub is gone.
  return platform::Hold([hub = platform::Weak<TutorialGlobalEvents>(this)] {
    if (hub) hub->_action = nullptr;
  });
}

}  // namespace client
