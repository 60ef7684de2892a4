#include "client/ui/overlays/tutorial_bubble.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/device/input.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

namespace {

Task<> WaitSeconds(float seconds, bool isRealTime, CancellationToken token) {
  return Application::Loop().Delay(std::chrono::round<MainLoop::Duration>(std::chrono::duration<float>(seconds)),
                                   isRealTime ? Clock::Real : Clock::Scaled, FramePhase::Update, std::move(token));
}

}  // namespace

void TutorialBubbleController::Describe(Description<TutorialBubbleController>& type) {
  type.Members<&TutorialBubbleController::_tapToContinue, &TutorialBubbleController::_setTimeScaleToZero,
               &TutorialBubbleController::_delayInSecondsTillClose>()
      .Tagged(Optional{"_tapToContinue"});
}

Task<> TutorialBubbleController::ActivateInternal() {
  MainLoop& loop = Application::Loop();
  const CancellationToken destroyed = DestroyToken();
  Hold freeze;
  if (_setTimeScaleToZero) {
    loop.SetTimeScale(0);
    freeze = Hold([&loop] { loop.SetTimeScale(1); });
  }
  std::vector<Task<>> waits;
  if (_tapToContinue) waits.push_back(loop.WaitUntil([this] { return CheckForTap(); }, destroyed));
  if (_delayInSecondsTillClose > 0) {
    waits.push_back(WaitSeconds(_delayInSecondsTillClose, _setTimeScaleToZero, destroyed));
  }
  co_await WhenAll(std::move(waits));
  co_await loop.NextFrame();
}

bool TutorialBubbleController::CheckForTap() const {
  return TheInput().PointerWentDown() && _tapToContinue && _tapToContinue->IsActive();
}

void DelayableAction::Describe(Description<DelayableAction>& type) {
  type.Members<&DelayableAction::_delayInSeconds, &DelayableAction::_ignoreTimeScale>();
}

Task<> DelayableAction::WaitDelay() {
  std::exchange(_cancellationTokenSource, {}).Cancel();
  const CancellationToken token = _cancellationTokenSource.Token();
  try {
    co_await WaitSeconds(_delayInSeconds, _ignoreTimeScale, token);
    co_await InternalPostDelay(token);
  } catch (const CancelledException&) {
    // The component was disabled, or the delay started again.
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

void DelayObjectsSetActive::Describe(Description<DelayObjectsSetActive>& type) {
  type.Base<DelayableAction>()
      .Members<&DelayObjectsSetActive::_disableOnEnable, &DelayObjectsSetActive::_objectsToSetActive>();
}

void DelayObjectsSetActive::OnEnable() {
  DelayableAction::OnEnable();
  if (_disableOnEnable) SetObjectsActive(false);
}

Task<> DelayObjectsSetActive::InternalPostDelay(CancellationToken) {
  SetObjectsActive(true);
  co_return;
}

void DelayObjectsSetActive::SetObjectsActive(bool isActive) {
  for (const Weak<Node>& node : _objectsToSetActive) node->SetActive(isActive);
}

}  // namespace client
