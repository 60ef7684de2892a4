// Base class of buttons that open a feature's window and show the number of rewards that wait there. The node must use
// the template `feature_button`. While the window is open, taps are ignored.
#pragma once

#include "client/ui/states/state_animator.h"
#include "client/ui/text/text.h"
#include "platform/ui/input/button.h"

namespace client {

class FeatureButton : public platform::Component {
 public:
  static void Describe(platform::Description<FeatureButton>& type);

 protected:
  // Must end when the window has closed, or when it covers the button.
  virtual platform::Task<> Open() = 0;
  void ShowCountOf(const platform::ReadOnlyReactiveProperty<std::int32_t>& rewards);
  void SetState(LockedFeature state) const { GetNode().Get<LockedFeaturesStateAnimator>()->SetState(state); }

 private:
  void Awake() override;
  platform::Task<> OnClicked();

  platform::Weak<platform::Button> _button;
  platform::Weak<platform::Node> _badge;
  platform::Weak<AlreadyLocalizedVxText> _countText;
  bool _isOpen = false;
};

}  // namespace client
