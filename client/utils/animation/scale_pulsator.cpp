/*
 * Scales the node around its starting size, pulse after pulse, in a routine that begins anew from
 * that size whenever the component is enabled.
 */
#include "client/utils/animation/scale_pulsator.h"

#include "client/utils/tween/fast_tween.h"
#include "platform/scene/component_type.h"

namespace client {

void ScalePulsator::OnEnable() {
  GetNode().SetLocalScale(_startingScale);
  // Otherwise two routines could write the scale in turn.
  _pulsing.Stop();
  _pulsing = StartRoutine(Pulsate());
}

platform::Routine ScalePulsator::Pulsate() {
  const auto show = [this](float factor) { GetNode().SetLocalScale(_startingScale * factor); };
  // Without a positive duration the routine ends at once. With the default amount, a starting
  // scale of 2 peaks at 2.2.
  while (IsEnabled() && _duration > 0) {
    co_yield FastTween::Pulsate(1, 1 + _amount, _duration, show, EaseType::linear, 0.5f, _ignoreTimeScale);
  }
}

void ScalePulsator::Describe(platform::Description<ScalePulsator>& type) {
  type.Members<&ScalePulsator::_amount, &ScalePulsator::_duration, &ScalePulsator::_ignoreTimeScale>();
}

}  // namespace client
