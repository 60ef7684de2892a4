// Carries something across the screen to a target, where it shrinks away while the target pulses. Flights run on the
// real clock and over everything else. One that is cancelled, or loses its node or its target, ends early and quietly.
//
//   const Arrival arrival = co_await icon.FlyToTarget({.Target = targets.GeFlyTarget(TargetableType::Shop)});
#pragma once

#include <functional>
#include <optional>

#include "client/ui/flights/targetable.h"

namespace client {

class FlyToTargetResourceProvider;

struct Flight {
  platform::Weak<Targetable> Target = {};                  // without one it waits a moment, and shrinks where it is
  platform::Weak<platform::Node> HolderDuringFlight = {};  // its parent from the start on
  platform::Weak<platform::Node> Carrier = {};             // what moves, if not the flyable's own node
  std::optional<float> TimeFlying = {};
  std::optional<float> TimeScaleDown = {};
  bool BeChildOfTarget = true;
  bool TellsAmount = true;  // of a currency, where it takes off
  platform::CancellationToken CancellationToken = {};
};

// What moved is left at scale 0, for its owner to destroy.
struct Arrival {
  platform::Task<> EffectEnded = platform::Task<>::CompletedTask();
};

class GenericFlyToTargetable : public platform::Component {
 public:
  platform::Task<Arrival> FlyToTarget(Flight flight);

  static void Describe(platform::Description<GenericFlyToTargetable>& type);

 protected:
  // The way from here to the target, which is there when this is called.
  using Travel = std::function<platform::Task<Arrival>(Targetable& target)>;
  platform::Task<Arrival> Fly(Flight flight, Travel travel);

 private:
  float _timeFlying = 0.2f;
  float _timeScaleDown = 0.2f;
};

// A kind of reward that has a package vanishes, and lets that fly in its place.
class RewardsFlyToTargetableBehaviour final : public GenericFlyToTargetable {
 public:
  void Inject(FlyToTargetResourceProvider& packages) { _flyToTargetResourceProvider = packages; }

  platform::Task<Arrival> FlyToRewardTarget(ClientRewardType rewardType, std::int64_t amount, Flight flight);

  static void Describe(platform::Description<RewardsFlyToTargetableBehaviour>& type);

 private:
  platform::Ptr<FlyToTargetResourceProvider> _flyToTargetResourceProvider;
};

}  // namespace client
