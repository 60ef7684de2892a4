#include "client/screens/tournament_end/tournament_claims.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/player.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/integration/store/raw_game_data.h"
#include "client/screens/tournament_end/ended_popup.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/compression_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/model/notifications/tournament.h"
#include "platform/core/json.h"
#include "platform/core/log.h"

namespace client {

using namespace platform;
using Unclaimed = TournamentClaims::Unclaimed;
using Verdict = engine::UnclaimedTournamentRewardsNotification;

TournamentClaims::TournamentClaims(const Needs& needs) : _needs(needs) {}

std::vector<Unclaimed> TournamentClaims::Pending() const {
  std::vector<Unclaimed> pending;
  for (const auto& [id, claimable] : _needs.Notifications.ClaimableNotifications()) {
    if (const auto verdict = claimable.As<Verdict>()) pending.push_back(verdict);
  }
  return pending;
}

std::vector<Unclaimed> TournamentClaims::TakeAll() {
  std::vector<Unclaimed> all = Pending();
  while (const Unclaimed message = _needs.Engine.PopEngineNextMessage<Verdict>()) {
    if (std::ranges::none_of(all, [&](const Unclaimed& known) { return known->Id == message->Id; }))
      all.push_back(message);
  }
  return all;
}

bool TournamentClaims::IsVerdictDue() const {
  const std::optional<DateTime> end = _needs.Engine.Store().GetActiveTournamentEndDate();
  return end && *end <= _needs.Clock.GetCurrentUtcDateTime();
}

Task<bool> TournamentClaims::WaitForVerdict() {
  constexpr float Step = 0.1f;
  for (float seconds = 5; seconds > 0; seconds -= Step) {
    co_await Pause(Step);
    if (!_needs.Internet.HasInternetConnection().Value()) break;
    if (_needs.Engine.PeekEngineNextMessage<Verdict>() || !Pending().empty()) co_return true;
    if (!IsVerdictDue()) break;
  }
  co_return false;
}

Task<bool> TournamentClaims::ClaimAndShow(Unclaimed notification) {
  _needs.Notifications.RemoveNotification(notification->Id);
  if (!_triedIds.insert(notification->Id).second) {
    Log::Warning("TournamentInfo Already claimed tournament rewards. Ignoring. Id: " + notification->Id.ToString());
    co_return true;
  }
  Log::Info("TournamentInfo ClaimTournamentRewards");
  const std::string backlog = GetRawData(SavedRecord::ClientServerSyncBackLog);
  const std::string queue = GetRawData(SavedRecord::NotificationQueue);
  int issueArea = 2;
  std::string trace;
  try {
    const auto response = co_await _needs.MetaBridge.ClaimTournamentRewards(
        engine::ClaimTournamentRewardsNotificationRequest(*notification));
    issueArea = 3;
    if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) {
      co_await Show(notification, response, issueArea);
      co_return true;
    }
  } catch (const std::exception& error) {
    trace = fmt::format("trace: {}\n", DescribeException(error));
  }
  const std::string report = fmt::format(
      "failed to show tournament ended popup\nIssueArea: {}\nClientServerSyncBackLog: {}\nServer to Client "
      "NotificationQueue: {}\nunclaimedTournamentRewardsNotifications: {}\n{}",
      issueArea, backlog, queue, WriteJson(*notification), trace);
  CrashlyticsBridge::Log("failed to show tournament ended popup:\n " +
                         CompressionUtils::Base64UrlEncode(CompressionUtils::Zip(report)));
  co_return false;
}

Task<> TournamentClaims::Show(Unclaimed notification, Ref<engine::ClaimTournamentRewardsResponse> response,
                              int& issueArea) {
  // The counters rise only when the rewards have flown to them. The player gets the rewards even if the leaderboard
  // can't be shown.
  issueArea = 5;
  Hold currencies = HoldShownValues(_needs.PlayerData.SoftCurrency(), _needs.PlayerData.HardCurrency());
  _needs.PlayerData.SetNewPlayerData(response->Player);

  issueArea = 4;
  const engine::TournamentSummary& summary = response->Summaries.TournamentSummary;
  const engine::BracketLeaderboardSection& section = summary.BracketLeaderboardSection;
  const auto& row = section.Entries.at(static_cast<std::size_t>(summary.RankIndex - section.MinimalRankIndexInSection));
  _needs.Analytics.Send(TournamentEndedAnalyticEvent{
      row.HeroType, summary.RankIndex + 1, static_cast<std::int32_t>(row.Score), notification->TournamentStartingDate});

  issueArea = 6;
  TournamentEndedModel model{
      .HeroImage = _needs.Resources.GetHero(row.HeroType).Sprite(),
      .HeroBackgroundImage = _needs.Resources.GetHero(row.HeroType).BackgroundSprite(),
      .RankNumber = summary.RankIndex + 1,
      .FinalScore = summary.FinalScore,
      .Rows = _needs.Rows.Create(section, summary.RankIndex, GetFlattenRewards(response->RewardsEntries)),
      .Rewards = ToClientRewards(response->Summaries.RewardData, _needs.Resources)};
  issueArea = 7;
  CrashlyticsBridge::Info("ShowTournamentEndPopUp");
  // A chest isn't opened at once, but waits with the player's others, because this page often follows one on which
  // chests are opened.
  co_await ShowTournamentEndPopUp(_needs.Scenes, std::move(model));
}

}  // namespace client
