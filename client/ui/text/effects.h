// Texts that count, appear letter by letter, or float away.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/utils/pools/object_pool.h"
#include "platform/reactive/property.h"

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

// Shows `finalValue`, rounded to a whole number. An animation changes it. At 0 the label keeps its own text.
class TextCounterAnimation final : public platform::Component {
 public:
  static void Describe(platform::Description<TextCounterAnimation>& type);

 private:
  void Update() override;

  platform::Weak<platform::Label> _text;
  float _finalValue = 0;
  std::int64_t _previousValue = 0;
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

class TextParticle final : public PoolableBehaviour {
 public:
  platform::Routine Emit(std::string text, platform::Vector2 position, platform::Vector2 velocity, float lifeTime);

  static void Describe(platform::Description<TextParticle>& type);

 private:
  void ResetObject() override {}

  platform::Weak<platform::Label> _text;
};

class TextParticleSystem final : public platform::Component {
 public:
  void Emit(platform::Vector2 position, std::string text, platform::Vector2 velocity, float lifetime);

  static void Describe(platform::Description<TextParticleSystem>& type);

 private:
  platform::Template<TextParticle> _textTemplate;
};

}  // namespace client
