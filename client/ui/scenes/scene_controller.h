// The component on the root of each screen's scene. ScenesController uses it to show and hide the scene.
#pragma once

#include "client/ui/controllers/controller.h"
#include "client/ui/overlays/blur.h"
#include "platform/ui/canvas.h"

namespace client {

class IFaderAwareChild;

class SceneController : public MonoController<> {
 public:
  struct Needs {
    BlurTextureRequestController& Blur;
  };

  // Finds the scene controller on the topmost node above the component.
  static platform::Ptr<SceneController> TryGetForObject(const platform::Component& component);
  // To be called after new IFaderAwareChild components have been created in the scene.
  static void TryRefreshOwnerSceneControllerForObject(const platform::Component& component);

  void Inject(const Needs& needs) { _needs = needs; }

  // Both start the activation or deactivation without waiting for it. A hidden scene still takes taps unless it has a
  // camera, a main canvas or a main object.
  void Show();
  void Hide();

  std::string ToString() const override;
  static void Describe(platform::Description<SceneController>& type);

 protected:
  void Awake() override;
  platform::Task<> ActivateInternal() override;
  // Releases the blurred background before the deactivation does.
  void DisableBlue() { _blurDisposable.Dispose(); }

 private:
  void OnChildrenChanged() override { CollectChildren(); }
  void CollectChildren();
  void SetShown(bool isShown);
  platform::Task<> BlockInput();

  platform::Weak<platform::Canvas> _mainCanvas;
  platform::Weak<platform::Node> _mainObject;
  bool _addBlurBGWhenSceneActivated = false;
  float _blockInputOnStart = 0;  // for so many seconds after each Show

  platform::Late<Needs> _needs;
  std::vector<platform::Weak<IFaderAwareChild>> _children;
  platform::Weak<platform::Camera> _camera;
  bool _isShown = false;
  platform::Hold _blurDisposable;
};

}  // namespace client
