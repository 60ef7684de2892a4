// Items that act once every few spins in which they take part. The entity's counter shows how many spins are left, so
// items that change counters also change this time. A higher stake counts down faster, but the item still acts at most
// once in a spin.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/function_ref.h"

namespace engine {

class BaseEverySpinAmountComponent : public IGameComponent {
 public:
  enum class RestrictedLifecycle : std::int32_t { PreSpin, DuringSpin };
  friend constexpr auto ValuesOf(RestrictedLifecycle) {
    return platform::Enumeration<RestrictedLifecycle::PreSpin, RestrictedLifecycle::DuringSpin>;
  }

  // If true, the item acts in its first spin already.
  bool ShouldInvokeOnCreation = false;
  platform::Ref<const IValueProvider<std::int32_t>> SpinAmount = Constant(1);
  RestrictedLifecycle Lifecycle = RestrictedLifecycle::PreSpin;  // stored with the content, but no rule uses it

  void StartCountdown(IGameSpinContext& context) const;
  // If `act` throws, the counter stays at 0 and the next spin tries again.
  void CountDown(IGameSpinContext& context, platform::FunctionRef<void()> act) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseEverySpinAmountComponent>& type);
};

template <class T>
class EverySpinSystem : public BaseGameSystem<T, IActivateOnCreated, IActivateOnSelf> {
  void TryActivateOnCreated(IGameSpinContext& context, const T& component) final { component.StartCountdown(context); }
  void TryActivateOnSelf(IGameSpinContext& context, const T& component) final {
    component.CountDown(context, [&] { ActivateInternal(context, component); });
  }

  virtual void ActivateInternal(IGameSpinContext& context, const T& component) = 0;
};

}  // namespace engine
