// A popup whose contents never change. Any of its buttons closes it.
#pragma once

#include <vector>

#include "client/ui/controllers/controller.h"
#include "client/utils/reactive/reactive_action.h"

namespace client {

// Only reports that a close button was tapped. Whoever observes CloseClicked has to do the
// closing.
class DisplayStaticInfoView : public View<> {
 public:
  // Carries no value, so observers can't tell which button it was.
  platform::Observable<> CloseClicked() const { return _closeClicked; }
  platform::Task<> Activate() override;

  static void Describe(platform::Description<DisplayStaticInfoView>& type);

 private:
  std::vector<platform::Weak<platform::Button>> _closeButtons;
  ReactiveAction _closeClicked;
};

// Deactivates itself when its view reports a tap. Derived classes can override OnCloseClicked to
// do something else instead.
class DisplayStaticInfoController : public MonoController<DisplayStaticInfoView> {
 protected:
  platform::Task<> ActivateInternal() override;
  virtual void OnCloseClicked() { Deactivate().Forget(); }
};

}  // namespace client
