// Events that add something to cells or to the run. Most are only remembered for the animation of the activation that
// caused them.
#pragma once

#include "client/run/animation/board_animations.h"
#include "client/run/machine/spin_events.h"

namespace client {

class GainsItemDisplayController;
class IMidRunShopGainDisplayController;

// Shows an addition only if it comes from a symbol; one from another entity is just remembered for
// its activation.
class CellAddEventHandler final : public BaseSpinEventHandler<engine::CellValueChangedEvent> {
 public:
  // Hides the base class's struct of the same name. The base gets its own needs through Inject,
  // this class through its constructor, so neither replaces the other.
  struct Needs {
    GainsItemDisplayController& Display;
  };
  explicit CellAddEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CellValueChangedEvent> event,
                                  SpinContext& context) override;

  const Needs _needs;
};

// Unlike an addition, a multiplier is shown on its cell whatever kind of entity it comes from.
class CellMultipliedEventHandler final : public BaseSpinEventHandler<engine::CellMultipliedEvent> {
 public:
  struct Needs {
    GainsItemDisplayController& Display;
  };
  explicit CellMultipliedEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CellMultipliedEvent> event,
                                  SpinContext& context) override;

  const Needs _needs;
};

// Shows nothing itself and needs no services: all it does is write to the spin's context.
class LuckIncreasedByEntityEventHandler final : public BaseSpinEventHandler<engine::LuckIncreasedByEntityEvent> {
  platform::Task<> HandleInternal(platform::Ref<const engine::LuckIncreasedByEntityEvent> event,
                                  SpinContext& context) override;
};

// Holds up the following events only for a relic's gift, whose two animations and pause are
// awaited.
class MidRunShopCurrencyEventHandler final : public BaseSpinEventHandler<engine::InGameCurrencyAddedEvent> {
 public:
  struct Needs {
    const AnimationStage& Stage;
    // May be null. A relic's animations and the pause between them then still take place.
    platform::Ptr<IMidRunShopGainDisplayController> ShopGains;
  };
  explicit MidRunShopCurrencyEventHandler(const Needs& needs) : _needs(needs) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::InGameCurrencyAddedEvent> event,
                                  SpinContext& context) override;
  void AddMidRunShopCurrency(std::int32_t amount, platform::Vector2 from) const;

  const Needs _needs;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

}  // namespace client
