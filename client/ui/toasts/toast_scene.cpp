/*
 * Plays the queued toasts one at a time. `PlayToastsAppearance` takes a model from the provider's
 * queue, `ToastsController` picks the `ToastUI` of its type, and `Show` moves that through entry,
 * stay and exit. Awaiting each step keeps the toasts from overlapping. Nodes may be destroyed
 * during a wait, so the code checks for that before it touches them again.
 */
#include "client/ui/toasts/toast_scene.h"

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/application.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

namespace {

Task<> ToastPause(float seconds, Clock clock) {
  return Application::Loop().Delay(std::chrono::round<MainLoop::Duration>(std::chrono::duration<float>(seconds)),
                                   clock);
}

}  // namespace

void WipeEffect::Describe(Description<WipeEffect>& type) {
  type.Members<&WipeEffect::_container, &WipeEffect::_positionChange, &WipeEffect::_time>();
}

Task<> WipeEffect::Show(float delay) {
  // Kept from the first showing, so that a wipe that was cut off doesn't shift where the next one
  // starts.
  if (!_startPos) _startPos = _container->AnchoredPosition();
  _container->SetAnchoredPosition(*_startPos);
  co_await ToastPause(delay, Clock::Real);
  if (_container)
    co_await TweenAnchoredPosition(*_container, *_startPos + _positionChange, _time).SetEase(Ease::Linear);
  if (_container) _container->SetAnchoredPosition(*_startPos);
}

void ToastUI::Describe(Description<ToastUI>& type) {
  type.Members<&ToastUI::_type, &ToastUI::_container, &ToastUI::_enterAnimationOffset, &ToastUI::_wipeEffect>().Tagged(
      Optional{"_wipeEffect"});
}

Task<> ToastUI::Show(ToastModel model) {
  if (model.PreAction) RunGuarded(model.PreAction);
  // Read once only, because a showing leaves the container at `entry`. With a rest at y = -50 and
  // the offset 140, a second reading would give 90 and move the toast up.
  if (!_showPosition) _showPosition = _container->AnchoredPosition();
  const Vector2 entry = *_showPosition + _enterAnimationOffset;
  _container->SetAnchoredPosition(entry);
  _container->SetActive(true);
  SetupBeforeShow(model);
  co_await TweenAnchoredPosition(*_container, *_showPosition, ToastModel::AnimationInDuration);
  if (IsDestroyed()) co_return;

  std::vector<Task<>> rest{ToastPause(ToastModel::ShowTime, Clock::Real)};
  if (_wipeEffect) rest.push_back(_wipeEffect->Show(ToastModel::WipeDelay));
  // A fresh source for each stay: a tap during the slide-in cancels the old one and has no effect
  // here.
  _playerCancellationTokenSource = {};
  // Ends after 3 seconds, as the wipe is over by then (0.5 + 0.35 with the default time), or at a
  // tap.
  co_await IgnoreCancellation(AbandonOn(WhenAll(std::move(rest)), _playerCancellationTokenSource.Token()));
  if (IsDestroyed()) co_return;

  co_await TweenAnchoredPosition(*_container, entry, ToastModel::AnimationOurDuration);
  if (IsDestroyed()) co_return;
  _container->SetActive(false);
  co_await ToastPause(0.25f, Clock::Scaled);
}

void ToastUIWithText::Describe(Description<ToastUIWithText>& type) {
  type.Base<ToastUI>().Members<&ToastUIWithText::_icon, &ToastUIWithText::_title, &ToastUIWithText::_text>();
}

void ToastUIWithText::SetupBeforeShow(const ToastModel& model) {
  // Without an image the icon keeps the picture that it has.
  if (!model.Image.empty()) _icon->SetPicture(model.Image);
  _title->SetText(model.Title);
  _text->GetNode().SetActive(!model.Message.empty());
  _text->SetText(model.Message);
}

Task<> ToastsController::SetData(ToastModel data, bool andActivate) {
  co_await MonoController::SetData(data, andActivate);
  if (const Ptr<ToastUI> toast = GetToastUi(data.ToastType)) co_await toast->Show(std::move(data));
}

Ptr<ToastUI> ToastsController::GetToastUi(ToastType toastType) const {
  // Inactive nodes count too, since a toast switches its container off between showings.
  for (const Ptr<ToastUI> toast : GetNode().GetAllInChildren<ToastUI>(Inactive::Include)) {
    if (toast->Type() == toastType) return toast;
  }
  CrashlyticsBridge::LogException(" ToastType " + platform::ToString(toastType) + " not found in dictionary", this);
  return nullptr;
}

void ToastSceneController::Describe(Description<ToastSceneController>& type) {
  type.Base<SceneController>().Members<&ToastSceneController::_toastsController>();
}

Task<> ToastSceneController::PlayToastsAppearance() {
  std::deque<ToastModel>& queue = _needs->Toasts.ToastQueue();
  while (!queue.empty() && !IsDestroyed()) {
    ToastModel toast = std::move(queue.front());
    // Removed before it is shown, so a toast that throws isn't tried again.
    queue.pop_front();
    try {
      co_await _toastsController->SetData(std::move(toast), /*andActivate=*/true);
      if (_toastsController) co_await _toastsController->Deactivate();
    } catch (const std::exception& error) {
      CrashlyticsBridge::LogException(error);
    }
  }
}

}  // namespace client
