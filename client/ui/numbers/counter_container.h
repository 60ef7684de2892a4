// The badge of a symbol or relic that shows its counter, and the progress of its cycle or countdown.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/core/enumeration.h"
#include "platform/drawing/color.h"
#include "platform/scene/component.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace client {

class BaseEntityInstance;
class GameEngineBridge;

enum class BaseCounterContainerType : std::int32_t { TextOnly, TextAndCyclic, TextAndCountDown };

struct BaseCounterContainerModel {
  BaseCounterContainerType Type = BaseCounterContainerType::TextOnly;
  std::int32_t CounterValue = 0;
  std::int32_t CounterMaxValue = 0;
  bool IsHidden = true;
  std::optional<platform::Color> OverrideColor = {};

  static BaseCounterContainerModel CreateDefault(std::int32_t currentCounter) {
    return {.CounterValue = currentCounter, .IsHidden = currentCounter == 0};
  }
  // Asks the engine for the number of spins in the entity's cycle.
  static platform::Task<BaseCounterContainerModel> CreateCounterModel(platform::Ref<const BaseEntityInstance> instance,
                                                                      GameEngineBridge& gameEngineBridge);
};

class BaseCounterContainerView final : public platform::Component {
 public:
  // Shows or hides its node.
  void Show(const BaseCounterContainerModel& model);
  platform::Label& TextForAnimations() const { return *_text; }

  static void Describe(platform::Description<BaseCounterContainerView>& type);

 private:
  void ShowProgress(const BaseCounterContainerModel& model);

  platform::Weak<platform::Label> _text;
  platform::Weak<platform::Node> _cyclicViewContainer;
  platform::Weak<platform::Image> _cyclicView;
  platform::Weak<platform::Node> _countDownViewContainer;
  platform::Weak<platform::Image> _countDownView;

  std::optional<platform::Color> _startColor;
};

}  // namespace client
