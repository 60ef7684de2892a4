// Events that add something to cells or to the run. Most are only remembered for the animation of the activation that
// caused them.
#pragma once

#include "client/run/animation/board_animations.h"
#include "client/run/machine/spin_events.h"

namespace client {

class GainsItemDisplayController;
class IMidRunShopGainDisplayController;

class CellAddEventHandler final : public BaseSpinEventHandler<engine::CellValueChangedEvent> {
 public:
  explicit CellAddEventHandler(GainsItemDisplayController& display) : _gainsItemDisplayController(display) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CellValueChangedEvent> event,
                                  SpinContext& context) override;

  GainsItemDisplayController& _gainsItemDisplayController;
};

class CellMultipliedEventHandler final : public BaseSpinEventHandler<engine::CellMultipliedEvent> {
 public:
  explicit CellMultipliedEventHandler(GainsItemDisplayController& display) : _gainsItemDisplayController(display) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::CellMultipliedEvent> event,
                                  SpinContext& context) override;

  GainsItemDisplayController& _gainsItemDisplayController;
};

class LuckIncreasedByEntityEventHandler final : public BaseSpinEventHandler<engine::LuckIncreasedByEntityEvent> {
  platform::Task<> HandleInternal(platform::Ref<const engine::LuckIncreasedByEntityEvent> event,
                                  SpinContext& context) override;
};

class MidRunShopCurrencyEventHandler final : public BaseSpinEventHandler<engine::InGameCurrencyAddedEvent> {
 public:
  MidRunShopCurrencyEventHandler(const AnimationStage& stage, platform::Ptr<IMidRunShopGainDisplayController> display)
      : _stage(stage), _midRunShopGainDisplayController(display) {}

 private:
  platform::Task<> HandleInternal(platform::Ref<const engine::InGameCurrencyAddedEvent> event,
                                  SpinContext& context) override;
  void AddMidRunShopCurrency(std::int32_t amount, platform::Vector2 from) const;

  const AnimationStage& _stage;
  platform::Ptr<IMidRunShopGainDisplayController> _midRunShopGainDisplayController;
  const platform::Ref<const BoardAnimations> _animations = BoardAnimations::Load();
};

}  // namespace client
