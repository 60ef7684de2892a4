/*
 * Combines three sources into one picture of the tournament. The login response brings the lockers
 * that decide about invitations, the mirrored player brings the scores and end times of runs, and
 * the server's tournament answer brings the group and a new countdown. When a countdown ends, the
 * server is asked again, and its answer starts the next countdown, so the cycle keeps itself
 * going. Failed requests leave the last picture in place.
 */
#include "client/state/tournament/tournament_context.h"

#include <algorithm>

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/tournament_screens.h"
#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/response_validity.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/heroes/heroes_data.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/online/tournament_config.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/tournament_responses.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/log.h"

namespace client {

using engine::HeroType;
using platform::Task;

// An idle countdown exists from the start, so the other methods can use the property's value
// without a null check.
TournamentContext::TournamentContext(const Needs& needs) : _needs(needs), _tournamentOfflineData(NewCountdown()) {}

void TournamentContext::Initialize() {
  const auto isThere = [](const auto& player) { return static_cast<bool>(player); };
  // The mirrored player can still be null, so the filter waits for a real one. Its stored run then
  // gives an end time before any tournament answer has arrived.
  _firstPlayer = _needs.PlayerData.LastPlayerDto().Where(isThere).SubscribeOnce([this] {
    if (const auto end = GetCurrentTournamentEndTime()) _tournamentOfflineData.Value()->CountDownTo(*end);
  });
}

void TournamentContext::Dispose() {
  _firstPlayer.Dispose();
  _tournamentOfflineData.Value()->Dispose();
  // Replaced countdowns may still be running, and their callbacks hold `this`, so they must be
  // stopped along with the current one.
  for (const Countdown& countdown : _replacedCountdowns) countdown->Dispose();
}

// ---- Heroes that can enter

void TournamentContext::Update(const engine::LoginResponse& loginResponse) {
  _tournamentLockers = loginResponse.TournamentLockers;
}

void TournamentContext::OnNewPlayer(const engine::PlayerDTO&) {
  // Must precede the check at the end of this method, so that heroes who can already enter become
  // the starting status and don't count as newly unlocked.
  if (_needs.PlayerData.IsFirstAnswer()) _heroNotices.StartOver();
  const auto& tabs = *_needs.Resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers;
  // Two flags with separate lockers: the feature follows the tournament config, the tab follows
  // the navigation bar's config, so one can be open while the other is closed.
  RefreshUnlockFlag(_isFeatureUnlocked, _needs.MetaBridge,
                    *_needs.Resources.GetTournamentConfig().Data().ContentLocker);
  RefreshUnlockFlag(_isFeatureUnlockedInNavbar, _needs.MetaBridge, *tabs.TournamentTabContentLocker);
  CheckHeroNotification();
}

void TournamentContext::CheckHeroNotification() {
  // Without the lockers it isn't known whether tournaments are open. Assuming "closed" would
  // become the starting status, and heroes who could enter all along would later look newly
  // unlocked.
  if (!_tournamentLockers) return;
  try {
    const bool isOpen = IsUnlocked(_needs.MetaBridge, *_tournamentLockers);
    // Both conditions count, so when tournaments open, all heroes that are already unlocked become
    // able to enter in the same check.
    _heroNotices.Check([&](HeroType hero) { return isOpen && IsTournamentUnlockedForHero(hero); });
  } catch (const std::exception& error) {
    // Logged and not passed on, so that a failed check doesn't interrupt the handling of a new
    // player or run.
    CrashlyticsBridge::LogException(error);
  }
}

bool TournamentContext::IsTournamentUnlockedForHero(HeroType heroType) const {
  const HeroesData::Model* const hero = _needs.Heroes.HeroVisualModels().Find(heroType);
  // A hero without a visual model counts as locked.
  return hero && (*hero)->IsUnLocked().Data().Value();
}

std::int64_t TournamentContext::GetTournamentUnlockLevelNumber() const {
  const auto& locker = _needs.Resources.GetTournamentConfig().Data().ContentLocker;
  return platform::As<const engine::NumericContentLocker>(locker)->Target;
}

Task<UnlockedTournamentAnswer> TournamentContext::TryShowUnlockedTournamentPopup(ScenesController& scenes) {
  // Doesn't invite during a tournament's run, because the engine keeps only one, and another hero's would replace it.
  if (IsRaceUnderWay()) co_return {};
  // Taken from the queue before the popup opens, so a refused invitation isn't repeated from this
  // entry. A refusal returns false with the hero, an empty queue returns false without one and
  // shows nothing.
  const std::optional<HeroType> hero = _heroNotices.TakeUnannounced();
  co_return UnlockedTournamentAnswer{hero && co_await ShowHeroUnlockedTournament(scenes, *hero), hero};
}

// ---- The player's runs

void TournamentContext::OnNewRun(GameDataController& gameData, const engine::GameDTO&) {
  if (!gameData.IsInTournament()) return;
  _heroNotices.OnPlayed(gameData.CurrentHero());
  // The scores come from the mirrored player's overview, not from the game passed in. Without an
  // overview the countdown stays as it is.
  if (const auto run = TournamentRunOf(gameData.CurrentHero())) _tournamentOfflineData.Value()->Update(*run);
  CheckHeroNotification();
}

platform::Ptr<const engine::GameRunOverviewDTO> TournamentContext::TournamentRunOf(HeroType hero) const {
  const auto& player = _needs.PlayerData.LastPlayerDto().Value();
  return player ? player->GameRunsOverviewDto.GetGameOverview(hero, engine::GameModeType::Tournament) : nullptr;
}

// The first hero in enumeration order with a tournament run settles the result. If that run
// carries no tournament data, this is logged and the result is null.
platform::Ptr<const engine::TournamentDataEnrichmentDto> TournamentContext::CurrentTournament() const {
  for (const auto& [hero, name] : platform::NamedValues<HeroType>()) {
    const auto run = TournamentRunOf(hero);
    if (!run) continue;
    const auto tournament = FindTournamentEnrichment(run->Enrichments);
    if (!tournament) CrashlyticsBridge::LogException(" Could not find tournament time from over view.");
    return tournament;
  }
  return nullptr;
}

bool TournamentContext::IsRaceUnderWay() const {
  const std::optional<platform::DateTime> end = GetCurrentTournamentEndTime();
  // Tests whether a time is present, not how long it is, so a run that ends at this very moment
  // still counts as under way.
  return end && GetTournamentTimeLeft(_needs.Clock, *end);
}

std::optional<platform::DateTime> TournamentContext::GetCurrentTournamentStartTime() const {
  const auto tournament = CurrentTournament();
  return tournament ? std::optional(tournament->StartTimeUtc) : std::nullopt;
}

std::optional<platform::DateTime> TournamentContext::GetCurrentTournamentEndTime() const {
  const auto tournament = CurrentTournament();
  return tournament ? std::optional(tournament->EndTimeUtc) : std::nullopt;
}

// ---- The server's answers

Task<bool> TournamentContext::RefreshTournamentData(bool withLoadingScreen, bool withInternetFailedToast) {
  if (!_refresh.IsCompleted()) {
    // Waits for the end without the result, because only the code that started the refresh should get its exception.
    const Task<bool> shared = _refresh;
    co_await shared.End();
    // The result is read only after a fault and a cancellation are ruled out. Both mean false to
    // callers who merely joined.
    co_return !shared.IsFaulted() && !shared.IsCancelled() && shared.Result();
  }
  // Stored before it is awaited, so that a call arriving in the meantime finds it unfinished and
  // joins it instead of sending a second request.
  _refresh = Refresh(withLoadingScreen);
  const bool isFresh = co_await Task<bool>(_refresh);
  // Only the caller that started the refresh gets here. The flags of callers who joined have no
  // effect.
  if (!isFresh && withInternetFailedToast) _needs.Toasts.RequestToShowNoInternetConnection();
  co_return isFresh;
}

Task<bool> TournamentContext::Refresh(bool withLoadingScreen) {
  const auto reply = _needs.MetaBridge.GetTournaments(std::nullopt);
  const auto response =
      co_await (withLoadingScreen ? WithLoadingScreen(reply, "TournamentContext", _needs.LoadingScreen) : reply);
  // Handled before the general check and only logged, so for a timeout the caller's toast flag
  // decides whether the player is told.
  if (response->Result == engine::ResponseResultType::TimeOut) {
    platform::Log::Warning("Tournament data refresh failed due to timeout");
    co_return false;
  }
  if (!IsValidAndWithoutInternetIssue(*response, _needs.Toasts)) co_return false;
  // Reached only by a valid answer, which is why a failure changes nothing.
  Update(*response);
  co_return true;
}

void TournamentContext::Update(const engine::GetTournamentsResponse& tournamentsResponse) {
  // Must come before ViewOf, which dereferences these rewards.
  if (!_flattenedRewards) _flattenedRewards = GetFlattenRewards(tournamentsResponse.RewardsEntries);
  ReplaceCountdown(tournamentsResponse.EndingTimeUtc);
  _tournamentData.Set(ViewOf(tournamentsResponse.Bracket));
}

platform::Ref<const TournamentHeroData> TournamentContext::ViewOf(const engine::UserFacingBracketData& bracket) const {
  const engine::TournamentConfig& config = _needs.Resources.GetTournamentConfig().Data();
  const auto view = platform::Make<TournamentHeroData>();
  // While tournaments are locked, screens get an empty view, whose default type is Locked.
  if (!IsUnlocked(_needs.MetaBridge, *config.ContentLocker)) return view;

  const auto& joined = bracket.ParticipantsDetails;
  view->TournamentBracketSignedType =
      joined ? TournamentBracketSignedType::PostSigned : TournamentBracketSignedType::PreSigned;
  view->RewardPerRank = *_flattenedRewards;

  const auto& days = config.TournamentGlobalMetadata.DailyModifiers;
  // The bracket names a set of modifiers by its id, and the config holds the sets. If none
  // matches, the view keeps its type and rewards but has neither modifiers nor rows.
  const auto today = std::ranges::find(days, bracket.PreliminaryDetails.TournamentModifiersConfigId,
                                       &engine::TournamentModifiersConfig::ModifierConfigId);
  if (today == days.end()) {
    CrashlyticsBridge::LogException("can't find tournament modifiers");
    return view;
  }
  for (const platform::Guid& id : today->ModifiersIds)
    view->Modifiers.push_back(_needs.Resources.GetGameModifierAsset(id));
  // Before the player joins there is no leaderboard, so the rows stay empty and MyRow finds
  // nothing.
  if (joined)
    view->TournamentPlayerRowModels = _needs.Rows.Create(joined->Leaderboard, joined->Rank, view->RewardPerRank);
  return view;
}

std::optional<std::int64_t> TournamentContext::GetHighestScore() const {
  const auto row = _tournamentData.Value() ? _tournamentData.Value()->MyRow() : nullptr;
  return row ? std::optional(row->Score) : std::nullopt;
}

// ---- The time

TournamentContext::Countdown TournamentContext::NewCountdown() {
  // The timer can't await a task, so the task is started and let go.
  return platform::Make<client::TournamentOfflineData>(_needs.Clock, [this] { OnTimerComplete().Forget(); });
}

// The order matters. The end must be set first, because ContinueFrom takes scores only from a
// countdown with the same end, and Update compares the run's end with it. For example, if the old
// and new ends are both 18:00 and the old score is 500, the new countdown takes 500; if the new
// end is a day later, it doesn't. The selected hero's run comes last, so its scores win.
void TournamentContext::ReplaceCountdown(platform::DateTime endTimeUtc) {
  const Countdown countdown = NewCountdown();
  countdown->CountDownTo(endTimeUtc);
  countdown->ContinueFrom(*_tournamentOfflineData.Value());
  if (const auto run = TournamentRunOf(_needs.PlayerData.SelectedHero().Value())) countdown->Update(*run);

  _replacedCountdowns.push_back(_tournamentOfflineData.Value());
  // Finished countdowns need no disposal later, so they are dropped here, perhaps including the
  // one just added. Running ones stay until Dispose or a later replacement.
  std::erase_if(_replacedCountdowns, [](const Countdown& replaced) { return !replaced->IsCounting(); });
  // Set last, so that subscribers receive a countdown that already has its end and scores.
  _tournamentOfflineData.Set(countdown);
}

Task<> TournamentContext::OnTimerComplete() {
  co_await DelaySeconds(2);  // gives the server's clock time to reach the end, too
  co_await RefreshTournamentData(/*withLoadingScreen=*/false, /*withInternetFailedToast=*/false);
  // Also raised when the refresh returned false, so listeners can't take new data for granted.
  _tournamentEnded.OnNext();
}

}  // namespace client
