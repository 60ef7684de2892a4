/*
 * Takes a modal window through fade-in, waiting, fade-out and answer. Two members hold the state:
 * _canClose is true only from the end of the fade-in until hiding begins, and _hiding has a value
 * only while HidePanel runs. HidePanel does the work for each way of closing, and its call to
 * HideInternal lets derived classes give their own answer. The tasks that callers wait for are
 * completed there, after the fade.
 */
#include "client/ui/windows/task_window.h"

#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void TaskWindow::Describe(Description<TaskWindow>& type) {
  type.Members<&TaskWindow::_view, &TaskWindow::_closeButton, &TaskWindow::_fader>()
      .Tagged(Optional{"_closeButton"})
      .Tagged(Optional{"_fader"})
      .Tagged(Operation::Of<&TaskWindow::OnClickedClose>());
}

void TaskWindow::Awake() {
  if (_closeButton) _closeButton->Clicked.Add([this] { OnClickedClose(); }).AddTo(UntilDestroyed());
}

// A call during the fade-out shares the task of the first, so HidePanel doesn't run twice for one
// closing.
Task<> TaskWindow::Hide() { return _hiding ? _hiding->Task() : HidePanel(/*isImmediate=*/false); }

void TaskWindow::HideImmediate() {
  if (!_hiding) return HidePanel(/*isImmediate=*/true).Forget();
  if (_fader) _fader->HideImmediate();
}

void TaskWindow::OnClickedClose() {
  if (_canClose) Hide().Forget();
}

// A loop, because another waiting caller may have continued first, and the window may be hiding
// again.
Task<> TaskWindow::WaitWhileHiding() {
  while (_hiding) co_await _hiding->Task();
}

// Refuses only a window that is fully open. During the fade-in _canClose is still false, so a
// second caller gets through and shares the answer.
bool TaskWindow::RefusesShow() {
  if (IsDestroyed()) throw ScopeClosed();
  if (!_canClose) return false;
  Log::Warning("Trying to show window " + GetNode().Name() + " when already showing", this);
  HandleShowWhenShowing();
  return true;
}

Task<> TaskWindow::ShowPanel() {
  _view->SetActive(true);
  if (_fader) {
    co_await _fader->DisplayAsync(/*isForced=*/true);
  } else {
    GetNode().SetActive(true);
  }
  // Hiding may have begun during the fade-in. The window must not count as open then.
  _canClose = !_hiding;
}

Task<> TaskWindow::HidePanel(bool isImmediate) {
  _canClose = false;
  _hiding.emplace();
  // Frees the window when this coroutine ends, even if the fade fails; otherwise WaitWhileHiding
  // would never end. _hiding is emptied before its task completes, so those who waited find it
  // free.
  const Hold turn([this] { std::exchange(_hiding, std::nullopt)->Complete(); });
  if (_fader && isImmediate) _fader->HideImmediate();
  if (_fader && !isImmediate) co_await _fader->HideAsync();
  HideInternal();
  if (_view) _view->SetActive(false);
  // Emptied first, so that a caller who shows the window again gets a new source and not the
  // completed one.
  if (auto source = std::exchange(_completionSource, std::nullopt)) source->Complete();
}

void YesCancelTaskWindow::Describe(Description<YesCancelTaskWindow>& type) {
  type.Base<TaskWindow>().Members<&YesCancelTaskWindow::_yesButton>().Tagged(Optional{"_yesButton"});
}

void YesCancelTaskWindow::Awake() {
  TaskWindow::Awake();
  if (_yesButton) _yesButton->Clicked.Add([this] { OnYesButtonClicked(); }).AddTo(UntilDestroyed());
}

// Only notes the answer. HideInternal delivers it after the fade-out.
void YesCancelTaskWindow::OnYesButtonClicked() {
  _result = true;
  Hide().Forget();
}

void YesCancelTaskWindow::SetYesOptionEnabled(bool isEnabled) { _yesButton->SetInteractable(isEnabled); }

// Resets the result, so that the next closing without a tap on yes gives false. Doesn't call the
// base method, which would cancel the waiting call instead of answering it.
void YesCancelTaskWindow::HideInternal() {
  const bool result = std::exchange(_result, false);
  if (auto source = std::exchange(CompletionSource, std::nullopt)) source->Complete(result);
}

}  // namespace client
