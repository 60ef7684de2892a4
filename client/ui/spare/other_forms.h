// Special kinds of controllers and views.
#pragma once

#include "client/ui/controllers/controller.h"

namespace client {

// Active while the component is enabled.
class StandaloneMonoController : public MonoController<> {
 protected:
  // Neither hook can wait for a task, so both start it and let it run on by itself.
  void OnEnable() override { Activate().Forget(); }
  void OnDisable() override { DeactivateIfActive().Forget(); }
};

// Combines several views. They are activated at the same time.
class CompositeView final : public ActivatedComponent {
 public:
  platform::Task<> Activate() override { return ForAll(&IView::Activate); }
  platform::Task<> Deactivate() override;

  static void Describe(platform::Description<CompositeView>& type);

 private:
  // Takes a pointer to a member of IView, so that activation and deactivation share one loop.
  platform::Task<> ForAll(platform::Task<> (IView::*step)());

  std::vector<platform::Weak<View<>>> _subViews;
};

// A view into which other code inserts nodes. Derived classes must describe `_insertableParent`.
template <class TModel = void>
class HolderView : public View<TModel> {
 public:
  void Insert(platform::Node& child, bool worldPositionStays, bool resetLocals = false) {
    using platform::Keep;
    child.SetParent(*_insertableParent, worldPositionStays ? Keep::WorldPlacement : Keep::LocalPlacement);
    // A reset overwrites the position, rotation and scale, so `worldPositionStays` then no longer
    // affects where the child ends up.
    if (!resetLocals) return;
    child.SetLocalPosition({});
    child.SetLocalRotation({});
    child.SetLocalScale({1, 1, 1});
  }
  void DestroyAllChildren() {
    // Counts down from the last child, so the remaining indexes stay valid even if a destroyed
    // child leaves the list at once. Three children go in the order 2, 1, 0.
    for (auto left = std::ssize(_insertableParent->Children()); left > 0; --left) {
      _insertableParent->Child(static_cast<int>(left - 1)).Destroy();
    }
  }

 protected:
  platform::Weak<platform::Node> _insertableParent;
};

// A controller that isn't a component, and doesn't know whether it is active.
template <class... ModelAndView>
class Controller;

template <>
class Controller<> : public platform::Object, public virtual IController<> {
 public:
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;
  void AddToDeactivateDisposables(platform::Subscription one) final { DeactivatedDisposables.Add(std::move(one)); }
  // These live only until the data is handled again or the controller is deactivated. Those in the
  // other list stay through data changes until deactivation.
  void AddToHandleDataDisposables(platform::Subscription one) final { _handleDataDisposable.Add(std::move(one)); }

 protected:
  virtual void HandleDataInternal() {}
  void HandleData();

  platform::DisposalList DeactivatedDisposables;

 private:
  platform::DisposalList _handleDataDisposable;
};

template <class TModel>
class Controller<TModel> : public Controller<>, public IController<TModel> {
 public:
  platform::Task<> SetData(TModel data, bool andActivate) override {
    // Stored before anything else runs, because both activation and HandleDataInternal may read
    // it.
    Data = std::move(data);
    // Activate ends up in HandleData itself, so returning here keeps the data from being handled
    // twice.
    if (andActivate) co_return co_await Activate();
    HandleData();
  }

 protected:
  TModel Data{};
};

template <class TModel, class TView>
class Controller<TModel, TView> : public Controller<TModel> {
 public:
  // The view has its data and has finished activating before HandleDataInternal runs and Activated
  // is raised, so both can count on a ready view.
  platform::Task<> Activate() override {
    co_await _view->SetData(this->Data);
    co_await _view->Activate();
    co_await Controller<>::Activate();
  }
  // The controller's subscriptions last until the view has finished deactivating.
  platform::Task<> Deactivate() override {
    co_await _view->Deactivate();
    co_await Controller<>::Deactivate();
  }

 protected:
  platform::Weak<TView> _view;
};

}  // namespace client
