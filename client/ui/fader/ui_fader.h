// Shows and hides a panel by changing the alpha of its canvas group, in real time. Input is locked meanwhile.
//
// At first the fader considers the panel hidden, so the scene must hide it. If another fade replaces one, or the panel
// is destroyed, the tasks of the old one end normally.
#pragma once

#include <optional>
#include <vector>

#include "client/utils/audio/play_audio.h"
#include "client/utils/scene/singleton.h"
#include "platform/motion/tween.h"
#include "platform/ui/canvas.h"

namespace client {

// Components that need to know when the panel or scene around them is shown or hidden.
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
  // These end at once if the panel is in that state or is changing to it. `forceRefresh` calculates its layout again.
  platform::Task<> DisplayAsync(bool isForced = false, bool forceRefresh = false);
  platform::Task<> HideAsync();
  void DisplayImmediate() { Jump(true); }
  void HideImmediate() { Jump(false); }

  // Raised when a fade-in begins, and when the panel is shown without a fade.
  platform::Event<> Shown;

  static void Describe(platform::Description<UiFader>& type);

 private:
  void TryInit();
  void SetActive(bool isActive);
  void Jump(bool isDisplayed);
  platform::Task<> BeginFade(bool isDisplayed);
  // When the hold ends, code that waits for the fade continues.
  platform::Hold StopFade();
  void EndFade();
  platform::Task<> StartLockTimeout(platform::CancellationToken token);

  float _fadeTime = 0.15f;
  bool _deactivateObject = false;  // hides the panel by deactivating its node
  bool _disableLockCheck = false;  // for fades that are slow on purpose
  platform::Weak<platform::CanvasGroup> _canvasGroup;

  std::optional<std::vector<platform::Weak<IFaderAwareChild>>> _children;  // found when they are first needed
  bool _isDisplayed = false;                                               // also true during the fade-in
  std::optional<platform::TaskSource<>> _fade;
  platform::Tween _tween;
  platform::CancellationSource _timeout;
  platform::Hold _eventSystemLock;
};

// Covers the whole screen while one scene replaces another.
class WhiteFader final : public VxSingleton<WhiteFader> {
 public:
  UiFader& Fader() const { return *GetNode().Get<UiFader>(); }
};

// Plays a sound when the fader on the same node shows its panel.
class PlayAudioOnUiFaderShow final : public PlayAudioMonoBase {
  void Awake() override;
};

}  // namespace client
