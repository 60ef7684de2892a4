// The daily tournament: the heroes that can enter, the player's group, and the remaining time. It doesn't ask the
// server regularly, but only when a screen requests it or when the time is over. Otherwise it uses the engine's
// answers.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/integration/mirrors/player_observer.h"
#include "client/state/tournament/hero_notices.h"
#include "client/state/tournament/tournament_countdown.h"
#include "client/state/tournament/tournament_data.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subject.h"

namespace engine {
class IContentLocker;
struct GetTournamentsResponse;
struct LoginResponse;
struct UserFacingBracketData;
}  // namespace engine

namespace client {

class HeroesData;
class ILoadingScreen;
class IMetaEngineBridge;
class IToastProvider;
class PlayerDataController;
class ScenesController;

// Whether the player wants to enter a tournament with that hero.
struct UnlockedTournamentAnswer {
  bool IsAccepted = false;
  std::optional<engine::HeroType> Hero;  // absent if there was no invitation
};

class TournamentContext final : public IPlayerObserver,
                                public IRunObserver,
                                public platform::IInitializable,
                                public platform::IDisposable {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    const HeroesData& Heroes;
    const VarnholdResourceProvider& Resources;
    IMetaEngineBridge& MetaBridge;
    const ClientTimeProvider& Clock;
    const TournamentRowFactory& Rows;
    IToastProvider& Toasts;
    ILoadingScreen& LoadingScreen;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  using Countdown = platform::Ref<client::TournamentOfflineData>;

  explicit TournamentContext(const Needs& needs);
  void Initialize() override;
  void Dispose() override;

  Property<bool> IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  Property<bool> IsFeatureUnlockedInNavbar() const { return _isFeatureUnlockedInNavbar; }
  std::int64_t GetTournamentUnlockLevelNumber() const;
  // Checks only whether the hero is unlocked, and not whether tournaments are.
  bool IsTournamentUnlockedForHero(engine::HeroType heroType) const;
  Property<std::optional<engine::HeroType>> HeroNotification() const { return _heroNotices.HeroNotification(); }
  // Invites the player to play with the hero that has waited longest. Does nothing during a tournament's run.
  platform::Task<UnlockedTournamentAnswer> TryShowUnlockedTournamentPopup(ScenesController& scenes);

  // Absent until the server has answered for the first time.
  Property<platform::Ref<const TournamentHeroData>> TournamentData() const { return _tournamentData; }
  // Each answer of the server creates a new one. Old ones continue, because screens may still use them.
  Property<Countdown> TournamentOfflineData() const { return _tournamentOfflineData; }
  // Raised some seconds after the countdown has ended, when the server has been asked for the next tournament.
  platform::Observable<> TournamentEnded() const { return _tournamentEnded; }
  // The score in the player's own row.
  std::optional<std::int64_t> GetHighestScore() const;
  // The times of the first hero's run that belongs to a tournament.
  std::optional<platform::DateTime> GetCurrentTournamentStartTime() const;
  std::optional<platform::DateTime> GetCurrentTournamentEndTime() const;

  // If it fails, returns false and nothing changes. If a refresh is under way already, waits for that one.
  platform::Task<bool> RefreshTournamentData(bool withLoadingScreen, bool withInternetFailedToast);
  void Update(const engine::LoginResponse& loginResponse);
  void Update(const engine::GetTournamentsResponse& tournamentsResponse);

  void OnNewPlayer(const engine::PlayerDTO& player) override;
  void OnNewRun(GameDataController& gameData, const engine::GameDTO& game) override;

 private:
  void CheckHeroNotification();
  platform::Ptr<const engine::GameRunOverviewDTO> TournamentRunOf(engine::HeroType hero) const;
  platform::Ptr<const engine::TournamentDataEnrichmentDto> CurrentTournament() const;
  bool IsRaceUnderWay() const;
  platform::Task<bool> Refresh(bool withLoadingScreen);
  Countdown NewCountdown();
  void ReplaceCountdown(platform::DateTime endTimeUtc);
  platform::Ref<const TournamentHeroData> ViewOf(const engine::UserFacingBracketData& bracket) const;
  platform::Task<> OnTimerComplete();

  const Needs _needs;

  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::ReactiveProperty<bool> _isFeatureUnlockedInNavbar;
  platform::Ref<const engine::IContentLocker> _tournamentLockers;
  TournamentHeroNotices _heroNotices;
  std::optional<RewardsPerRank> _flattenedRewards;  // from the first answer after the start of the game
  platform::ReactiveProperty<platform::Ref<const TournamentHeroData>> _tournamentData;
  platform::ReactiveProperty<Countdown> _tournamentOfflineData;
  std::vector<Countdown> _replacedCountdowns;
  platform::Subject<> _tournamentEnded;
  platform::Task<bool> _refresh = platform::Task<bool>::FromResult(false);
  platform::Subscription _firstPlayer;
};

}  // namespace client
