/*
 * Passes the game's time scale on to an animator, held between a lower and an upper limit, for as
 * long as the component is enabled.
 */
#include "client/ui/motion/animator_game_time_scaler.h"

#include <algorithm>

#include "client/utils/time/game_time.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

void AnimatorGameTimeScaler::OnEnable() {
  // The subscription ends when the component is disabled, so enabling it again doesn't leave two.
  // With the limits 1 and 2, a scale of 3 gives speed 2, and 0.5 or 0 gives 1.
  GameTime::TimeScaleReactive()
      .Subscribe([this](float scale) { _animator->SetSpeed(std::max(std::min(scale, _maxSpeed), _minSpeed)); })
      .AddTo(UntilDisabled());
}

void AnimatorGameTimeScaler::Describe(platform::Description<AnimatorGameTimeScaler>& type) {
  type.Members<&AnimatorGameTimeScaler::_animator, &AnimatorGameTimeScaler::_minSpeed,
               &AnimatorGameTimeScaler::_maxSpeed>();
}

}  // namespace client
