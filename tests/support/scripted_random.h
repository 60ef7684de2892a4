// A source of random numbers that returns the numbers of a test, so that the test decides what happens by chance.
#pragma once

#include <deque>

#include "engine/foundations/random_provider.h"
#include "platform/core/exception.h"

namespace engine {

class ScriptedRandom final : public IRandomProvider {
 public:
  ScriptedRandom(std::initializer_list<float> draws) : Draws(draws) {}

  // The next numbers. Drawing more than these throws.
  std::deque<float> Draws;

  void SetSeed(std::int32_t seed) override { _seed = seed; }
  std::int32_t GetSeed() const override { return _seed; }
  float Next() override {
    if (Draws.empty()) throw platform::Exception("The test expected fewer draws");
    const float drawn = Draws.front();
    Draws.pop_front();
    return drawn;
  }

 private:
  std::int32_t _seed = 0;
};

}  // namespace engine
