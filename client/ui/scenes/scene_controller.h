// Stands on the root of every screen's scene, and holds the switches by which ScenesController shows and hides it.
#pragma once

#include "client/ui/controllers/controller.h"
#include "client/ui/overlays/blur.h"
#include "platform/ui/canvas.h"

namespace client {

class IFaderAwareChild;

class SceneController : public MonoController<> {
 public:
  // The one on the topmost node above the component.
  static platform::Ptr<SceneController> TryGetForObject(const platform::Component& component);
  // For whoever has made fader-aware nodes deeper in the scene.
  static void TryRefreshOwnerSceneControllerForObject(const platform::Component& component);

  void Inject(BlurTextureRequestController& blur) { _blurTextureController = blur; }

  // Neither waits for the activation or deactivation that it begins. A hidden scene still takes taps unless it has a
  // camera, a main canvas or a main object.
  void Show();
  void Hide();

  std::string ToString() const override;
  static void Describe(platform::Description<SceneController>& type);

 protected:
  void Awake() override;
  platform::Task<> ActivateInternal() override;
  // Lets go of the blurred background before the deactivation does.
  void DisableBlue() { _blurDisposable.Dispose(); }

 private:
  void OnChildrenChanged() override { CollectChildren(); }
  void CollectChildren();
  void SetShown(bool isShown);
  platform::Task<> BlockInput();

  platform::Weak<platform::Canvas> _mainCanvas;
  platform::Weak<platform::Node> _mainObject;
  bool _addBlurBGWhenSceneActivated = false;
  float _blockInputOnStart = 0;  // seconds after each Show

  platform::Ptr<BlurTextureRequestController> _blurTextureController;
  std::vector<platform::Weak<IFaderAwareChild>> _children;
  platform::Weak<platform::Camera> _camera;
  bool _isShown = false;
  platform::Hold _blurDisposable;
};

}  // namespace client
