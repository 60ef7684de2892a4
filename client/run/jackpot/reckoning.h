// How the greatest payment of a great spin came about: what the payer was worth, and who raised that, one after the
// other, until it is the whole.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "engine/dto/payments.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class NumericTextTicker;
class VarnholdResourceProvider;

class Reckoning final : public platform::Component {
 public:
  struct Step {
    platform::Guid By;  // or who has left it behind in the cell; empty for a rule and for a stake
    std::string Factor;
    std::int64_t Coins = 0;  // by then

    bool operator==(const Step&) const = default;
  };
  // What hardly changes the sum goes without saying, and is in it from the next step on.
  static std::vector<Step> StepsOf(const engine::Payment& payment);

  void Inject(const VarnholdResourceProvider& resources) { _resources = resources; }

  // Ends when all has been told, or as soon as nobody listens.
  platform::Task<> Tell(engine::Payment payment, platform::Task<> left) const;

  static void Describe(platform::Description<Reckoning>& type);

 private:
  platform::Weak<platform::Image> _payer;
  platform::Weak<NumericTextTicker> _sum;
  platform::Weak<platform::Animator> _animator;  // has a trigger Raise
  platform::Weak<platform::Node> _steps;
  platform::Template<platform::Animator> _step;  // has one named Show
  AudioClipFxPack _raiseSound;
  std::vector<float> _pitches{1};  // the last also for all later steps
  float _secondsBefore = 0.2f;
  float _secondsOfStep = 0.25f;  // if there are few
  float _secondsOfAllSteps = 0.8f;
  float _secondsAfter = 0.2f;

  platform::Ptr<const VarnholdResourceProvider> _resources;
};

}  // namespace client
