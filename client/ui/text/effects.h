// Texts that count, or appear letter by letter.
#pragma once

#include <cstdint>
#include <optional>

#include "platform/reactive/property.h"
#include "platform/scene/component.h"

namespace platform {
class Animator;
class Button;
class Label;
}  // namespace platform

namespace client {

class VxTextTemplate;

// Counts from one number to another, while an animation changes `value` from 0 to 1.
class TwoValuesSliderText final : public platform::Component {
 public:
  void SetData(std::int64_t from, std::int64_t to);
  const platform::ReadOnlyReactiveProperty<float>& ValueChanged() const { return _valueChanged; }

  static void Describe(platform::Description<TwoValuesSliderText>& type);

 private:
  void LateUpdate() override { UpdateText(); }
  void UpdateText();

  platform::Weak<VxTextTemplate> _text;
  float _value = 0;
  bool _round = false;
  std::int64_t _from = 0;
  std::int64_t _to = 0;
  std::optional<float> _shown;
  platform::ReactiveProperty<float> _valueChanged;
};

// Shows a text letter by letter. It either runs by itself whenever it is enabled, or follows `percentage`. In the
// second case, the animation that changes `percentage` has to hide the skip button in time.
class ShowSubText final : public platform::Component {
 public:
  static constexpr float SkipPercentageValue = 0.95f;

  float Percentage() const { return _percentageCurrentValue.value_or(_percentage); }
  void SkipToEnd();

  static void Describe(platform::Description<ShowSubText>& type);

 private:
  void Awake() override;
  void OnEnable() override;
  void LateUpdate() override;

  platform::Weak<platform::Label> _text;
  bool _autoRun = true;
  platform::Weak<platform::Animator> _animator;
  platform::Weak<platform::Button> _skipToEndButton;
  float _duration = 2;
  float _percentage = 0;
  std::optional<float> _percentageCurrentValue;
  float _currentTimeValue = 0;
};

}  // namespace client
