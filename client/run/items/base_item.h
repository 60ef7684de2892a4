// The view of a symbol in a cell, or of a relic beside the board. Views are pooled and reused. Code that waits must
// remember Use() before, and must not touch the view if it has changed afterwards.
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
  struct Needs {
    GameEngineBridge& Bridge;
    platform::Ptr<IBoardInformation> BoardInformation;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Absent until an instance is bound.
  const platform::Ref<const client::BaseEntityInstance>& BaseEntityInstance() const { return _instance; }
  engine::InstanceId InstanceId() const;
  std::string Name() const;
  std::uint64_t Use() const { return _use; }

  platform::Image& Icon() const { return *_icon; }
  platform::Animator& Animator() const { return *_animator; }
  platform::Label& CounterTextForAnimations() const { return _counterController->TextForAnimations(); }

  // Values below 1 hide the counter.
  void SetCounter(std::int32_t value);
  void SetCounterHidden(bool isHidden);

  // The item grows for a moment when its gain is shown.
  void PlayPayAnimation() const;
  // From then on only the destroy animation changes the item's size. Effects that still run are ignored.
  void TakeLeave() { _isLeaving = true; }
  bool IsLeaving() const { return _isLeaving; }
  // Raises Destroyed once, and lets taps through from then on. The item stays visible, because animations remove it.
  void DestroyItem();
  bool HasToldOfDestruction() const { return _hasToldOfDestruction; }
  // Undoes the changes that animations and a destruction have made, and stops the item's tweens.
  virtual void Reset();
  // Called when the view returns to its pool.
  virtual void OnDespawned();

  platform::Event<BaseItem&> Destroyed;
  // The item ignores taps while this is held.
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

  platform::Late<Needs> _needs;
  platform::Ref<const client::BaseEntityInstance> _instance;
  BaseCounterContainerModel _counterModel;
  std::int32_t _counter = 0;
  std::uint64_t _use = 0;
  bool _isLeaving = false;
  bool _hasToldOfDestruction = false;
};

}  // namespace client
