#include "platform/sound/limiter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

StereoSample Limiter::Next(StereoSample sample) {
  _loudest = std::max({_loudest, std::abs(sample.Left), std::abs(sample.Right)});
  const StereoSample held = std::exchange(_held[_at], sample);
  const StereoSample limited{held.Left * _gain, held.Right * _gain};
  _gain += _slide;
  _at = (_at + 1) % _held.size();
  if (_at % BlockSize == 0) StartBlock();
  return limited;
}

// The gain changes gradually to a value that is low enough for both the block that is played now and the next one. It
// takes a fifth of a second to rise from half to full.
void Limiter::StartBlock() {
  constexpr float Recovery = 1.0045f;
  constexpr float BetweenSamples = 1.1f;  // how much the wave between two samples can be higher than them
  const float loudest = BetweenSamples * std::exchange(_loudest, 0.0f);
  const float allowed = Ceiling / std::max(loudest, Ceiling);
  const float target = std::min({1.0f, _gain * Recovery, std::exchange(_allowedNext, allowed), allowed});
  _slide = (target - _gain) / BlockSize;
}

}  // namespace platform
