/*
 * Displays a popup without a fade-in, reports which of its buttons is tapped, and fades it out
 * when asked.
 */
#include "client/ui/windows/choice_popup.h"

#include "client/ui/fader/ui_fader.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "platform/async/answer.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

void ChoicePopup::Describe(platform::Description<ChoicePopup>& type) {
  type.Base<SceneController>().Members<&ChoicePopup::_fader, &ChoicePopup::_choices>();
}

platform::Task<> ChoicePopup::ActivateInternal() {
  _fader->DisplayImmediate();
  return SceneController::ActivateInternal();
}

// The subscriptions belong to this call, so a tap between two calls isn't remembered. They refer
// to the local choice, and taps is declared after it so that they end first.
platform::Task<std::size_t> ChoicePopup::NextChoice() {
  platform::Answer<std::size_t> choice;
  platform::DisposalList taps;
  for (std::size_t index = 0; index < _choices.size(); ++index) {
    _choices[index]->Clicked.Add([&choice, index] { choice.Give(index); }).AddTo(taps);
  }
  co_return co_await choice.Wait();
}

// The prefix client:: is needed because this method hides the free function of the same name.
platform::Task<> ChoicePopup::RollUp() {
  if (IsDestroyed()) throw platform::ScopeClosed();
  co_await UnlessClosed(client::RollUp(*_fader));
}

}  // namespace client
