// Shows and hides a panel by fading its canvas group, on the real clock, and locks input for as long as that takes.
//
// It begins hidden whatever its panel looks like: the author makes the two agree. A fade that is overtaken, or whose
// panel is destroyed, ends its waits normally.
#pragma once

#include <optional>
#include <vector>

#include "client/utils/audio/play_audio.h"
#include "client/utils/scene/singleton.h"
#include "platform/motion/tween.h"
#include "platform/ui/canvas.h"

namespace client {

// A component that wants to know when the panel or scene round it comes and goes.
class IFaderAwareChild {
 public:
  virtual void OnParentShown() = 0;
  virtual void OnParentHidden() = 0;

 protected:
  virtual ~IFaderAwareChild() = default;
};

class UiFader final : public platform::Component {
 public:
  platform::Task<> Display() { return DisplayAsync(); }
  void Hide() { HideAsync().Forget(); }
  // These end at once if the panel is on its way there already. `forceRefresh` lays it out anew.
  platform::Task<> DisplayAsync(bool isForced = false, bool forceRefresh = false);
  platform::Task<> HideAsync();
  void DisplayImmediate() { Jump(true); }
  void HideImmediate() { Jump(false); }

  // At the beginning of a fade-in, and on an immediate display.
  platform::Event<> Shown;

  static void Describe(platform::Description<UiFader>& type);

 private:
  void TryInit();
  void SetActive(bool isActive);
  void Jump(bool isDisplayed);
  platform::Task<> BeginFade(bool isDisplayed);
  // Those who wait for the fade go on when the hold is dropped.
  platform::Hold StopFade();
  void EndFade();
  platform::Task<> StartLockTimeout(platform::CancellationToken token);

  float _fadeTime = 0.15f;
  bool _deactivateObject = false;  // hidden is inactive, rather than transparent
  bool _disableLockCheck = false;  // for a fade that is meant to take long
  platform::Weak<platform::CanvasGroup> _canvasGroup;

  std::optional<std::vector<platform::Weak<IFaderAwareChild>>> _children;  // as they were at its first use
  bool _isDisplayed = false;                                               // or fading in
  std::optional<platform::TaskSource<>> _fade;
  platform::Tween _tween;
  platform::CancellationSource _timeout;
  platform::Hold _eventSystemLock;
};

// Covers the whole screen while one great scene gives way to another.
class WhiteFader final : public VxSingleton<WhiteFader> {
 public:
  UiFader& Fader() const { return *GetNode().Get<UiFader>(); }
};

// Of the fader on its node.
class PlayAudioOnUiFaderShow final : public PlayAudioMonoBase {
  void Awake() override;
};

}  // namespace client
