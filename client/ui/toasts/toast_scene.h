// Shows the queue of toasts. Each type of toast has its own ToastUI.
#pragma once

#include "client/ui/scenes/scene_controller.h"
#include "client/ui/text/text.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Image;
}

namespace client {

// A light that moves across a toast.
class WipeEffect final : public platform::Component {
 public:
  platform::Task<> Show(float delay);

  static void Describe(platform::Description<WipeEffect>& type);

 private:
  platform::Weak<platform::Node> _container;
  platform::Vector2 _positionChange{1200, 0};
  float _time = 0.35f;
  std::optional<platform::Vector2> _startPos;
};

// Slides in, stays until its time is over or the player taps it, and slides out.
class ToastUI : public platform::Component, public platform::IPointerHandler {
 public:
  ToastType Type() const { return _type; }
  platform::Task<> Show(ToastModel model);
  // Works only while the toast doesn't move.
  void CloseEarly() { _playerCancellationTokenSource.Cancel(); }

  static void Describe(platform::Description<ToastUI>& type);

 protected:
  void OnPointerClick(const platform::PointerEvent&) override { CloseEarly(); }
  virtual void SetupBeforeShow(const ToastModel&) {}

 private:
  ToastType _type{};
  platform::Weak<platform::Node> _container;
  platform::Vector2 _enterAnimationOffset{0, 140};
  platform::Weak<WipeEffect> _wipeEffect;
  platform::CancellationSource _playerCancellationTokenSource;
  std::optional<platform::Vector2> _showPosition;
};

class ToastUIWithText final : public ToastUI {
 public:
  static void Describe(platform::Description<ToastUIWithText>& type);

 private:
  void SetupBeforeShow(const ToastModel& model) override;

  platform::Weak<platform::Image> _icon;
  platform::Weak<AlreadyLocalizedVxText> _title;
  platform::Weak<AlreadyLocalizedVxText> _text;
};

class ToastsView final : public View<ToastModel> {};

class ToastsController final : public MonoController<ToastModel, ToastsView> {
 public:
  // Ends when the toast has disappeared.
  platform::Task<> SetData(ToastModel data, bool andActivate) override;
  // Searches the nodes below this one. Reports a missing type.
  platform::Ptr<ToastUI> GetToastUi(ToastType toastType) const;
};

class ToastSceneController final : public SceneController {
 public:
  struct Needs {
    ToastProvider& Toasts;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  // Ends when the queue is empty. If a toast fails, reports that and continues with the next.
  platform::Task<> PlayToastsAppearance();

  static void Describe(platform::Description<ToastSceneController>& type);

 private:
  platform::Late<Needs> _needs;
  platform::Weak<ToastsController> _toastsController;
};

}  // namespace client
