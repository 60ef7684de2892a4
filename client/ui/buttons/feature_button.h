// The base for a button that opens a feature's window, and wears the number of rewards that wait there. It stands on a
// `use: feature_button`. While its window is open it opens no other.
#pragma once

#include "client/ui/states/state_animator.h"
#include "client/ui/text/text.h"
#include "platform/ui/input/button.h"

namespace client {

class FeatureButton : public platform::Component {
 public:
  static void Describe(platform::Description<FeatureButton>& type);

 protected:
  // Ends when the window has closed, or covers the button.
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
