// Modal windows that code opens and waits for. A window stays in its scene and is reused.
//
//   if (co_await GenericWindowsController::instance()->ConfirmWindow().Show(question, title, yes)) …
//
// If Show is called while the window is open, it is refused. During the fade-in it shares the answer, and during the
// fade-out it waits. If the window's scene closes, there is no answer.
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

  // Ends when the window is hidden.
  platform::Task<> Show() { return ShowUntil(_completionSource); }
  platform::Task<> Hide();
  void HideImmediate();
  // Does nothing during a fade.
  void OnClickedClose();

  static void Describe(platform::Description<TaskWindow>& type);

 protected:
  // Overrides must call this.
  void Awake() override;
  virtual void HandleShowWhenShowing() {}
  // Called each time the window closes, before its panel is hidden.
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

// If the call is refused, the answer is T(). If the window closes without an answer from the derived class, the call is
// cancelled.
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
  // Also works during the fade-in.
  virtual void OnYesButtonClicked();
  void SetYesOptionEnabled(bool isEnabled);

  static void Describe(platform::Description<YesCancelTaskWindow>& type);

 protected:
  void Awake() override;
  void HideInternal() override;

  platform::Weak<platform::Button> _yesButton;
  bool _result = false;  // the answer when the window closes
};

}  // namespace client
