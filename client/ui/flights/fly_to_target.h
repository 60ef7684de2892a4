// Lets something fly to a target on the screen, where it shrinks while the target pulses. Flights use real time and are
// above everything else. If a flight is cancelled, or its node or its target is destroyed, it ends early without an
// error.
//
//   const Arrival arrival = co_await icon.FlyToTarget({.Target = targets.GeFlyTarget(TargetableType::Shop)});
#pragma once

#include <functional>
#include <optional>

#include "client/ui/flights/targetable.h"

namespace client {

class FlyToTargetResourceProvider;

struct Flight {
  platform::Weak<Targetable> Target = {};                  // if absent, it waits a moment and shrinks at its place
  platform::Weak<platform::Node> HolderDuringFlight = {};  // its parent from the start of the flight
  platform::Weak<platform::Node> Carrier = {};             // the node that moves; if absent, the component's own
  std::optional<float> TimeFlying = {};
  std::optional<float> TimeScaleDown = {};
  bool BeChildOfTarget = true;
  bool TellsAmount = true;  // shows a currency's amount where the flight starts
  platform::CancellationToken CancellationToken = {};
};

// The node that has moved keeps the scale 0. Its owner has to destroy it.
struct Arrival {
  platform::Task<> EffectEnded = platform::Task<>::CompletedTask();
};

class GenericFlyToTargetable : public platform::Component {
 public:
  platform::Task<Arrival> FlyToTarget(Flight flight);

  static void Describe(platform::Description<GenericFlyToTargetable>& type);

 protected:
  // The movement to the target, which exists when this is called.
  using Travel = std::function<platform::Task<Arrival>(Targetable& target)>;
  platform::Task<Arrival> Fly(Flight flight, Travel travel);

 private:
  float _timeFlying = 0.2f;
  float _timeScaleDown = 0.2f;
};

// If the reward has a package, the tile disappears, and the package flies instead.
class RewardsFlyToTargetableBehaviour final : public GenericFlyToTargetable {
 public:
  struct Needs {
    FlyToTargetResourceProvider& Packages;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Task<Arrival> FlyToRewardTarget(ClientRewardType rewardType, std::int64_t amount, Flight flight);

  static void Describe(platform::Description<RewardsFlyToTargetableBehaviour>& type);

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client
