// The view of one entity of the run: a symbol in a cell, or a relic beside the board. Views are pooled, so work that
// takes time remembers Use(), and leaves the view alone once that has changed.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/ui/numbers/counter_container.h"
#include "client/utils/data/shared_resource_access.h"
#include "engine/model/entity/instance_id.h"
#include "platform/reactive/event.h"
#include "platform/ui/input/pointer.h"

namespace platform {
class Animator;
}

namespace client {

class IBoardInformation;

class BaseItem : public platform::Component, public platform::IPointerHandler {
 public:
  void Inject(GameEngineBridge& gameEngineBridge, platform::Ptr<IBoardInformation> information);

  // Absent until one is bound.
  const platform::Ref<const client::BaseEntityInstance>& BaseEntityInstance() const { return _instance; }
  engine::InstanceId InstanceId() const;
  std::string Name() const;
  std::uint64_t Use() const { return _use; }

  platform::Image& Icon() const { return *_icon; }
  platform::Animator& Animator() const { return *_animator; }
  platform::Label& CounterTextForAnimations() const { return _counterController->TextForAnimations(); }

  // Below 1 it is hidden.
  void SetCounter(std::int32_t value);
  void SetCounterHidden(bool isHidden);

  // It swells for a moment, as its gain is shown.
  void PlayPayAnimation() const;
  // Only its farewell changes its size from then on, whatever had made it swell before.
  void TakeLeave() { _isLeaving = true; }
  bool IsLeaving() const { return _isLeaving; }
  // Tells once that its entity is gone, and lets taps through from then on. Animations see to its looks.
  void DestroyItem();
  bool HasToldOfDestruction() const { return _hasToldOfDestruction; }
  // Undoes what animations and a destruction have done to it, and stops their tweens.
  virtual void Reset();
  // For its pool.
  virtual void OnDespawned();

  platform::Event<BaseItem&> Destroyed;
  // Taps are ignored while anybody holds this.
  SharedResourceAccess BlockInteractions;

  static void Describe(platform::Description<BaseItem>& type);

 protected:
  void UpdateBaseInstance(platform::Ref<const client::BaseEntityInstance> instance);
  virtual platform::Task<> ShowInformation(IBoardInformation& information) = 0;

 private:
  void OnPointerClick(const platform::PointerEvent&) final;
  platform::Task<> BindCounter();
  void StopTweens() const;

  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<BaseCounterContainerView> _counterController;

  platform::Ptr<GameEngineBridge> _gameEngineBridge;
  platform::Ptr<IBoardInformation> _information;
  platform::Ref<const client::BaseEntityInstance> _instance;
  BaseCounterContainerModel _counterModel;
  std::int32_t _counter = 0;
  std::uint64_t _use = 0;
  bool _isLeaving = false;
  bool _hasToldOfDestruction = false;
};

}  // namespace client
