#include "client/notifications/greetings.h"

#include "client/integration/mirrors/notifications.h"
#include "client/notifications/immediate_notifications.h"
#include "platform/async/task_extensions.h"

namespace client {

void Greetings::Inject(ImmediateNotificationHandler& immediateNotificationHandler,
                       std::span<IGreeter* const> greeters) {
  _immediateNotificationHandler = immediateNotificationHandler;
  _greeters = greeters;
}

platform::Task<> Greetings::ShowOne(PopupMoment moment, platform::CancellationToken token) {
  if (moment.IsRunOver && !moment.DidStartFromAppLaunch) co_return;
  const Candidates candidates = WhoMayGreet(moment);
  bool isGreeted = false;
  for (const auto& [kind, tryShow] : candidates) {
    if (moment.IsRunOver && kind > Greeting::DailyGift) co_return;  // the page that closes it has the rest
    // Who has just chosen to race wants nothing else, and who has won has seen enough.
    if ((moment.IsRace || moment.FollowsVictory) && kind > Greeting::NewRules) co_return;
    // A run that is resumed day after day would never come to what each day's gift puts off.
    const bool isOverdue = kind == Greeting::NewFeature && !moment.IsNewGameStart;
    const bool belongsHere = kind < Greeting::DailyGift || kind == Greeting::NewRules;
    const bool isExtra = belongsHere || isOverdue;
    if (isGreeted && !isExtra) continue;
    const bool isShown = co_await platform::AbandonOn(tryShow(), token);
    isGreeted = isGreeted || (isShown && !isExtra);
  }
}

Greetings::Candidates Greetings::WhoMayGreet(PopupMoment moment) const {
  Candidates candidates;
  for (IGreeter* const greeter : _greeters)
    candidates.emplace(greeter->Kind(), [greeter, moment] { return greeter->TryShow(moment); });
  for (const auto& waiting : _notifications.ImmediateNotifications()) {
    if (const auto kind = waiting->GreetsWith())
      candidates.emplace(*kind, [this, waiting] { return _immediateNotificationHandler->Handle(waiting); });
  }
  return candidates;
}

}  // namespace client
