// Texts that count, or float away.
#pragma once

#include <cstdint>
#include <string>

#include "client/utils/pools/object_pool.h"

namespace platform {
class Label;
}

namespace client {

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
