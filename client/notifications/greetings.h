// Lets one greeting through as a run is entered: the first, in the order of Greeting, that has something to show. What
// the last visit broke off doesn't count, nor do the run's rules, which most runs have, what a new hero brings
// and how a race has ended.
#pragma once

#include <functional>
#include <map>
#include <span>

#include "client/contracts/run/greetings.h"
#include "platform/async/cancellation.h"

namespace client {

class EngineNotificationsContainer;
class ImmediateNotificationHandler;

class Greetings {
 public:
  explicit Greetings(const EngineNotificationsContainer& notifications) : _notifications(notifications) {}
  // Not by constructor, since these lead back to the run's loop.
  void Inject(ImmediateNotificationHandler& immediateNotificationHandler, std::span<IGreeter* const> greeters);

  platform::Task<> ShowOne(PopupMoment moment, platform::CancellationToken token);

 private:
  using Candidates = std::multimap<Greeting, std::function<platform::Task<bool>()>>;

  Candidates WhoMayGreet(PopupMoment moment) const;

  const EngineNotificationsContainer& _notifications;
  platform::Ptr<ImmediateNotificationHandler> _immediateNotificationHandler;
  std::span<IGreeter* const> _greeters;
};

}  // namespace client
