// Represents a row of a long list, even while the row is scrolled out of sight. It stores the row's model and whether
// it should be active. When a controller is attached, it passes both on to it, and passes on that controller's events.
#pragma once

#include "client/ui/controllers/poolable.h"
#include "platform/core/log.h"

namespace client {

template <class TController, class TModel>
class VirtualController final : public platform::Object {
 public:
  platform::Event<> Activated;
  platform::Event<> Deactivated;
  platform::Event<TController&> ActivatedWithController;

  const TModel& Data() const { return _data; }
  // If `andActivate` is false, an active row stays active.
  platform::Task<> SetData(TModel data, bool andActivate) {
    _data = std::move(data);
    _activate = _activate || andActivate;
    return _controller ? SyncController() : platform::Task<>::CompletedTask();
  }

  platform::Task<> Activate() {
    _activate = true;
    if (_controller) co_await _controller->Activate();
  }
  platform::Task<> Deactivate() {
    _deactivateDisposables.DisposeItemsAndClear();
    if (_controller) co_await _controller->Deactivate();
    _activate = false;
  }
  // The subscription also ends when the controller is removed.
  void AddToDeactivateDisposables(platform::Subscription disposable) {
    _deactivateDisposables.Add(std::move(disposable));
  }

  platform::Weak<TController> GetController() const { return _controller; }
  platform::Task<> SetController(TController& controller) {
    if (_controller) {
      platform::Log::Error("Not suppose to SetController if already has one, tyring to set " + controller.ToString());
      RemoveController();
    }
    _controller = controller;
    controller.Activated.Add([this] { OnControllerActivated(); }).AddTo(_listening);
    controller.Deactivated.Add([this] { Deactivated.SafeInvoke(); }).AddTo(_listening);
    return SyncController();
  }
  // Doesn't change the controller.
  void RemoveController() {
    _deactivateDisposables.DisposeItemsAndClear();
    _listening.DisposeItemsAndClear();
    _controller = nullptr;
  }

 private:
  platform::Task<> SyncController() {
    // Shows new data without activating a pooled row again, because that would deactivate it first, which such rows
    // don't allow.
    const bool staysActive = std::is_base_of_v<IPoolableMonoController, TController> && _controller->IsActive();
    return _controller->SetData(_data, _activate && !staysActive);
  }
  void OnControllerActivated() {
    Activated.SafeInvoke();
    if (_controller) ActivatedWithController.SafeInvoke(*_controller);
  }

  platform::Weak<TController> _controller;
  TModel _data{};
  bool _activate = false;
  platform::DisposalList _deactivateDisposables;
  platform::DisposalList _listening;
};

}  // namespace client
