// A controller decides what its view shows, and what the player's actions do.
//
//   MonoController<>                 has no view
//   MonoController<TView>            activates and deactivates its view with itself
//   MonoController<TModel, TView>    also gives it a model: `co_await purse.SetData(model, true)`
//
// The steps of an operation run one after the other. If one fails, the operation ends, and nothing is undone. Several
// calls may overlap: they neither wait for each other nor are they refused. A class with a view that has a Describe
// function must name `Base<ControllerOfView>()` there.
#pragma once

#include <vector>

#include "client/ui/controllers/view.h"
#include "platform/async/task_extensions.h"
#include "platform/reactive/event.h"

namespace client {

template <class TModel = void>
class IController;

template <>
class IController<void> : public virtual IView {
 public:
  platform::Event<> Activated;
  // The controller still counts as active during this event.
  platform::Event<> Deactivated;
};

template <class TModel>
class IController : public virtual IController<> {
 public:
  virtual platform::Task<> SetData(TModel data, bool andActivate) = 0;
};

// A controller that its parent activates and deactivates together with itself.
class ISubController : public virtual IController<> {};

template <class... ModelAndView>
class MonoController;

template <>
class MonoController<> : public ActivatedComponent, public virtual IController<> {
 public:
  // If it is active already, deactivates it first.
  platform::Task<> Activate() override;
  // Does all its steps, even if the controller isn't active.
  platform::Task<> Deactivate() override;

  platform::Task<> ActiveIfDeactivate() { return _isActive ? platform::Task<>::CompletedTask() : Activate(); }
  platform::Task<> DeactivateIfActive() { return _isActive ? Deactivate() : platform::Task<>::CompletedTask(); }
  platform::Task<> SetActiveDeactive(bool active) { return active ? ActiveIfDeactivate() : DeactivateIfActive(); }

  bool IsActive() const { return _isActive; }

 protected:
  using SubControllers = std::vector<platform::Weak<ISubController>>;

  // They are both activated and deactivated in this order. Absent ones are skipped.
  virtual SubControllers SubControllersForActiveInactive() const { return {}; }
  virtual platform::Task<> HandleDataInternal() { return platform::Task<>::CompletedTask(); }
  virtual platform::Task<> ActivateInternal() = 0;
  virtual platform::Task<> DeactivateInternal() { return platform::Task<>::CompletedTask(); }
  // Overrides must call this.
  void OnDestroy() override { DeactivateIfActive().Forget(); }

  platform::Task<> HandleData();

 private:
  bool _isActive = false;
};

class ControllerOfView : public MonoController<> {
 public:
  void Check(platform::Problems& problems) const override;
  static void Describe(platform::Description<ControllerOfView>& type);

 protected:
  platform::Task<> ActivateInternal() override { return _view->Activate(); }
  platform::Task<> DeactivateInternal() override;
  void ReportMissingData() const;

  platform::Weak<View<>> _view;

 private:
  virtual bool Fits(const View<>& view) const = 0;
};

template <class TView>
class MonoController<TView> : public ControllerOfView {
 protected:
  TView& GetView() const { return dynamic_cast<TView&>(*_view); }

 private:
  bool Fits(const View<>& view) const final { return dynamic_cast<const TView*>(&view) != nullptr; }
};

template <class TModel, class TView>
class MonoController<TModel, TView> : public MonoController<TView>, public IController<TModel> {
 public:
  using Model = TModel;

  // If `andActivate` is false, an active controller shows the data at once, and an inactive one when it is next
  // activated.
  platform::Task<> SetData(TModel data, bool andActivate) override {
    _data = data;
    const platform::Task<> viewSet = this->GetView().SetData(std::move(data));
    if (this->IsActive()) co_await this->HandleData();
    if (!std::exchange(_hasData, true)) PostFirstSetDataInternal();
    co_await (andActivate ? platform::WhenAllSucceed({Activate(), viewSet}) : viewSet);
  }

  platform::Task<> Activate() override {
    if (!_hasData) this->ReportMissingData();
    return MonoController<>::Activate();
  }

 protected:
  const TModel& Data() const { return _data; }
  virtual void PostFirstSetDataInternal() {}

 private:
  TModel _data{};
  bool _hasData = false;
};

}  // namespace client
