#include "client/screens/tournament_end/tournament_end_handler.h"

#include <algorithm>

#include "client/contracts/run/game_controller.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/run/machine/run_end.h"
#include "client/screens/tournament_end/ended_popup.h"
#include "client/state/tournament/tournament_context.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/model/notifications/tournament.h"
#include "platform/core/log.h"

namespace client {

using namespace platform;
using EndHandler = TournamentEndNotificationHandler;

namespace {

class TournamentNews final : public IImmediateNotification {
 public:
  explicit TournamentNews(std::function<Task<>()> tell) : _tell(std::move(tell)) {}

  Task<bool> Handle(ScenesController&, InputState) override {
    co_await _tell();
    co_return true;
  }

 private:
  std::function<Task<>()> _tell;
};

}  // namespace

EndHandler::TournamentEndNotificationHandler(const Needs& needs) : _needs(needs) {}

void EndHandler::Initialize() {
  _additions =
      _needs.Notifications.OnNotificationsAdded().Subscribe([this] { CheckForTournamentEndedNotifications(); });
  CheckForTournamentEndedNotifications();
}

// Results that haven't been shown stay in the container for the next run.
void EndHandler::Dispose() {
  _additions.Dispose();
  if (_queued) _needs.Notifications.RemoveImmediateNotification(std::exchange(_queued, nullptr));
}

void EndHandler::CheckForTournamentEndedNotifications() {
  if (_queued || (_needs.Claims.Pending().empty() && !FindEnd()) || IsBeingPlayed(_needs.Claims.Pending())) return;
  _queued = Make<TournamentNews>([this] { return TellTheNews(); });
  QueueOnceJudged().Forget();
}

Task<> EndHandler::QueueOnceJudged() {
  if (_needs.Claims.Pending().empty()) co_await _needs.Claims.WaitForVerdict();
  if (Lifetime::Current()->IsClosed()) throw ScopeClosed();
  CrashlyticsBridge::Info("AddImmediateNotification for tournament end popup");
  _needs.Notifications.AddImmediateNotification(_queued);
}

Ref<engine::INotification> EndHandler::FindEnd() const {
  for (const Ref<engine::INotification>& notification : _needs.Notifications.Notifications()) {
    if (Is<engine::TournamentEndedNotification>(*notification)) return notification;
  }
  return nullptr;
}

bool EndHandler::IsBeingPlayed(const std::vector<TournamentClaims::Unclaimed>& verdicts) const {
  return _needs.GameData.IsInTournament() && std::ranges::any_of(verdicts, [this](const auto& verdict) {
           return verdict->TournamentStartingDate == _needs.Tournament.GetCurrentTournamentStartTime();
         });
}

Task<> EndHandler::TellTheNews() {
  const Hold told([this] { _queued = nullptr; });
  if (auto verdicts = _needs.Claims.TakeAll(); !verdicts.empty()) {
    const Hold end = IsBeingPlayed(verdicts) ? _needs.End.Take() : Hold();
    const engine::HeroType hero = _needs.GameData.CurrentHero();
    co_await ShowResults(std::move(verdicts));
    if (end) co_await UnlessClosed(_needs.Runs.StartNewGame({.Hero = hero}));
  } else if (TakeEnds() && _needs.Claims.IsVerdictDue()) {
    co_await ShowTournamentEndPopUp(_needs.Scenes, std::nullopt);
  }
}

bool EndHandler::TakeEnds() {
  const bool hasEnded = static_cast<bool>(FindEnd());
  while (const auto end = FindEnd()) _needs.Notifications.RemoveNotification(end);
  return hasEnded;
}

Task<> EndHandler::ShowEarlierResults() {
  if (!IsBeingPlayed(_needs.Claims.Pending())) co_await ShowResults(_needs.Claims.Pending());
}

Task<bool> EndHandler::ShowResults(std::vector<TournamentClaims::Unclaimed> verdicts) {
  if (verdicts.empty()) co_return false;
  Log::Info("TournamentInfo: TryShowTournamentEnded called");
  // Checked before the claim, because that removes the run.
  const bool endsTheRun = IsBeingPlayed(verdicts);
  bool areAllShown = true;
  for (const TournamentClaims::Unclaimed& verdict : verdicts)
    areAllShown &= co_await _needs.Claims.ClaimAndShow(verdict);
  if (TakeEnds() && !areAllShown) co_await ShowTournamentEndPopUp(_needs.Scenes, std::nullopt);
  co_return endsTheRun;
}

}  // namespace client
