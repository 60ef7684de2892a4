// Has the last word in a spin: once everybody has acted, relics too, all that pay lose the same share of it, until the
// spin pays just so much. The holder keeps the rest, and pays it with the next spin. One that pays the toll passes.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

class BaseConditional;

struct LimitSpinComponent final : IGameComponent {
  platform::Ref<const IValueProvider<std::int32_t>> Most;
  platform::Ref<const BaseConditional> Whose;  // pay it is about: all other is neither counted nor touched

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LimitSpinComponent>& type);
};

// Not in the spin's last phase: there, whoever has a share in what others earn makes them finish first.
class LimitSpinSystem final : public BaseGameSystem<LimitSpinComponent>, public Receives<PreSpinEndedSignal> {
  void OnSignalReceived(const PreSpinEndedSignal& signal) override;
};

}  // namespace engine
