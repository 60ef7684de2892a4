// How one payment came about: out of the dark comes who was paid, then whoever has raised that flies to it from their
// cells and the shelf, one after the other, until the sum is whole.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/utils/audio/audio_clip_fx_pack.h"
#include "engine/dto/payments.h"
#include "engine/model/primitives/vector2.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
}  // namespace platform

namespace client {

class GainCredits;
class NumericTextTicker;
class SlotMachine;
class SpinContext;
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

  void Inject(const SpinContext& spins, const SlotMachine& slotMachine, const GainCredits& credits,
              const VarnholdResourceProvider& resources) {
    _spins = spins;
    _slotMachine = slotMachine;
    _credits = credits;
    _resources = resources;
  }

  // What was paid there wouldn't be understood at a glance.
  bool HasMuchToTell(engine::SimpleVector2Int cell) const;
  // Ends when all has been told, or at a tap. An everyday spin's is told at once, so that there is time to read it.
  platform::Task<> Tell(engine::SimpleVector2Int cell, bool isAtOnce) const;

  static void Describe(platform::Description<Reckoning>& type);

 private:
  engine::Payment PaymentIn(engine::SimpleVector2Int cell) const;
  platform::Task<> TellSteps(engine::SimpleVector2Int cell, bool isAtOnce, platform::Task<> tapped) const;
  std::vector<platform::Weak<platform::Animator>> LayOut(const std::vector<Step>& steps) const;
  platform::Task<> Leave() const;
  std::string PictureOf(const platform::Guid& item) const;

  platform::Weak<platform::Image> _payer;
  platform::Weak<NumericTextTicker> _sum;
  platform::Weak<platform::Animator> _animator;  // has the triggers Raise and Leave
  platform::Weak<platform::Node> _steps;
  platform::Template<platform::Animator> _step;  // has one named Show
  AudioClipFxPack _raiseSound;
  std::vector<float> _pitches{1};  // the last also for all later steps
  float _secondsBefore = 0.1f;
  float _secondsOfStep = 0.25f;  // if there are few
  float _secondsOfAllSteps = 0.7f;
  float _secondsAfter = 0.3f;
  float _secondsToLeave = 0.12f;

  platform::Ptr<const SpinContext> _spins;
  platform::Ptr<const SlotMachine> _slotMachine;
  platform::Ptr<const GainCredits> _credits;
  platform::Ptr<const VarnholdResourceProvider> _resources;
};

}  // namespace client
