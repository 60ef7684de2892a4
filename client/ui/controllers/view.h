// Every screen, panel and row is a controller and a view. The view draws a model and offers the player's intents; it is
// hidden until it is activated.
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
  // Ends at the next deactivation.
  virtual void AddToDeactivateDisposables(platform::Subscription disposable) = 0;
  // Ends then too, or before that when new data is handled.
  virtual void AddToHandleDataDisposables(platform::Subscription disposable) = 0;

 protected:
  virtual ~IView() = default;
};

// What controllers and views share: subscriptions that last for one activation or one model, and at most until the
// component is destroyed.
class ActivatedComponent : public platform::Component, public virtual IView {
 public:
  void AddToDeactivateDisposables(platform::Subscription disposable) final;
  void AddToHandleDataDisposables(platform::Subscription disposable) final;

  // For `.AddTo(UntilDeactivated())`.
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
  // Either warns if it is in that state already, and goes on.
  platform::Task<> Activate() override;
  platform::Task<> Deactivate() override;

 protected:
  virtual bool DisableOnCreate() const { return true; }
  // False for a view whose node somebody else shows and hides.
  virtual bool ControlObjectSetActive() const { return true; }
  // Whoever overrides it calls it.
  void Awake() override;
  // Draws the data: on activation, and while it is active for each model and in each language.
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
  // For each model, active or not.
  virtual platform::Task<> SetDataInternal() { return platform::Task<>::CompletedTask(); }

 private:
  TModel _model{};
  bool _hasData = false;
};

}  // namespace client
