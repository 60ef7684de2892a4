// The tutorial's speech bubbles, and the hints in them that appear after a delay.
#pragma once

#include "client/ui/controllers/controller.h"

namespace client {

// The task of its activation ends when the bubble is closed: by a tap while its hint is visible, after its delay, or by
// both.
class TutorialBubbleController final : public MonoController<> {
 public:
  static void Describe(platform::Description<TutorialBubbleController>& type);

 private:
  platform::Task<> ActivateInternal() override;
  bool CheckForTap() const;

  platform::Weak<platform::Node> _tapToContinue;
  bool _setTimeScaleToZero = true;
  float _delayInSecondsTillClose = 0;
};

// Does something some time after it is enabled, unless it is disabled before.
class DelayableAction : public platform::Component {
 public:
  // Starts the delay again.
  platform::Task<> WaitDelay();

  static void Describe(platform::Description<DelayableAction>& type);

 protected:
  void OnEnable() override { WaitDelay().Forget(); }
  virtual platform::Task<> InternalPostDelay(platform::CancellationToken token) = 0;
  void OnDisable() override { _cancellationTokenSource.Cancel(); }

 private:
  float _delayInSeconds = 1;
  bool _ignoreTimeScale = true;
  platform::CancellationSource _cancellationTokenSource;
};

class DelayObjectsSetActive final : public DelayableAction {
 public:
  static void Describe(platform::Description<DelayObjectsSetActive>& type);

 private:
  void OnEnable() override;
  platform::Task<> InternalPostDelay(platform::CancellationToken) override;
  void SetObjectsActive(bool isActive);

  bool _disableOnEnable = false;
  std::vector<platform::Weak<platform::Node>> _objectsToSetActive;
};

}  // namespace client
