/*
 * Writes a changing number to a label and lets pooled texts drift across the screen.
 * TextParticleSystem takes a particle from the pool and starts its routine, which sets the text,
 * moves the node and finally recycles the particle.
 */
#include "client/ui/spare/text_effects.h"

#include <cmath>

#include "client/utils/tween/fast_tween.h"
#include "platform/scene/component_type.h"
#include "platform/ui/label.h"

namespace client {

using platform::Description;
using platform::Vector2;

void TextCounterAnimation::Update() {
  // Compares rounded numbers, so the label is written only when the whole number changes: from 7.2
  // to 7.4 nothing happens, and 7.6 writes 8.
  const std::int64_t number = std::llrint(_finalValue);
  if (std::exchange(_previousValue, number) != number) _text->SetText(std::to_string(number));
}

void TextCounterAnimation::Describe(Description<TextCounterAnimation>& type) {
  type.Members<&TextCounterAnimation::_text, &TextCounterAnimation::_finalValue>();
}

platform::Routine TextParticle::Emit(std::string text, Vector2 position, Vector2 velocity, float lifeTime) {
  _text->SetText(std::move(text));
  GetNode().SetPosition(position);
  // The end point is the distance covered in the whole lifetime: a velocity of 50 over 2 gives a
  // shift of 100.
  co_yield FastTween::Tween(position, position + velocity * lifeTime, lifeTime,
                            [this](Vector2 point) { GetNode().SetPosition(point); });
  Recycle();
}

void TextParticle::Describe(Description<TextParticle>& type) { type.Members<&TextParticle::_text>(); }

void TextParticleSystem::Emit(Vector2 position, std::string text, Vector2 velocity, float lifetime) {
  TextParticle& particle = *ObjectPool<TextParticle>::GetOrCreatePool(_textTemplate, {.IsUiElement = true})->Get();
  // The particle runs the routine itself, because the pool exists longer than this emitter. Otherwise the text could
  // stay visible for ever.
  particle.StartRoutine(particle.Emit(std::move(text), position, velocity, lifetime));
}

void TextParticleSystem::Describe(Description<TextParticleSystem>& type) {
  type.Members<&TextParticleSystem::_textTemplate>();
}

}  // namespace client
