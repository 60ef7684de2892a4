/*
 * Leads a click to the derived class's Open() and keeps the badge in step with a count of rewards,
 * both until the button is destroyed.
 */
#include "client/ui/buttons/feature_button.h"

#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void FeatureButton::Awake() {
  _button->Clicked.Add([this] { OnClicked().Forget(); }).AddTo(UntilDestroyed());
}

// Meant for one call per button: a second would add a subscription, and both would write to the
// same badge.
void FeatureButton::ShowCountOf(const ReadOnlyReactiveProperty<std::int32_t>& rewards) {
  rewards
      .Subscribe([this](std::int32_t count) {
        _badge->SetActive(count > 0);
        GetNode().Get<Animator>()->SetBool("IsQuiet", count == 0);
        _countText->SetText(std::to_string(count));
      })
      .AddTo(UntilDestroyed());
}

Task<> FeatureButton::OnClicked() {
  if (std::exchange(_isOpen, true)) co_return;
  // Clears the flag when the coroutine ends, even if Open() throws. Otherwise the button would
  // ignore taps for good.
  const Hold open([this] { _isOpen = false; });
  co_await Open();
}

void FeatureButton::Describe(Description<FeatureButton>& type) {
  type.Members<&FeatureButton::_button, &FeatureButton::_badge, &FeatureButton::_countText>();
}

}  // namespace client
