/*
 * Moves a node to a target and shrinks it to nothing there. Fly holds the common course: it lifts
 * the node, keeps the target shown, awaits the travel that it was given, starts the target's pulse
 * and scales the node down. FlyToTarget passes a tween of the position as the travel, and
 * FlyToRewardTarget passes the launch of a package if the reward has one. The holds are locals of
 * Fly, so they last until the node has shrunk.
 */
#include "client/ui/flights/fly_to_target.h"

#include "client/ui/flights/fly_package.h"
#include "client/ui/ordering/highlighter.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/task_extensions.h"
#include "platform/motion/node_tweens.h"
#include "platform/scene/component_type.h"
#include "platform/ui/layout.h"

namespace client {

using namespace platform;

namespace {

constexpr float WaitWithoutTarget = 0.3f;

Task<> PlayUnlessCancelled(Tween tween, CancellationToken token) {
  // If the token is cancelled already, the tween doesn't start, and the caller goes on at once.
  if (token.IsCancelled()) {
    tween.Kill();
    return Task<>::CompletedTask();
  }
  return IgnoreCancellation(tween.SetClock(Clock::Real).WithCancellationImmediateKill(token));
}

Task<Arrival> TweenToTarget(Node& moving, Targetable& target, float seconds, Flight flight) {
  const Tween tween = TweenPosition(moving, target.ScreenPosition(), seconds);
  // If the target is hidden, for example a tab while another is open, its children would be hidden, too.
  if (flight.BeChildOfTarget && target.GetNode().IsActive()) target.AddChild(moving);
  co_await PlayUnlessCancelled(tween, flight.CancellationToken);
  co_return {};
}

Task<> ShowReachedAnimationOnTarget(Weak<Targetable> target, float delay) {
  co_await DelaySeconds(delay);
  // The target may have been destroyed during the delay. The pulse isn't awaited, since no one
  // depends on its end.
  if (target) target->DoPulseAnimation().Forget();
}

// Moves it out of its row, and above all canvases.
Hold LiftForFlight(Node& moving, Ptr<Node> holder) {
  moving.GetOrAdd<LayoutElement>().SetIgnored(true);
  if (holder) moving.SetParent(*holder, Keep::WorldPlacement);
  return moving.GetOrAdd<UIHighlighter>().Highlight(CanvasSortingOrderType::FlyAB, 0);
}

}  // namespace

void GenericFlyToTargetable::Describe(Description<GenericFlyToTargetable>& type) {
  type.Members<&GenericFlyToTargetable::_timeFlying, &GenericFlyToTargetable::_timeScaleDown>();
}

Task<Arrival> GenericFlyToTargetable::FlyToTarget(Flight flight) {
  return Fly(flight, [this, flight](Targetable& target) {
    return TweenToTarget(flight.Carrier ? *flight.Carrier : GetNode(), target, flight.TimeFlying.value_or(_timeFlying),
                         flight);
  });
}

Task<Arrival> GenericFlyToTargetable::Fly(Flight flight, Travel travel) {
  GetNode().SetActive(true);
  const Weak<Node> moving = flight.Carrier ? flight.Carrier : Weak<Node>(GetNode());
  const Hold lifted = LiftForFlight(*moving, flight.HolderDuringFlight);
  const Hold targetShown = flight.Target ? flight.Target->ShowAcquire() : Hold();
  const CancellationToken token = flight.CancellationToken;

  Arrival arrival;
  // A failed travel is logged and doesn't end the flight: the node still shrinks, and the caller
  // gets the default Arrival, whose effect has ended already.
  try {
    if (flight.Target) {
      RebuildLayout(Node::World());  // the target may have appeared in this frame
      arrival = co_await travel(*flight.Target);
    } else {
      co_await IgnoreCancellation(DelaySeconds(WaitWithoutTarget, token));
    }
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }

  const float timeScaleDown = flight.TimeScaleDown.value_or(_timeScaleDown);
  // Not awaited, so the pulse runs beside the shrinking. With the default of 0.2 seconds, it is
  // due 0.1 seconds after the shrinking starts.
  if (!token.IsCancelled()) ShowReachedAnimationOnTarget(flight.Target, timeScaleDown / 2).Forget();
  if (moving) co_await PlayUnlessCancelled(TweenScale(*moving, {0, 0, 0}, timeScaleDown), token);
  // A cancelled tween leaves the scale where it was, so the final value is set here. The node is
  // checked again because it may have been destroyed during the await.
  if (moving) moving->SetLocalScale({0, 0, 0});
  co_return arrival;
}

void RewardsFlyToTargetableBehaviour::Describe(Description<RewardsFlyToTargetableBehaviour>& type) {
  type.Base<GenericFlyToTargetable>();
}

Task<Arrival> RewardsFlyToTargetableBehaviour::FlyToRewardTarget(ClientRewardType rewardType, std::int64_t amount,
                                                                 Flight flight) {
  if (!_needs->Packages.ContainsFlyToTargetPrefab(rewardType)) return FlyToTarget(std::move(flight));

  return Fly(flight, [=, this, carrier = flight.Carrier, tellsAmount = flight.TellsAmount](Targetable& target) {
    Node& moving = carrier ? *carrier : GetNode();
    // Read before the scale becomes 0, because a node shrinks towards its pivot, which needn't be
    // its centre.
    const Vector2 start = moving.WorldRect().Center();
    moving.SetLocalScale({0, 0, 0});
    return _needs->Packages.Launch(rewardType, amount, start, target, tellsAmount);
  });
}

}  // namespace client
