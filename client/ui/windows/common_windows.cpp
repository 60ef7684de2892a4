/*
 * Puts the caller's texts into a shared confirmation window, waits for the answer, and empties the
 * texts again when the window closes.
 */
#include "client/ui/windows/common_windows.h"

#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

void GenericConfirmWindow::Describe(Description<GenericConfirmWindow>& type) {
  type.Base<YesCancelTaskWindow>()
      .Members<&GenericConfirmWindow::_title, &GenericConfirmWindow::_question, &GenericConfirmWindow::_confirmText>();
}

// The wait must come before the texts are set. A fade-out that is still running ends with
// HideInternal, which would empty the labels of the new question.
Task<bool> GenericConfirmWindow::Show(std::string question, std::string title, std::string confirmText) {
  co_await WaitWhileHiding();
  // Changes the texts only if the window isn't open. Otherwise this call will be refused, and must not change the
  // present question.
  if (!IsShown()) SetTexts(std::move(question), std::move(title), std::move(confirmText));
  co_return co_await YesCancelTaskWindow::Show();
}

// The base method must still be called, because it completes the task that the caller of Show is
// waiting for.
void GenericConfirmWindow::HideInternal() {
  SetTexts({}, {}, {});
  YesCancelTaskWindow::HideInternal();
}

void GenericConfirmWindow::SetTexts(std::string question, std::string title, std::string confirmText) {
  // The window may have been destroyed during the wait in Show, and its labels with it.
  if (IsDestroyed()) return;
  _title->SetText(std::move(title));
  _question->SetText(std::move(question));
  _confirmText->SetText(std::move(confirmText));
}

void GenericWindowsController::Describe(Description<GenericWindowsController>& type) {
  type.Base<SingletonBase>().Members<&GenericWindowsController::_genericConfirmWindow>();
}

}  // namespace client
