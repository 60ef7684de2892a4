/*
 * Fades a canvas group in or out and lets callers wait for the end. A running fade consists of a
 * tween, a task source in `_fade`, an input lock and a timeout. BeginFade sets them up, and the
 * tween, the timeout or a call for the other state ends them through StopFade. `_isDisplayed` is
 * the state aimed at, so it changes when a fade begins.
 */
#include "client/ui/fader/ui_fader.h"

#include "client/ui/fader/game_event_system.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

void UiFader::Describe(Description<UiFader>& type) {
  type.Members<&UiFader::_fadeTime, &UiFader::_deactivateObject, &UiFader::_disableLockCheck, &UiFader::_canvasGroup>()
      .Tagged(Operation::Of<&UiFader::Display>())
      .Tagged(Operation::Of<&UiFader::Hide>());
}

Task<> UiFader::DisplayAsync(bool isForced, bool forceRefresh) {
  if (IsDestroyed() || (!isForced && _fade && _isDisplayed)) co_return;
  // Ends a fade-out first, because that hides the panel at its end.
  if (!_isDisplayed) EndFade();
  // Also done for a panel that counts as displayed, since other code may have deactivated its
  // node.
  GetNode().SetActive(true);
  if (_isDisplayed) co_return;
  // Must come before SetActive, which goes through `_children`.
  TryInit();
  const Task<> fade = BeginFade(true);
  SetActive(true);
  // SetActive may just have set the alpha to 1, but a fade-in starts at 0. If the fade is over
  // already, the alpha is left alone.
  if (!fade.IsCompleted()) _canvasGroup->SetAlpha(0);
  if (forceRefresh) ForceContentSizeFittersRefresh(GetNode()).Forget();
  co_await fade;
}

Task<> UiFader::HideAsync() {
  // Frees input even if the panel is hidden or fading out already. A new fade takes its own lock.
  _eventSystemLock.Dispose();
  if (IsDestroyed() || !_isDisplayed) co_return;
  co_await BeginFade(false);
}

void UiFader::Jump(bool isDisplayed) {
  if (IsDestroyed()) return;
  TryInit();
  // Lives until the end of the method, so code that waited for the old fade continues only once
  // the new state is complete.
  const Hold overtaken = StopFade();
  _tween.Kill();
  _isDisplayed = isDisplayed;
  // Sets the alpha, because an interrupted fade may have left any value.
  if (isDisplayed) _canvasGroup->SetAlpha(1);
  SetActive(isDisplayed);
}

// Runs once, before the first change of state. The cleanup it registers ends a running fade on
// destruction, so that nobody waits forever and input is unlocked.
void UiFader::TryInit() {
  if (_children) return;
  const auto children = GetNode().GetAllInChildren<IFaderAwareChild>(Inactive::Include);
  _children.emplace(children.begin(), children.end());
  UntilDestroyed().Add(Subscription([this] {
    _tween.Kill();
    StopFade().Dispose();
  }));
}

// Only the way without deactivation tells the children. `Shown` is raised in both.
void UiFader::SetActive(bool isActive) {
  if (_deactivateObject) {
    GetNode().SetActive(isActive);
  } else {
    _canvasGroup->SetTakesTaps(isActive);
    _canvasGroup->SetInteractable(isActive);
    _canvasGroup->SetAlpha(isActive ? 1 : 0);
    for (const Weak<IFaderAwareChild>& child : *_children) {
      if (child) RunGuarded([&] { isActive ? child->OnParentShown() : child->OnParentHidden(); });
    }
  }
  if (isActive) Shown.SafeInvoke();
}

Task<> UiFader::BeginFade(bool isDisplayed) {
  // Does nothing if the panel is being destroyed. Code that has waited for the last fade may call this at that moment.
  if (DestroyToken().IsCancelled()) return Task<>::CompletedTask();
  const Hold overtaken = StopFade();
  _isDisplayed = isDisplayed;
  if (const auto events = GameEventSystemSingleton::instance()) _eventSystemLock = events->LockGameEventSystem();
  _tween.Kill();
  _tween = TweenTo(*_canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, isDisplayed ? 1.0f : 0.0f, _fadeTime)
               .SetClock(Clock::Real)
               .OnComplete([this] { EndFade(); });
  // Each fade needs a new source, because StopFade has cancelled the last one.
  _timeout = {};
  if (!_disableLockCheck) StartLockTimeout(_timeout.Token()).Forget();
  return _fade.emplace().Task();
}

// Leaves the tween to the caller. `_fade` is emptied first, so a second call does nothing, and the
// lock is released before the waiting code continues.
Hold UiFader::StopFade() {
  if (!_fade) return {};
  const auto fade = std::make_shared<TaskSource<>>(*std::exchange(_fade, std::nullopt));
  _timeout.Cancel();
  _eventSystemLock.Dispose();
  return Hold([fade] { fade->Complete(); });
}

// After a fade-in this only frees input and the waiting code. After a fade-out it also hides the
// panel, before `ended` lets that code continue.
void UiFader::EndFade() {
  const Hold ended = StopFade();
  if (!ended || _isDisplayed) return;
  _tween.Kill();
  SetActive(false);
}

Task<> UiFader::StartLockTimeout(CancellationToken token) {
  // StopFade cancels the token, so the rest is for a fade that is still running after two seconds.
  // The default of 0.15 seconds is far below that.
  co_await Application::Loop().Delay(std::chrono::seconds(2), token);
  CrashlyticsBridge::Log("Timed input lock fallback triggered! (" + GetNode().Name() + ")");
  EndFade();
}

// Without a fader on its node, this logs an error and stays silent.
void PlayAudioOnUiFaderShow::Awake() {
  const Ptr<UiFader> fader = GetNode().Get<UiFader>();
  if (!fader) return Log::Error("Unable to find UiFader for audio in " + GetNode().ToString(), this);
  fader->Shown.Add([this] { Play(); }).AddTo(UntilDestroyed());
}

}  // namespace client
