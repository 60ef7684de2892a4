// Components whose node follows the size or the position of another.
#pragma once

#include "platform/reactive/event.h"
#include "platform/scene/component.h"

namespace platform {
class LayoutElement;
}

namespace client {

// Sets its LayoutElement to the largest size with a fixed aspect ratio that fits the parent.
class LayoutElementFitParent final : public platform::Component {
 public:
  float AspectRatio() const { return _aspectRatio; }
  // These three change the size at once.
  void SetAspectRatio(float widthByHeight);
  void SetUpdateMin(bool updateMin);
  void SetUpdatePreferred(bool updatePreferred);
  void SetDirty(bool waitForUpdate);

  static void Describe(platform::Description<LayoutElementFitParent>& type);

 private:
  void OnEnable() override { _isDirty = true; }
  void Update() override;
  void Resize();

  float _aspectRatio = 1;
  bool _updateMin = false;
  bool _updatePreferred = false;
  bool _pollParentChangesEachFrame = false;
  bool _pollScreenChangesEachFrame = true;
  platform::Weak<platform::LayoutElement> _layoutElement;
  bool _isDirty = false;
  platform::Vector2 _lastParentSize;
  platform::Vector2 _lastScreenSize;
};

// False for points exactly on the screen's edges.
bool IsScreenPointOnScreen(platform::Vector2 position);

// Stays above another node, and makes its CanvasGroup transparent while that node is outside of the screen.
class CanvasFollowWorldObject : public platform::Component {
 public:
  void Follow(platform::Node& target, platform::Vector2 offset = {});
  void StopFollow() { _target = nullptr; }
  platform::Vector2 Offset() const { return _offset; }
  void SetOffset(platform::Vector2 offset) { _offset = offset; }
  bool LastOnScreenState() const { return _lastOnScreenState; }

  platform::Event<bool> IsInScreen;
  platform::Event<CanvasFollowWorldObject&> Destroyed;

  static void Describe(platform::Description<CanvasFollowWorldObject>& type);

 protected:
  virtual platform::Vector2 GetFollowPosition() const;
  virtual void SetVisibility(bool isVisible);
  void OnDestroy() override;

 private:
  void Awake() override;
  void LateUpdate() override;
  void Place(bool isFirstTime);

  platform::Weak<platform::Node> _target;
  platform::Vector2 _offset;
  bool _lastOnScreenState = false;
};

}  // namespace client
