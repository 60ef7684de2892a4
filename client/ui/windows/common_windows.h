// Windows with questions that several screens ask.
#pragma once

#include <string>

#include "client/ui/windows/task_window.h"

namespace platform {
class Label;
}

namespace client {

// Asks a question with texts that are chosen for each call. Show gives true after a tap on yes,
// and false if the window closes in another way or the call is refused.
class GenericConfirmWindow : public YesCancelTaskWindow {
 public:
  // The texts must be translated already.
  virtual platform::Task<bool> Show(std::string question, std::string title, std::string confirmText);

  static void Describe(platform::Description<GenericConfirmWindow>& type);

 private:
  void HideInternal() override;
  void SetTexts(std::string question, std::string title, std::string confirmText);

  platform::Weak<platform::Label> _title;
  platform::Weak<platform::Label> _question;
  platform::Weak<platform::Label> _confirmText;
};

// Gives screens access to the one confirmation window that they share.
class GenericWindowsController final : public VxSingleton<GenericWindowsController> {
 public:
  // There is no check here, so the window must be assigned in the scene and must still exist.
  GenericConfirmWindow& ConfirmWindow() const { return *_genericConfirmWindow; }

  static void Describe(platform::Description<GenericWindowsController>& type);

 private:
  platform::Weak<GenericConfirmWindow> _genericConfirmWindow;
};

}  // namespace client
