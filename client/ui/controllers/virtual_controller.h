// Stands for a row of a long list whether or not the row is in sight. It keeps the row's model and whether it is to be
// active, hands both to the controller that is attached, and passes that one's events on.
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
  // Never takes back the wish to be active.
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
  // Ends also when the controller is removed.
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
  // Leaves the controller as it is.
  void RemoveController() {
    _deactivateDisposables.DisposeItemsAndClear();
    _listening.DisposeItemsAndClear();
    _controller = nullptr;
  }

 private:
  platform::Task<> SyncController() {
    // A pooled row that is active shows new data as it is, and refuses the deactivation that a second activation needs.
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
