// Modal panels that code shows and awaits. A window stays in its scene and is used again and again.
//
//   if (co_await GenericWindowsController::instance()->ConfirmWindow().Show(question, title, yes)) …
//
// A show while it is shown is refused. One during the fade-in shares the answer, and one during the fade-out waits its
// turn. A window whose scene closes gives no answer.
#pragma once

#include <optional>

#include "client/ui/fader/ui_fader.h"

namespace platform {
class Button;
}

namespace client {

class TaskWindow : public platform::Component {
 public:
  platform::Ptr<UiFader> Fader() const { return _fader; }

  // Ends when the window has hidden.
  platform::Task<> Show() { return ShowUntil(_completionSource); }
  platform::Task<> Hide();
  void HideImmediate();
  // Does nothing while it fades.
  void OnClickedClose();

  static void Describe(platform::Description<TaskWindow>& type);

 protected:
  // Whoever overrides it calls it.
  void Awake() override;
  virtual void HandleShowWhenShowing() {}
  // In every hide, before the panel is switched off.
  virtual void HideInternal() {}

  bool IsShown() const { return _canClose; }
  platform::Task<> WaitWhileHiding();

  template <class T>
  platform::Task<T> ShowUntil(std::optional<platform::TaskSource<T>>& source) {
    co_await WaitWhileHiding();
    if (RefusesShow()) co_return T();
    if (!source) source = platform::TaskSource<T>::OpenEnded();
    const platform::Task<T> hidden = source->Task();
    co_await ShowPanel();
    co_return co_await hidden;
  }

 private:
  bool RefusesShow();
  platform::Task<> ShowPanel();
  platform::Task<> HidePanel(bool isImmediate);

  platform::Weak<platform::Node> _view;
  platform::Weak<platform::Button> _closeButton;
  platform::Weak<UiFader> _fader;

  std::optional<platform::TaskSource<>> _completionSource;
  std::optional<platform::TaskSource<>> _hiding;
  bool _canClose = false;
};

// A refused show answers T(). A hide for which the subclass has no answer cancels the show.
template <class T>
class ResultTaskWindow : public TaskWindow {
 public:
  platform::Task<T> Show() { return ShowUntil(CompletionSource); }

 protected:
  void HideInternal() override {
    if (auto source = std::exchange(CompletionSource, std::nullopt)) source->Cancel();
  }

  std::optional<platform::TaskSource<T>> CompletionSource;
};

class YesCancelTaskWindow : public ResultTaskWindow<bool> {
 public:
  // Also while it fades in.
  virtual void OnYesButtonClicked();
  void SetYesOptionEnabled(bool isEnabled);

  static void Describe(platform::Description<YesCancelTaskWindow>& type);

 protected:
  void Awake() override;
  void HideInternal() override;

  platform::Weak<platform::Button> _yesButton;
  bool _result = false;  // what the next hide answers
};

}  // namespace client
