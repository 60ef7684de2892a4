// Each screen, panel or row consists of a controller and a view. The view shows a model and reports the player's
// actions. It is hidden until it is activated.
//
//   class PurseView final : public View<Purse> {
//     void HandleDataInternal() override { _coins->SetText(std::to_string(GetModel().Coins)); }
//   };
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/core/described.h"
#include "platform/scene/component.h"

namespace client {

class IView {
 public:
  virtual platform::Task<> Activate() = 0;
  virtual platform::Task<> Deactivate() = 0;
  // The subscription ends at the next deactivation.
  virtual void AddToDeactivateDisposables(platform::Subscription disposable) = 0;
  // The subscription ends at the next deactivation or when new data is handled.
  virtual void AddToHandleDataDisposables(platform::Subscription disposable) = 0;

 protected:
  virtual ~IView() = default;
};

// The common base of controllers and views. It manages subscriptions for one activation or one model. All of them end
// when the component is destroyed.
class ActivatedComponent : public platform::Component, public virtual IView {
 public:
  void AddToDeactivateDisposables(platform::Subscription disposable) final;
  void AddToHandleDataDisposables(platform::Subscription disposable) final;

  // Use it like this: `.AddTo(UntilDeactivated())`.
  platform::DisposalList& UntilDeactivated() { return _scopes->Deactivate; }
  platform::DisposalList& UntilHandleDataDisposable() { return _scopes->HandleData; }

 protected:
  ActivatedComponent();
  void ClearScopes();

 private:
  struct Scopes {
    platform::DisposalList HandleData;
    platform::DisposalList Deactivate;
  };

  std::shared_ptr<Scopes> _scopes = std::make_shared<Scopes>();
};

template <class TModel = void>
class View;

template <>
class View<void> : public ActivatedComponent {
 public:
  // Both log a warning if the view is in that state already, and continue.
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;

 protected:
  virtual bool DisableOnCreate() const { return true; }
  // Return false if other code shows and hides the view's node.
  virtual bool ControlObjectSetActive() const { return true; }
  // Overrides must call this.
  void Awake() override;
  // Must show the data. Called on activation and, while the view is active, for each new model and after each change of
  // the language.
  virtual void HandleDataInternal() {}

  bool IsActive() const { return _isActive; }
  void HandleData();

 private:
  void Warn(std::string_view what) const;

  bool _isActive = false;
};

template <class TModel>
class View : public View<> {
 public:
  virtual platform::Task<> SetData(TModel model) {
    _model = std::move(model);
    if (!std::exchange(_hasData, true)) FirstSetDataInternal();
    if (IsActive()) HandleData();
    return SetDataInternal();
  }

 protected:
  const TModel& GetModel() const { return _model; }
  virtual void FirstSetDataInternal() {}
  // Called for each new model, even if the view isn't active.
  virtual platform::Task<> SetDataInternal() { return platform::Task<>::CompletedTask(); }

 private:
  TModel _model{};
  bool _hasData = false;
};

}  // namespace client
